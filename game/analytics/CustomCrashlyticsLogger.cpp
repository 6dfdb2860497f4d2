#include "game/analytics/CustomCrashlyticsLogger.h"

#include "engine/platform/Console.h"
#include "game/core/state/BrothwickContext.h"

namespace Zadodir {

std::shared_ptr<CustomCrashlyticsLogger> CustomCrashlyticsLogger::Current() {
    return ProjectContext::Instance().Logger()->TryGetLogger<CustomCrashlyticsLogger>();
}

Tarvik::ExtendedInfo CustomCrashlyticsLogger::UpdateInfo() {
    const std::lock_guard guard(_lock);
    return {_keys, {}};
}
void CustomCrashlyticsLogger::Set(const char* key, const std::string& value) {
    const std::lock_guard guard(_lock);
    _keys[key] = value;
}

void CustomCrashlyticsHelper::ForceCrash() {
    Engine::Console::Error("This is a test crash, ignore.");
    std::abort();
}

}  // namespace Zadodir
