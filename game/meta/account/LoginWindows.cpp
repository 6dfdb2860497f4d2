/*
 * Lets the player sign in, see the result and sign out again. A sign-in with an account runs
 * through several steps: TryLogin starts it, OnLogin receives the answer, and OnStateUpload closes
 * the window after the upload and has AuthManager apply the result. `_login` holds the
 * subscription for the step that is awaited. The windows for signing in and out each keep one
 * callback, which is taken out before it is called, so it can't run twice.
 */
#include "game/meta/account/LoginWindows.h"

#include "engine/core/Text.h"
#include "framework/app/DeviceTools.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/device/NetworkController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/account/AuthManager.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

// ---- Signing in --------------------------------------------------------------------------------------

void LoginWindow::Describe(Engine::Fields<LoginWindow>& f) {
    PARTS(f, ButtonsSeparator, ButtonsPromoSeparator, Description, FbLoginButton, AppleLoginButton,
          GoogleLoginButton, MailLoginButton, LoadingAnim);
}

void LoginWindow::Setup(bool isPromoWindow, const Engine::Callback<>& cancelAction) {
    ButtonsSeparator->SetActive(!isPromoWindow);
    ButtonsPromoSeparator->SetActive(isPromoWindow);
    Description->SetupText(LocaleController::Translate(isPromoWindow ? "Windows.LoginWindow.PromoDescription"
                                                                     : "Windows.LoginWindow.Description"));
    LoadingAnim->SetActive(false);
    // The old listeners are removed first; otherwise a window that is set up again would react
    // several times to one click.
    FbLoginButton->RemoveAllAndAddListener({this, &LoginWindow::OnFbLoginClick});
    AppleLoginButton->RemoveAllAndAddListener({this, &LoginWindow::OnAppleLoginClick});
    GoogleLoginButton->RemoveAllAndAddListener({this, &LoginWindow::OnGoogleLoginClick});
    MailLoginButton->RemoveAllAndAddListener({this, &LoginWindow::OnMailLoginClick});
    const Ref<AuthManager> account = AuthManager::Instance();
    // Without an AuthManager, or with a player who is logged in, the three account buttons are
    // hidden. The mail button isn't touched here.
    const auto canLogIn = [&](const char* authType) {
        return account && !account->IsLoggedIn() && account->CanLogIn(authType);
    };
    // This window offers Facebook on desktops only, though AuthManager::CanLogIn may also allow it
    // on mobile devices.
    const bool hasFacebook = Tarvik::PlatformDetector::IsDesktopRuntimePlatform();
    Zadodir::SetActive(FbLoginButton, hasFacebook && canLogIn("facebook"));
    Zadodir::SetActive(AppleLoginButton, canLogIn("apple"));
    Zadodir::SetActive(GoogleLoginButton, canLogIn("google"));
    _cancelAction = cancelAction;
    Controller()->Show();
}

// A login that is under way goes on, and may end while the window is closed or open again.
void LoginWindow::DeInit() {
    // The action is dropped without being called; only Cancel runs it.
    _cancelAction = {};
}

bool LoginWindow::CanLogin() const {
    const Ref<AuthManager> account = AuthManager::Instance();
    // Blocks a second click while a login is under way. Whether a certain type of account is
    // possible is a separate question, which AuthManager::CanLogIn answers.
    return account && !account->IsLoggedIn() &&
           !GameState::Instance().Get<CloudController>().IsLoginInProgress();
}

bool LoginWindow::RefuseOffline() {
    if (GameState::Instance().Get<NetworkController>().IsAvailable()) return false;
    // The window closes and the cancel action runs before the error appears. As the device is
    // offline, ShowLoginErrorWindow picks the network error. A result of true tells the caller to
    // stop.
    Cancel();
    AuthManager::ShowLoginErrorWindow();
    return true;
}

void LoginWindow::TryLogin(const std::string& authType, const char* handler) {
    if (!CanLogin() || RefuseOffline()) return;
    if (!AuthManager::Instance()->CanLogIn(authType))
        return Log::TraceErrorFormat(
            GameLogTag::Behaviour,
            "LoginWindow.{0}: unsupported scenario – cannot login again when logged in", handler);
    // Subscribes before the login starts, so that an answer that comes at once isn't missed.
    _login.When<Login_LoggedIn>(this, &LoginWindow::OnLogin);
    LoadingAnim->SetActive(true);
    AuthManager::Instance()->TryLogin(authType);
}

// A successful login is followed by the upload of the player's progress.
void LoginWindow::OnLogin(const Login_LoggedIn& e) {
    // Other logins fire this event too; the window goes on waiting for the one with an account.
    if (!e.Authorized) return;
    if (e.Success()) {
        _login.When<State_UploadResult>(this, &LoginWindow::OnStateUpload);
        // If no upload is running, there may be no event to wait for. The window then ends the
        // wait itself by reporting a failure, which closes it and shows an error, instead of
        // leaving the loading animation on.
        const bool isUploading = GameState::Instance().Get<PlayerStateController>().IsInProgress();
        return isUploading ? void() : OnStateUpload({false, StateUploadStatus::Unspecified});
    }
    Cancel();
    // A player who cancelled the login knows the reason, so only other failures get an error
    // window.
    if (!e.Cancelled()) AuthManager::ShowLoginErrorWindow();
}

