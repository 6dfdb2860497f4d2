#include "game/ui/windows/BackButtonManager.h"

#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "framework/adsystem/IAdSystem.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/settings/StartScreenSettings.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"
#include "services/publisher/Publisher.h"

namespace Zadodir {

BaseBackButtonManager::BaseBackButtonManager() {
    _everyFrameAsyncUpdater.Start();
}

void BaseBackButtonManager::Update() {
    const bool isAdverts = BrothwickContext::Instance().AdSystem().IsShowing();
    if (!isAdverts && Engine::Input::Current().IsBackReleased()) TryGoToBack();
}

bool BaseBackButtonManager::TryGoToBack() {
    WindowManager& windows = WindowManager::Current();
    if (!windows.HasWindows()) return false;
    windows.TryToHideByBackButton();
    return true;
}

static bool AskWhetherToLeave() {
    if (BrothwickContext::Instance().LoadingService().LoadingInProcess()) return false;
    if (Services::Publisher::Exists() && Services::Publisher::Current().HasExitDialog())
        Services::Publisher::Current().OpenExitDialog();
    else
        CommonWindowsHelper::TryShowExitConfirmationWindow();
    return true;
}
bool StartBackButtonManager::TryGoToBack() {
    const auto settings = Engine::Scenes::Current().Get<StartScreenSettings>();
    return BaseBackButtonManager::TryGoToBack() || (settings && settings->TryClose()) || AskWhetherToLeave();
}
bool RoomBackButtonManager::TryGoToBack() {
    return BaseBackButtonManager::TryGoToBack() || AskWhetherToLeave();
}

bool KitchenBackButtonManager::TryGoToBack() {
    if (BaseBackButtonManager::TryGoToBack()) return true;
    const auto level = LevelProcessManager::Instance();
    const auto pause = PauseController::Instance();
    // Between two windows, the game is paused without one.
    if (level && !(pause && pause->IsPaused())) level->ShowPauseWindow();
    return level.IsAlive();
}

bool StrikeBackButtonManager::TryGoToBack() {
    if (BaseBackButtonManager::TryGoToBack()) return true;
    const auto event = StrikeEventManager::Instance();
    if (event) event->ReturnFromEventScene();
    return event.IsAlive();
}

}  // namespace Zadodir
