#include "game/analytics/CustomCrashlyticsLogger.h"

#include "engine/core/Error.h"
#include "game/core/state/BrothwickContext.h"

namespace Zadodir {

std::shared_ptr<CustomCrashlyticsLogger> CustomCrashlyticsLogger::Current() {
    return ProjectContext::Instance().Logger()->TryGetLogger<CustomCrashlyticsLogger>();
}

// Nobody catches it, so the game ends as it does with any fault that nobody has thought of.
void CustomCrashlyticsHelper::ForceCrash() noexcept {
    throw Engine::Error("This is a test crash, ignore.");
}

}  // namespace Zadodir
