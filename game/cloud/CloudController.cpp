#include "game/cloud/CloudController.h"

#include "engine/platform/Console.h"

namespace Zadodir {

Engine::Promise<> CloudController::EnsureLogin() {
    Engine::Console::Log("There is no cloud to log in to");
    return Engine::Promise<>::Resolved();
}

}  // namespace Zadodir
