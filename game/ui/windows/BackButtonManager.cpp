#include "game/ui/windows/BackButtonManager.h"

#include "engine/input/Input.h"
#include "framework/adsystem/IAdSystem.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"
#include "services/publisher/Publisher.h"

namespace Zadodir {

BaseBackButtonManager::BaseBackButtonManager() {
    _everyFrameAsyncUpdater.Start();
}

void BaseBackButtonManager::DeInit() {
    BaseManager::DeInit();
    _everyFrameAsyncUpdater.Stop();
}

void BaseBackButtonManager::Update() {
    if (!Engine::Input::Current().IsBackReleased()) return;
    if (BrothwickContext::Instance().AdSystem().IsShowing()) return;  // it is the advert's
    if (Services::Publisher::Exists() && Services::Publisher::Current().HasExitDialog())
        Services::Publisher::Current().OpenExitDialog();
    else
        CommonWindowsHelper::TryShowExitConfirmationWindow();
}

bool BaseBackButtonManager::TryGoToBack() {
    WindowManager& windows = WindowManager::Current();
    if (!windows.HasWindows()) return false;
    windows.TryToHideByBackButton();
    return true;
}

bool StartBackButtonManager::TryGoToBack() {
    if (BaseBackButtonManager::TryGoToBack()) return true;
    if (BrothwickContext::Instance().LoadingService().LoadingInProcess()) return false;
    CommonWindowsHelper::TryShowExitConfirmationWindow();
    return true;
}

bool RoomBackButtonManager::TryGoToBack() {
    if (!BaseBackButtonManager::TryGoToBack()) CommonWindowsHelper::TryShowExitConfirmationWindow();
    return true;
}

bool StrikeBackButtonManager::TryGoToBack() {
    if (BaseBackButtonManager::TryGoToBack()) return true;
    const auto event = GameState::TryGetManager<StrikeEventManager>(true);
    if (event) event->ReturnFromEventScene();
    return event.IsAlive();
}

}  // namespace Zadodir
