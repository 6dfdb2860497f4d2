#include "game/kitchen/windows/KitchenWindowsHelper.h"

#include "game/events/WindowEvents.h"
#include "game/kitchen/level/PauseController.h"

namespace Zadodir {

void KitchenWindowsHelper::OnWindowHide(const Window_Hide& e) {
    if (Engine::Ref<PauseController> pause = PauseController::Instance())
        pause->UnpauseBy(*e.WindowController);
}

}  // namespace Zadodir
