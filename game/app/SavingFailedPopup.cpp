#include "game/app/SavingFailedPopup.h"

#include "game/core/state/SavingWatch.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

bool SavingFailedPopup::ShouldShow() const {
    return SavingWatch::Instance().IsPlayerToBeTold;
}

bool SavingFailedPopup::TryShow() {
    SavingWatch::Instance().IsPlayerToBeTold = false;
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::SavingFailed);
    return true;
}

// Nobody who cooks is interrupted: there it waits until some window closes.
void SavingFailedPopup::Look() {
    if (ShouldShow() && !LevelProcessManager::Instance())
        OnEventTrigger.Fire(Engine::Ref<PopupHandler>(this));
}

}  // namespace Zadodir
