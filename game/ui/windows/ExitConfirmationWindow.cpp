#include "game/ui/windows/ExitConfirmationWindow.h"

#include "engine/platform/Device.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "services/publisher/Publisher.h"

namespace Zadodir {

static constexpr const char* AdvertInWindow = "load_msg";

void ExitConfirmationWindow::Describe(Engine::Fields<ExitConfirmationWindow>& f) {
    PARTS(f, ConfirmButton);
}

void ExitConfirmationWindow::Init() {
    GameState::Instance().SaveAndUpload(true);
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance()) {
        publisher->OnShowAdPlaque("exit_game", true);
        publisher->OnShowMSG(AdvertInWindow);
    }
    ConfirmButton->RemoveAllAndAddListener({this, &ExitConfirmationWindow::OnConfirm});
}

void ExitConfirmationWindow::DeInit() {
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OnHideMSG(AdvertInWindow);
    ConfirmButton->RemoveAllListeners();
}

void ExitConfirmationWindow::OnConfirm() {
    if (Services::Publisher::Exists())
        Services::Publisher::Current().ExitGame();
    else
        ExitFromGame();
    Controller()->Hide();
}

bool ExitConfirmationWindow::ExitFromGame() {
    Engine::Device::Current().RequestQuit();
    return true;
}

bool ExitConfirmationWindow::ExitToStartScene() {
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    if (loading.LoadingInProcess()) return false;
    loading.GoToStart();
    return true;
}

}  // namespace Zadodir
