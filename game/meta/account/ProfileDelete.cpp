#include "game/meta/account/ProfileDelete.h"

#include "engine/object/Object.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;

// ---- The request

bool ProfileDeleteManager::IsAvailable() {
    const Ref<AuthManager> account = AuthManager::Instance();
    return Configs::IsIos() && account && account->IsLoggedIn() && !account->UserId().empty();
}

Promise<bool> ProfileDeleteManager::SendProfileDeleteRequest() {
    if (!IsAvailable()) return Promise<bool>::Resolved(false);
    constexpr const char* Wish = "Delete account";
    return GameState::Instance()
        .Get<HelpshiftController>()
        .CreateIssue(Wish, Wish)
        .Then([](const Tarvik::WebResponse& response) {
            if (!response.IsSuccess()) {
                Tarvik::Log::TraceErrorFormat(
                    Tarvik::LogTag::Analytics,
                    "ProfileDeleteManager.OnSendEvent: IsSuccess? {0}, StatusCode: {1}, "
                    "DataAsText: '{2}'",
                    response.IsSuccess(), response.StatusCode(), response.DataAsText());
                AuthManager::ShowServerUnavailableErrorWindow();
            }
            return response.IsSuccess();
        });
}

void ProfileDeleteManager::ShowProfileDeleteWindow() {
    if (IsAvailable()) CommonWindowsHelper::TryShowProfileDeleteWindow();
}

// ---- The window

void ProfileDeleteWindow::Describe(Engine::Fields<ProfileDeleteWindow>& f) {
    f.List("States", &ProfileDeleteWindow::States);
    PARTS(f, AcceptWarningButton, DeleteButton, CompleteButton, LoadingAnim);
}

void ProfileDeleteWindow::Init() {
    AllowClosing(true);
    ShowState(0);
    AcceptWarningButton->RemoveAllAndAddListener({this, [this] { ShowState(1); }});
    DeleteButton->RemoveAllAndAddListener({this, &ProfileDeleteWindow::OnClickDeleteButton});
    CompleteButton->RemoveAllAndAddListener({this, &ProfileDeleteWindow::OnClickCompleteButton});
    LoadingAnim->SetActive(false);
    _subscriptions.End();
    _subscriptions.When<Login_LoggedOut>(this, [this] { OnLogout(); });
}

void ProfileDeleteWindow::DeInit() {
    for (const Ref<ButtonWrapper>& button : {AcceptWarningButton, DeleteButton, CompleteButton})
        button->RemoveAllListeners();
}

void ProfileDeleteWindow::ShowState(size_t stateIndex) {
    if (stateIndex >= States.size()) return;
    for (size_t i = 0; i < States.size(); ++i) States[i]->SetActive(i == stateIndex);
}

void ProfileDeleteWindow::AllowClosing(bool isAllowed) {
    Controller()->SetCanBeHiddenByPlayer(isAllowed);
    Zadodir::SetActive(Controller()->HideButton, isAllowed);
}

void ProfileDeleteWindow::OnClickDeleteButton() {
    if (!ProfileDeleteManager::Instance()) return;
    LoadingAnim->SetActive(true);
    AllowClosing(false);
    Ref<ProfileDeleteWindow> self = this;
    ProfileDeleteManager::SendProfileDeleteRequest().Then([self](bool hasArrived) {
        if (!self) return;
        self->LoadingAnim->SetActive(false);
        hasArrived ? self->ShowState(2) : self->Controller()->Hide();
    });
}

void ProfileDeleteWindow::OnClickCompleteButton() {
    const Ref<AuthManager> account = AuthManager::Instance();
    if (account && account->IsLoggedIn()) {
        LoadingAnim->SetActive(true);
        Ref<ProfileDeleteWindow> self = this;
        account->TryLogout().Catch([self](const std::exception&) {  // the player can try again
            if (!self) return;
            self->LoadingAnim->SetActive(false);
            self->AllowClosing(true);
            AuthManager::ShowServerUnavailableErrorWindow();
        });
        return;
    }
    if (account)
        Tarvik::Log::TraceError(GameLogTag::Behaviour,
                                "ProfileDeleteWindow.OnClickCompleteButton: unsupported scenario – save from "
                                "future when not auth logged in");
    Controller()->Hide();
}

void ProfileDeleteWindow::OnLogout() {
    LoadingAnim->SetActive(false);
    Controller()->Hide();
}

}  // namespace Zadodir
