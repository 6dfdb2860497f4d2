// Crash reports tell by these keys who the player was, and where.
#pragma once

#include "framework/logger/CrashlyticsLogger.h"
#include "game/core/basics/LevelId.h"

namespace Zadodir {

class CustomCrashlyticsLogger final : public Tarvik::CrashlyticsLogger {
public:
    static constexpr const char* UserIdKey = "user_id";

    // The one among the log's takers; none where nobody takes crash reports.
    static std::shared_ptr<CustomCrashlyticsLogger> Current();

    // Tells it one of these, if it is there: Tell(&CustomCrashlyticsLogger::SetLevelId, level)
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

    std::mutex _lock;  // any thread may log while the player goes on
    std::map<std::string, std::string> _keys;
};

struct CustomCrashlyticsHelper {
    [[noreturn]] static void ForceCrash();  // for testers
};

}  // namespace Zadodir
