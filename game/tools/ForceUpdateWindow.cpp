#include "game/tools/ForceUpdateWindow.h"

#include "engine/assets/Template.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "game/core/BrothwickContext.h"
#include "game/core/Configs.h"
#include "game/core/GameState.h"
#include "game/core/LocaleController.h"
#include "game/core/VersionController.h"
#include "game/core/loading/LoadingService.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void ForceUpdateWindow::Describe(Engine::Fields<ForceUpdateWindow>& f) {
    f.Value("InstallButton", &ForceUpdateWindow::InstallButton).Required();
    f.Value("DismissButton", &ForceUpdateWindow::DismissButton).Required();
    f.Value("LogoutButton", &ForceUpdateWindow::LogoutButton).Required();
    f.Value("ResetSaveButton", &ForceUpdateWindow::ResetSaveButton).Required();
    f.Value("ReasonText", &ForceUpdateWindow::ReasonText).Required();
}

void ForceUpdateWindow::Open(const std::string& storeLink, ForceUpdateReason reason,
                             Engine::Callback<> onClose) {
    auto window = Engine::Assets::Current().Find<Engine::Template>("ForceUpdateWindow");
    if (!window) throw Engine::Error("There is no ForceUpdateWindow");
    window->Copy()->GetBelow<ForceUpdateWindow>()->Setup(storeLink, reason, std::move(onClose));
}

void ForceUpdateWindow::Setup(const std::string& storeLink, ForceUpdateReason reason,
                              Engine::Callback<> onClose) {
    _storeLink = storeLink;
    _hideAction = std::move(onClose);
    DismissButton->Owner().SetActive(reason == ForceUpdateReason::NewerVersionRecommended);
    DismissButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnHide});
    InstallButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnInstallButtonClick});
    std::string id = Engine::Format(LocaleIdFormat, Engine::EnumName(reason));
    if (LocaleController::CanTranslate(id)) ReasonText->SetupText(LocaleController::Translate(id));
    LogoutButton->Owner().SetActive(false);  // nobody can log in yet
    ResetSaveButton->Owner().SetActive(!Configs::IsProd());
    ResetSaveButton->RemoveAllAndAddListener({this, &ForceUpdateWindow::OnResetSaveClick});
}

void ForceUpdateWindow::OnHide() {
    Owner().Destroy();
}

void ForceUpdateWindow::DeInit() {
    Engine::Callback<> hideAction = std::exchange(_hideAction, {});
    if (hideAction) hideAction();
    _storeLink.clear();
}

void ForceUpdateWindow::OnInstallButtonClick() {
    Engine::Device::Current().OpenLink(_storeLink);
}

void ForceUpdateWindow::OnResetSaveClick() {
    GameState::Instance().ResetGame(true);
    OnHide();
    ReloadScene();
}

void ForceUpdateWindow::ReloadScene() {
    BrothwickContext::Instance().LoadingService().GoEntryPoint(true);
}

}  // namespace Zadodir
