// The player's login with an account. In rooms and on the title screen, AuthManager also applies the results
// of uploads to the cloud.
#pragma once

#include "engine/time/Promise.h"
#include "framework/app/AsyncUpdater.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class AuthManager final : public SceneManager<AuthManager> {
public:
    AuthManager();

    bool IsLoggedIn() const;
    bool IsFacebookLoggedIn() const;
    std::string UserId() const;
    bool IsLoginRewardReceived() const;

    // The types of accounts are "facebook", "apple" and "google".
    bool CanLogIn(const std::string& authType) const;
    bool CanAnyLogIn() const;
    // Login_LoggedIn tells the result. Nothing happens if CanLogIn is false.
    void TryLogin(const std::string& authType);
    // Fails if the progress can't be uploaded first; the player then stays logged in.
    Engine::Promise<> TryLogout();

    void ShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction);
    static void ShowServerUnavailableErrorWindow();
    static void ShowLoginErrorWindow();
    static void ShowUserCancelledWindow();

    void CheckProfileStatus();

private:
    Tarvik::IntervalAsyncUpdater _statusChecker;
};

}  // namespace Zadodir
