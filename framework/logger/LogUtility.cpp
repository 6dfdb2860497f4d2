#include "framework/logger/LogUtility.h"

#include "engine/app/Runtime.h"
#include "engine/core/Join.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "framework/app/ProjectContext.h"
#include "framework/logger/FileTraceHandler.h"
#include "framework/logger/Log.h"
#include "framework/logger/TraceHandlers.h"

namespace Tarvik {

using Engine::EnumTable;

void LogSettings::Describe(Engine::Fields<LogSettings>& f) {
    f.List("tags", &LogSettings::Tags);
    f.List("types", &LogSettings::Types);
    f.Value("any_tag", &LogSettings::AnyTag);
    f.Value("any_type", &LogSettings::AnyType);
    f.List("editor_handlers", &LogSettings::EditorHandlers);
    f.List("build_handlers", &LogSettings::BuildHandlers);
}

LogSettings LogSettings::CreateDefaultSettings() {
    LogSettings settings;
    settings.SetTags(true, {});
    settings.SetTypes(false, {LogType::Error, LogType::Exception});
    settings.BuildHandlers = settings.EditorHandlers = {HandlerType::ConsoleHandler};
    return settings;
}
void LogSettings::SetTags(bool any, std::vector<int32_t> tags) {
    AnyTag = any, Tags = std::move(tags);
}
void LogSettings::SetTypes(bool any, std::vector<LogType> types) {
    AnyType = any, Types = std::move(types);
}

// ---- Tags --------------------------------------------------------------------------------------------

LogTagUtility::LogTagUtility(const std::vector<EnumTable::Row>& framework,
                             const std::vector<EnumTable::Row>& game) {
    for (const auto* table : {&framework, &game})
        for (const EnumTable::Row& row : *table) {
            int tag = static_cast<int>(row.Value);
            auto [held, added] = _valueToName.try_emplace(tag, row.Name);
            if (added) {
                _values.push_back(tag);
                continue;
            }
            Engine::Console::Error(
                Engine::Format("Duplicated log tags for {0}: '{1}' and '{2}'", tag, row.Name, held->second));
            held->second = row.Name;
        }
}

const std::string& LogTagUtility::GetName(int tag) const {
    static const std::string unknown;
    auto found = _valueToName.find(tag);
    return found == _valueToName.end() ? unknown : found->second;
}

std::vector<std::string> LogTagUtility::Names() const {
    std::vector<std::string> names;
    for (int tag : _values) names.push_back(GetName(tag));
    return names;
}

// ---- Device keys -------------------------------------------------------------------------------------

void LogState::SaveFileLoggingEnabled(bool value) {
    ProjectContextResolver::DeviceStorage().SetBool(EnableFileLoggingKey, value);
}
bool LogState::LoadFileLoggingEnabled() {
    return ProjectContextResolver::DeviceStorage().GetBool(EnableFileLoggingKey);
}

// Pieces of the stored text that can't be read are left out without a message, because the log may not be set
// up yet.
template <class T, class Read>
static std::set<T> LoadSet(const char* key, const std::set<T>& old, const Read& read) {
    std::string joined = ProjectContextResolver::DeviceStorage().GetString(key);
    if (joined.empty()) return old;
    std::set<T> values;
    for (std::string_view piece : Engine::Split(joined, '|')) read(piece, values);
    return values;
}

void LogState::SaveTags(const std::set<int32_t>& tags) {
    ProjectContextResolver::DeviceStorage().SetString(
        LogTagsKeys, Engine::Join(tags, "|", [](int32_t tag) { return Engine::ToText(tag); }));
}
std::set<int32_t> LogState::LoadTags(const std::set<int32_t>& oldTags) {
    return LoadSet(LogTagsKeys, oldTags, [](std::string_view piece, std::set<int32_t>& tags) {
        int32_t tag;
        if (Engine::TryParse(piece, tag)) tags.insert(tag);
    });
}
void LogState::SaveTypes(const std::set<LogType>& types) {
    ProjectContextResolver::DeviceStorage().SetString(LogTypesKey,
                                                      Engine::Join(types, "|", &Engine::EnumName<LogType>));
}
std::set<LogType> LogState::LoadTypes(const std::set<LogType>& oldTypes) {
    return LoadSet(LogTypesKey, oldTypes, [](std::string_view piece, std::set<LogType>& types) {
        if (auto* row = NamesOf(static_cast<LogType*>(nullptr)).Find(piece))
            types.insert(static_cast<LogType>(row->Value));
    });
}

// ---- Set-up ------------------------------------------------------------------------------------------

namespace {

// The log's present set-up. `Lock` guards `Tags`, `Types` and `Handler`, which other threads read.
struct Setup {
    std::mutex Lock;
    std::set<int32_t> Tags;
    std::set<LogType> Types;
    std::shared_ptr<ITraceHandler> Handler;
    std::optional<LogSettings> Settings;
    std::unique_ptr<LogTagUtility> TagNames;
};
Setup& The() {
    static auto* setup = new Setup;
    return *setup;
}

LogSettings LoadSettings() {
    if (Engine::Assets::Exists())
        if (auto asset = Engine::Assets::Current().Find<LogSettings>("LogSettings")) return *asset;
    return LogSettings::CreateDefaultSettings();
}

std::shared_ptr<ITraceHandler> GetHandlerByType(HandlerType type) {
    switch (type) {
        case HandlerType::ConsoleHandler:
            return std::make_shared<ConsoleTraceHandler>(LogUtility::TagUtility(),
                                                         ProjectContextResolver::Logger());
        case HandlerType::FileHandler:
            return std::make_shared<FileTraceHandler>(LogUtility::TagUtility(),
                                                      ProjectContextResolver::Version());
        default:
            return std::make_shared<EmptyTraceHandler>();
    }
}

std::shared_ptr<ITraceHandler> GetHandlerFrom(const std::vector<HandlerType>& types) {
    if (types.empty()) return std::make_shared<EmptyTraceHandler>();
    if (types.size() == 1) return GetHandlerByType(types[0]);
    std::vector<std::shared_ptr<ITraceHandler>> handlers;
    for (HandlerType type : types) handlers.push_back(GetHandlerByType(type));
    return std::make_shared<CompositeTraceHandler>(std::move(handlers));
}

std::shared_ptr<ITraceHandler> GetHandlerForEnvironment(const LogSettings& settings) {
    bool editor = Engine::Device::Exists() && Engine::Device::Current().IsEditor;
    return GetHandlerFrom(editor ? settings.EditorHandlers : settings.BuildHandlers);
}

void UseHandler(std::shared_ptr<ITraceHandler> handler) {
    {
        std::lock_guard guard(The().Lock);
        The().Handler = handler;
    }
    handler->Init();
}

void ApplySettings(const LogSettings& settings) {
    std::set<LogType> types(settings.Types.begin(), settings.Types.end());
    std::set<int32_t> tags(settings.Tags.begin(), settings.Tags.end());
    if (settings.AnyType) {
        auto all = LogUtility::GetAllTypes();
        types = {all.begin(), all.end()};
    }
    if (settings.AnyTag) {
        auto all = LogUtility::GetAllTags();
        tags = {all.begin(), all.end()};
    }
    tags = LogState::LoadTags(tags);
    types = LogState::LoadTypes(types);
    std::shared_ptr<ITraceHandler> handler = LogState::LoadFileLoggingEnabled()
                                                 ? GetHandlerByType(HandlerType::FileHandler)
                                                 : GetHandlerForEnvironment(settings);
    {
        std::lock_guard guard(The().Lock);
        The().Settings = settings;
        The().Tags = std::move(tags);
        The().Types = std::move(types);
    }
    UseHandler(std::move(handler));
}

bool HasHandler() {
    std::lock_guard guard(The().Lock);
    return The().Handler != nullptr;
}

// Sets the log up if it isn't. Nothing here guards against two threads that do so at the same time.
void TryInit() {
    if (HasHandler()) return;
    try {
        ApplySettings(LoadSettings());
    } catch (const std::exception& failure) {
        if (!HasHandler()) ApplySettings(LogSettings::CreateDefaultSettings());
        Log::TraceException(failure, true);
    }
    // The next game in the same process sets the log up anew.
    if (Engine::Runtime::Exists()) Engine::Runtime::Current().AtEnd(&LogUtility::Reset);
}

}  // namespace

std::shared_ptr<ITraceHandler> LogUtility::Handler() {
    TryInit();
    std::lock_guard guard(The().Lock);
    return The().Handler;
}

void LogUtility::Reset() {
    // Declared before the guard, so that the handler is destroyed after the lock is released.
    std::shared_ptr<ITraceHandler> last;
    std::lock_guard guard(The().Lock);
    last = std::move(The().Handler);
    The().Settings.reset();
    The().TagNames.reset();
}

const LogTagUtility& LogUtility::TagUtility() {
    if (!The().TagNames)
        The().TagNames = std::make_unique<LogTagUtility>(LogTag::Rows(), ProjectContextResolver::LogTags());
    return *The().TagNames;
}

std::set<int32_t> LogUtility::ActiveTags() {
    TryInit();
    std::lock_guard guard(The().Lock);
    return The().Tags;
}
void LogUtility::SetActiveTags(std::set<int32_t> tags) {
    LogState::SaveTags(tags);
    UseTags(std::move(tags));
}
void LogUtility::UseTags(std::set<int32_t> tags) {
    TryInit();
    std::lock_guard guard(The().Lock);
    The().Tags = std::move(tags);
}
std::set<LogType> LogUtility::ActiveTypes() {
    TryInit();
    std::lock_guard guard(The().Lock);
    return The().Types;
}
void LogUtility::SetActiveTypes(std::set<LogType> types) {
    LogState::SaveTypes(types);
    UseTypes(std::move(types));
}
void LogUtility::UseTypes(std::set<LogType> types) {
    TryInit();
    std::lock_guard guard(The().Lock);
    The().Types = std::move(types);
}

void LogUtility::SetOverrideFileLoggingEnabled(bool enabled) {
    TryInit();
    LogState::SaveFileLoggingEnabled(enabled);
    if (!enabled) return UseHandler(GetHandlerForEnvironment(*The().Settings));
    std::set<int32_t> tags = LogState::LoadTags(ActiveTags());
    std::set<LogType> types = LogState::LoadTypes(ActiveTypes());
    {
        std::lock_guard guard(The().Lock);
        The().Tags = std::move(tags);
        The().Types = std::move(types);
    }
    UseHandler(GetHandlerByType(HandlerType::FileHandler));
}

bool LogUtility::IsTagRequired(int tag) {
    TryInit();
    std::lock_guard guard(The().Lock);
    return The().Tags.contains(tag);
}
bool LogUtility::IsTypeRequired(LogType type) {
    TryInit();
    std::lock_guard guard(The().Lock);
    return The().Types.contains(type);
}
std::vector<LogType> LogUtility::GetAllTypes() {
    return {LogType::Error, LogType::Assert, LogType::Warning, LogType::Log, LogType::Exception};
}

}  // namespace Tarvik
