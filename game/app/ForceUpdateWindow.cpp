#include "game/app/ForceUpdateWindow.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/logger/Log.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/meta/account/AuthManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

void ForceUpdateWindow::Describe(Engine::Fields<ForceUpdateWindow>& f) {
    PARTS(f, InstallButton, DismissButton, LogoutButton, ResetSaveButton, ReasonText);
}

void ForceUpdateWindow::Setup(const std::string& storeLink, ForceUpdateReason reason,
                              Engine::Callback<> onClose) {
    _storeLink = storeLink;
    _hideAction = std::move(onClose);
    DismissButton->Owner().SetActive(reason == ForceUpdateReason::NewerVersionRecommended);
    DismissButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnHide});
    InstallButton->Owner().SetActive(!storeLink.empty());
    InstallButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnInstallButtonClick});
    std::string id = Engine::Format(LocaleIdFormat, Engine::EnumName(reason));
    if (LocaleController::CanTranslate(id)) ReasonText->SetupText(LocaleController::Translate(id));
    const Engine::Ref<AuthManager> account = AuthManager::Instance();
    LogoutButton->Owner().SetActive(!Configs::IsProd() && account && account->IsLoggedIn());
    LogoutButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnLogoutClick});
    ResetSaveButton->Owner().SetActive(!Configs::IsProd());
    ResetSaveButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnResetSaveClick});
    Controller()->SetCanBeHiddenByPlayer(reason == ForceUpdateReason::NewerVersionRecommended);
    Controller()->Show();
}

void ForceUpdateWindow::OnHide() {
    Controller()->Hide();
}

void ForceUpdateWindow::DeInit() {
    Engine::Callback<> hideAction = std::exchange(_hideAction, {});
    if (hideAction) hideAction();
    _storeLink.clear();
    for (const Engine::Ref<ButtonWrapper>& button : {InstallButton, LogoutButton, ResetSaveButton})
        button->RemoveAllListeners();
}

void ForceUpdateWindow::OnInstallButtonClick() {
    Engine::Device::Current().OpenLink(_storeLink);
}

// Resets the progress in the cloud. When that has ended, `Step` resets the game on this device.
void ForceUpdateWindow::OnResetSaveClick() {
    GameState::Instance().Get<PlayerStateController>().ResetRemoteState();
    _saveReset = true;
}

// After the logout, resets the progress on this device.
void ForceUpdateWindow::OnLogoutClick() {
    const Engine::Ref<AuthManager> account = AuthManager::Instance();
    if (!account) return;
    if (!account->IsLoggedIn())
        return Tarvik::Log::TraceError(GameLogTag::Behaviour,
                                       "ForceUpdateWindow.OnLogoutClick: unsupported scenario – save from "
                                       "future when not auth logged in");
    const Engine::Ref<ForceUpdateWindow> self = this;
    const auto beginAnew = [self] {
        if (self) self->OnHide();
        GameState::Instance().Get<PlayerStateController>().TryHandleStateResult();
    };
    account->TryLogout().Then(beginAnew);
}

void ForceUpdateWindow::Step() {
    if (!_saveReset || GameState::Instance().Get<PlayerStateController>().IsInProgress()) return;
    _saveReset = false;
    OnHide();
    GameState::Instance().ResetGame(true);
    BrothwickContext::Instance().LoadingService().GoEntryPoint(true);
}

}  // namespace Zadodir
