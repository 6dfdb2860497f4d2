// The game's entry to the cloud: decides how the player is logged in, logs in again after a break, and tells other players
// who they are.
//
//     GameState::Instance().Get<CloudController>().EnsureLogin().Then([] { ... });
//
// Login_LoggedIn and Login_LoggedOut tell of every change, BrainCloudLoginSuccess of every session.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/cloud/login/ICloudController.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoService;
struct BrainCloudRequestError;
struct NetworkReachabilityChanged;
struct PlayerAppearanceInfo;

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    static constexpr const char* LastAuthTypeNameKey = "login_last_auth_type";  // what the device keeps
    static constexpr float NextLoginInterval = 300;  // seconds after a login that has failed for good

    explicit CloudController(GameState& owner);
    ~CloudController() override;

    // ---- Who the player is
    std::string UserId() const;  // their profile in the cloud, also before this run's login; empty for nobody
    std::string AnonymousId() const;  // the key to it: a secret
    bool IsAnonymousLoggedIn() const { return _anonymous && _anonymous->IsLoggedIn(); }
    bool IsAuthorizedLoggedIn() const { return _authorized && _authorized->IsLoggedIn(); }
    bool IsFacebookLoggedIn() const;
    bool IsLoginInProgress() const;  // with an account
    Engine::Ref<ICloudConnector> AnonymousConnector() const;
    Engine::Ref<ICloudConnector> AuthorizedConnector() const;

    // ---- Logging in. Accounts are "facebook", "apple" and "google".
    // Resolves when requests can be sent, and fails when the cloud is out of reach.
    Engine::Promise<> EnsureLogin();
    bool CanLogIn(const std::string& authType) const;
    // Asked for by the player. A Login_LoggedIn follows in any case.
    void PerformAuthorizedLogin(const std::string& authType);
    void Debug_PerformLogin(const std::string& authType);  // at once
    // The progress is uploaded first. When that fails, the player stays logged in, and the promise fails.
    Engine::Promise<> PerformAuthorizedLogout();
    // As the player whom these ids name.
    void ReLogin(const std::string& profileId, const std::string& anonymousId);

    void UpdatePlayerInfo();  // as other players see them

    void Init() override;
    void PostLoad() override;
    void Reset() override;

private:
    void CreateImplementations();
    void PerformAnonymousLogin();
    void LogInIfNobodyIs();
    void LogOutAuthorized();
    void HandleAnonymousLogin(LoginResultState result, const std::string& authType);
    void HandleAnonymousLogout(const std::string& authType);
    void HandleAuthorizedLogin(LoginResultState result, const std::string& authType);
    void HandleAuthorizedLogout(const std::string& authType);
    void OnPlayerIdChanged() const;

    void OnInternetAvailableChanged(const NetworkReachabilityChanged& e);
    void OnRequestError(const BrainCloudRequestError& e);
    void OnLoginSuccess(const BrainCloudLoginSuccess& e);

    void UpdatePlayerName(const std::string& name);
    void UpdatePlayerAppearance(const PlayerAppearanceInfo& appearance);
    void UpdatePlayerFriendData();

    Engine::Owned<ICloudController> _anonymous, _authorized;  // none before the player's state is loaded
    std::unique_ptr<PlayerInfoService> _playerInfoService;
    bool _isPlayerRequestedLogin = false;
    Engine::TaskHandle _nextLogin;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
