/*
 * Answers questions about the player's account by passing them to CloudController and
 * PlayerStateController, so no account data is kept here. Logins and logouts are checked first and
 * then handed to CloudController. A timer regularly calls CheckProfileStatus, which lets
 * PlayerStateController act on the result of an upload. The error windows share one pattern: the
 * server or login error gives way to the network error while the device is offline.
 */
#include "game/meta/account/AuthManager.h"

#include "framework/app/DeviceTools.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"
#include "services/signin/SignIn.h"

namespace Zadodir {

using Engine::Promise;

static constexpr float CheckInterval = 1;  // seconds

static CloudController& Cloud() {
    return GameState::Instance().Get<CloudController>();
}
static PlayerStateController& SavedState() {
    return GameState::Instance().Get<PlayerStateController>();
}
static bool IsOnline() {
    return GameState::Instance().Get<NetworkController>().IsAvailable();
}

// The check may restart the game. That would be too early while the scene is still being set up, so the first
// check comes after one interval.
AuthManager::AuthManager()
    : _statusChecker({this, &AuthManager::CheckProfileStatus}, CheckInterval, false, CheckInterval) {
    _statusChecker.Start();
}

void AuthManager::CheckProfileStatus() {
    // In other scenes, such as a kitchen level, the result simply waits until a later check finds
    // a room or the title screen.
    const SceneType scene = GameState::Instance().Get<SceneController>().GetCurrentScene().Type;
    if (scene != SceneType::Room && scene != SceneType::Start) return;
    // An upload that is still running has no result to handle yet, so the next tick tries again.
    if (!SavedState().IsInProgress()) SavedState().TryHandleStateResult();
}

// ---- The account -------------------------------------------------------------------------------------

bool AuthManager::IsLoggedIn() const {
    return Cloud().IsAuthorizedLoggedIn();
}
bool AuthManager::IsFacebookLoggedIn() const {
    return Cloud().IsFacebookLoggedIn();
}
std::string AuthManager::UserId() const {
    return Cloud().UserId();
}
bool AuthManager::IsLoginRewardReceived() const {
    return SavedState().LoginRewardReceived();
}

// Facebook depends on the platform: a desktop allows it without asking CloudController, a mobile
// device needs its consent, and elsewhere the answer is false. For the other types CloudController
// alone decides.
bool AuthManager::CanLogIn(const std::string& authType) const {
    const bool isFacebook = authType == "facebook";
    if (isFacebook && Tarvik::PlatformDetector::IsDesktopRuntimePlatform()) return true;
    return Cloud().CanLogIn(authType) && (!isFacebook || Tarvik::PlatformDetector::IsMobileRuntimePlatform());
}
bool AuthManager::CanAnyLogIn() const {
    return CanLogIn("facebook") || CanLogIn("apple") || CanLogIn("google");
}

void AuthManager::TryLogin(const std::string& authType) {
    if (CanLogIn(authType)) Cloud().PerformAuthorizedLogin(authType);
}
Promise<> AuthManager::TryLogout() {
    // Without a login the promise is already resolved, so callers can treat this case like a
    // finished logout.
    return IsLoggedIn() ? Cloud().PerformAuthorizedLogout() : Promise<>::Resolved();
}

// ---- Windows -----------------------------------------------------------------------------------------

static void ShowError(ErrorWindowType type) {
    CommonWindowsHelper::ShowErrorWindow(type);
}

void AuthManager::ShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction) {
    // Neither early return calls `cancelAction`; it is only passed on when the login window is
    // requested.
    if (IsLoggedIn()) return;
    if (!IsOnline()) return ShowError(ErrorWindowType::NetworkUnavailable);
    CommonWindowsHelper::TryShowLoginWindow(isPromo, cancelAction);
}
void AuthManager::ShowServerUnavailableErrorWindow() {
    ShowError(IsOnline() ? ErrorWindowType::ServerUnavailable : ErrorWindowType::NetworkUnavailable);
}
void AuthManager::ShowLoginErrorWindow() {
    ShowError(IsOnline() ? ErrorWindowType::LoginError : ErrorWindowType::NetworkUnavailable);
}
void AuthManager::ShowUserCancelledWindow() {
    ShowError(ErrorWindowType::UserCancelled);
}

}  // namespace Zadodir
