// Adds the player's ids, the level and the scene to crash reports.
#pragma once

#include "framework/logger/CrashlyticsLogger.h"
#include "game/core/basics/LevelId.h"

namespace Zadodir {

class CustomCrashlyticsLogger final : public Tarvik::CrashlyticsLogger {
public:
    static constexpr const char* UserIdKey = "user_id";

    static std::shared_ptr<CustomCrashlyticsLogger> Current();

    // Calls a method of the current instance if there is one:
    // Tell(&CustomCrashlyticsLogger::SetLevelId, level)
    template <class T>
    static void Tell(void (CustomCrashlyticsLogger::*set)(const T&), const std::type_identity_t<T>& value) {
        if (const auto logger = Current()) ((*logger).*set)(value);
    }

    void SetUserId(const std::string& userId) { Set(UserIdKey, userId); }
    void SetBrainCloudId(const std::string& id) { Set("bc_id", id); }
    void SetLevelId(const LevelId& levelId) { Set("level_id", levelId.ToString()); }
    void SetCurrentScene(const std::string& sceneName) { Set("scene", sceneName); }

protected:
    Tarvik::ExtendedInfo UpdateInfo() override;

private:
    void Set(const char* key, const std::string& value);

    std::mutex _lock;  // any thread may log while the values change
    std::map<std::string, std::string> _keys;
};

struct CustomCrashlyticsHelper {
    [[noreturn]] static void ForceCrash();  // for testers
};

}  // namespace Zadodir
