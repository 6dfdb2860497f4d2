// The game's entry to the cloud: decides how the player is logged in, logs in again after a break, and tells other players
// who they are.
//
//     GameState::Instance().Get<CloudController>().EnsureLogin().Then([] { ... });
//
// Login_LoggedIn and Login_LoggedOut tell of every change, BrainCloudLoginSuccess of every session.
#pragma once

#include "engine/time/Promise.h"
#include "game/cloud/login/ICloudController.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // ---- Who the player is
    std::string UserId() const;  // their profile in the cloud, also before this run's login; empty for nobody
    std::string AnonymousId() const;  // the key to it: a secret
    bool IsAnonymousLoggedIn() const {
        return _anonymousImplementation && _anonymousImplementation->IsLoggedIn();
    }
    bool IsAuthorizedLoggedIn() const {
        return _authorizedImplementation && _authorizedImplementation->IsLoggedIn();
    }
    bool IsFacebookLoggedIn() const;
    bool IsLoginInProgress() const;  // with an account
    Engine::Ref<ICloudConnector> AnonymousConnector() const;
    Engine::Ref<ICloudConnector> AuthorizedConnector() const;

    // ---- Logging in. Accounts are "facebook", "apple" and "google".
    // Resolves when requests can be sent, and fails when the cloud is out of reach.
    Engine::Promise<> EnsureLogin();
    bool CanLogIn(const std::string& authType) const;
    void PerformAuthorizedLogin(const std::string& authType);  // asked for by the player
    // The progress is uploaded first. When that fails, the player stays logged in, and the promise fails.
    Engine::Promise<> PerformAuthorizedLogout();
    // As the player whom these ids name.
    void ReLogin(const std::string& profileId, const std::string& anonymousId);

    void UpdatePlayerInfo();  // as other players see them

private:
    Engine::Owned<ICloudController> _anonymousImplementation, _authorizedImplementation;
};

}  // namespace Zadodir
