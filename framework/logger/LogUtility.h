// The log's settings: which messages pass and where they go. They are read when the log is first used, from
// the asset "LogSettings" or else from built-in defaults. The entries of `LogState` in the device storage
// overrule them.
#pragma once

#include <memory>
#include <mutex>
#include <set>

#include "engine/assets/DataAsset.h"
#include "engine/data/Type.h"
#include "framework/logger/LogTypes.h"

namespace Tarvik {

NAMED_ENUM(HandlerType, None = 0, FileHandler = 1, ConsoleHandler = 2)

class LogSettings : public Engine::DataAsset {
public:
    std::vector<int32_t> Tags;
    std::vector<LogType> Types;
    bool AnyTag = false;
    bool AnyType = false;
    std::vector<HandlerType> EditorHandlers;
    std::vector<HandlerType> BuildHandlers;

    static void Describe(Engine::Fields<LogSettings>& f);
    static LogSettings CreateDefaultSettings();
    void SetTags(bool any, std::vector<int32_t> tags);
    void SetTypes(bool any, std::vector<LogType> types);
};

// The names of all tags, the framework's first.
class LogTagUtility {
public:
    LogTagUtility(const std::vector<Engine::EnumTable::Row>& framework,
                  const std::vector<Engine::EnumTable::Row>& game);

    const std::string& GetName(int tag) const;
    bool Contains(int tag) const { return _valueToName.contains(tag); }
    const std::vector<int32_t>& Values() const { return _values; }
    std::vector<std::string> Names() const;

private:
    std::map<int, std::string> _valueToName;
    std::vector<int32_t> _values;
};

struct LogState {
    static constexpr const char* EnableFileLoggingKey = "EnableFileLogging";
    static constexpr const char* LogTagsKeys = "LogTags";
    static constexpr const char* LogTypesKey = "LogTypes";

    static void SaveFileLoggingEnabled(bool value);
    static bool LoadFileLoggingEnabled();
    static void SaveTags(const std::set<int32_t>& tags);
    static std::set<int32_t> LoadTags(const std::set<int32_t>& oldTags);
    static void SaveTypes(const std::set<LogType>& types);
    static std::set<LogType> LoadTypes(const std::set<LogType>& oldTypes);
};

class LogUtility {
public:
    static std::shared_ptr<ITraceHandler> Handler();

    // SetActive… also saves the value on the device, Use… does not.
    static std::set<int32_t> ActiveTags();
    static void SetActiveTags(std::set<int32_t> tags);
    static void UseTags(std::set<int32_t> tags);
    static std::set<LogType> ActiveTypes();
    static void SetActiveTypes(std::set<LogType> types);
    static void UseTypes(std::set<LogType> types);

    static bool OverrideFileLoggingEnabled() { return LogState::LoadFileLoggingEnabled(); }
    static void SetOverrideFileLoggingEnabled(bool enabled);

    static const LogTagUtility& TagUtility();
    static bool IsTagRequired(int tag);
    static bool IsTypeRequired(LogType type);
    static std::vector<LogType> GetAllTypes();
    static std::vector<int32_t> GetAllTags() { return TagUtility().Values(); }

    // Makes the next use set the log up anew.
    static void Reset();
};

}  // namespace Tarvik