void LoginWindow::OnStateUpload(const State_UploadResult& e) {
    // Uses End and not Cancel: the login itself has succeeded, so the cancel action must not run,
    // even if the upload failed.
    End();
    if (!e.IsSuccess) return AuthManager::ShowServerUnavailableErrorWindow();
    // Handles the result now instead of leaving it to the next tick of AuthManager's timer.
    if (const Ref<AuthManager> account = AuthManager::Instance()) account->CheckProfileStatus();
}

void LoginWindow::OnMailLoginClick() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher || RefuseOffline()) return;
    LoadingAnim->SetActive(true);
    // This way bypasses AuthManager and `_login`; the answer comes straight to OnBound.
    publisher->BindWxLogin({this, [this](bool done, const std::string& /*reply*/) { OnBound(done); }});
}

void LoginWindow::OnBound(bool done) {
    // Both outcomes close the window through Cancel, so the cancel action also runs after a
    // successful binding.
    Cancel();
    // If VelkManager has already opened an error window with the reason, that window stays.
    if (!done) AuthManager::ShowLoginErrorWindow();
}

void LoginWindow::End() {
    _login.End();
    LoadingAnim->SetActive(false);
    Controller()->Hide();
}

void LoginWindow::Cancel() {
    // The action must be taken out before End hides the window, because DeInit clears the field.
    // It runs last, when the window has been told to hide, so it is free to open another one.
    const Engine::Callback<> action = std::exchange(_cancelAction, {});
    End();
    if (action) action();
}

// ---- Login results -----------------------------------------------------------------------------------

void LoginResultWindow::Describe(Engine::Fields<LoginResultWindow>& f) {
    PARTS(f, TitleText, DescriptionText);
}

void LoginResultWindow::Setup(bool isLogout) {
    const auto translate = [isLogout](const char* format) {
        // The placeholder selects the pair of texts: after a logout the title's key is
        // "Windows.LoginResultWindow.LogoutTitle". Unlike the other two windows, this one isn't
        // shown by its own Setup.
        return LocaleController::Translate(Engine::Format(format, isLogout ? "Logout" : "Login"));
    };
    TitleText->SetupText(translate("Windows.LoginResultWindow.{0}Title"));
    DescriptionText->SetupText(translate("Windows.LoginResultWindow.{0}Description"));
}

// ---- Signing out -------------------------------------------------------------------------------------

void LogoutConfirmWindow::Describe(Engine::Fields<LogoutConfirmWindow>& f) {
    PARTS(f, LogoutButton, LoadingAnim);
}

void LogoutConfirmWindow::Setup(const Engine::Callback<>& confirmAction) {
    LogoutButton->RemoveAllAndAddListener({this, &LogoutConfirmWindow::OnLogoutClick});
    LoadingAnim->SetActive(false);
    _confirmAction = confirmAction;
    // An earlier attempt to log out may have left the window locked, so the lock is lifted each
    // time.
    Controller()->SetCanBeHiddenByPlayer(true);
    Controller()->Show();
}

void LogoutConfirmWindow::DeInit() {
    _confirmAction = {};
    LogoutButton->RemoveAllListeners();
}

void LogoutConfirmWindow::OnLogoutClick() {
    const Ref<AuthManager> account = AuthManager::Instance();
    if (account && !account->IsLoggedIn())
        Log::TraceError(GameLogTag::Behaviour,
                        "LogoutConfirmWindow.OnLogoutClick: unsupported scenario – save from future when not "
                        "auth logged in");
    // With nobody to log out, the window just closes, and the confirm action isn't called.
    if (!account || !account->IsLoggedIn()) return Controller()->Hide();

    // The player can't close the window until the progress is uploaded, because progress made meanwhile might
    // be lost.
    LoadingAnim->SetActive(true);
    Controller()->SetCanBeHiddenByPlayer(false);
    // The upload may outlast the window, so the callbacks hold a Ref and test it before they use
    // the window.
    const Ref<LogoutConfirmWindow> self = this;
    account->TryLogout()
        .Then([self] {
            if (self) self->OnLoggedOut();
        })
        .Catch([self](const std::exception&) {
            if (!self) return;
            // The logout has failed and the player is still logged in, so the confirm action isn't
            // run.
            self->Controller()->Hide();
            CommonWindowsHelper::ShowErrorWindow(
                ErrorWindowType::ServerUnavailable,
                LocaleController::Translate("Windows.LogoutConfirmWindow.NotSaved"));
        });
}

void LogoutConfirmWindow::OnLoggedOut() {
    // Taken out before Hide for the same reason as in LoginWindow::Cancel: DeInit would clear it.
    const Engine::Callback<> action = std::exchange(_confirmAction, {});
    Controller()->Hide();
    if (action) action();
}

}  // namespace Zadodir
