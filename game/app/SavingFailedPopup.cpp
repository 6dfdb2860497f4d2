#include "game/app/SavingFailedPopup.h"

#include "game/core/state/SavingWatch.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

// Waits until the player has left the kitchen.
bool SavingFailedPopup::ShouldShow() const {
    return SavingWatch::Instance().IsPlayerToBeTold && !LevelProcessManager::Instance();
}

bool SavingFailedPopup::TryShow() {
    SavingWatch::Instance().IsPlayerToBeTold = false;
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::SavingFailed);
    return true;
}

void SavingFailedPopup::Look() {
    if (ShouldShow()) OnEventTrigger.Fire(Engine::Ref<PopupHandler>(this));
}

}  // namespace Zadodir
