// The player's login with an account of their own, as the windows of a scene see it. In rooms and on the title screen it
// also sees to it that the game follows what the cloud has answered.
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

    // Accounts are "facebook", "apple" and "google".
    bool CanLogIn(const std::string& authType) const;
    bool CanAnyLogIn() const;
    void TryLogin(const std::string& authType);  // a Login_LoggedIn tells how it went
    // Fails, and the player stays logged in, when their progress can't be saved first.
    Engine::Promise<> TryLogout();

    void ShowLoginWindow(bool isPromo, const Engine::Callback<>& cancelAction);
    static void ShowServerUnavailableErrorWindow();
    static void ShowLoginErrorWindow();
    static void ShowUserCancelledWindow();

    void CheckProfileStatus();
    void DeInit() override;

private:
    Tarvik::IntervalAsyncUpdater _statusChecker;
};

}  // namespace Zadodir
