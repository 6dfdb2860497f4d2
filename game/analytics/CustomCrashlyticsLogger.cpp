#include "game/analytics/CustomCrashlyticsLogger.h"

#include "engine/platform/Console.h"
#include "game/core/state/BrothwickContext.h"

namespace Zadodir {

std::shared_ptr<CustomCrashlyticsLogger> CustomCrashlyticsLogger::Current() {
    return ProjectContext::Instance().Logger()->TryGetLogger<CustomCrashlyticsLogger>();
}

void CustomCrashlyticsHelper::ForceCrash() {
    Engine::Console::Error("This is a test crash, ignore.");
    std::abort();
}

}  // namespace Zadodir
