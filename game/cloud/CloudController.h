// The game's access to the cloud: chooses how the player is logged in, logs in again after an interruption,
// and updates what other players see of the player.
//
//     GameState::Instance().Get<CloudController>().EnsureLogin().Then([] { ... });
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/cloud/login/ICloudController.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoService;
struct BrainCloudRequestError;
struct NetworkReachabilityChanged;
struct PlayerAppearanceInfo;
struct State_UploadResult;

class CloudController final : public StateControllerOf<BaseState, BaseState> {
public:
    // The device's storage keeps the type of the player's account, such as "google", under this key.
    static constexpr const char* LastAuthTypeNameKey = "login_last_auth_type";
    // Seconds until the next attempt after a failed anonymous login.
    static constexpr float NextLoginInterval = 300;

    explicit CloudController(GameState& owner);
    ~CloudController() override;

    // ---- The player
    // The profile's id in the cloud. It is known even before the first login of this run. Empty if there is
    // none.
    std::string UserId() const;
    std::string AnonymousId() const;  // the secret that opens the profile
    bool IsAnonymousLoggedIn() const { return _anonymous && _anonymous->IsLoggedIn(); }
    bool IsAuthorizedLoggedIn() const { return _authorized && _authorized->IsLoggedIn(); }
    bool IsFacebookLoggedIn() const;
    bool IsSignedIn() const;         // with an account, or to WeChat
    bool IsLoginInProgress() const;  // ignores anonymous logins
    Engine::Ref<ICloudConnector> AnonymousConnector() const;
    Engine::Ref<ICloudConnector> AuthorizedConnector() const;

    // ---- Logging in. The types of accounts are "facebook", "apple" and "google".
    // Resolves when requests can be sent; fails if no session can be opened.
    Engine::Promise<> EnsureLogin();
    bool CanLogIn(const std::string& authType) const;
    // Called when the player asks to log in. Fires `Login_LoggedIn` with the result, unless an account is
    // logged in already.
    void PerformAuthorizedLogin(const std::string& authType);
    void Debug_PerformLogin(const std::string& authType);  // for testers; doesn't call `EnsureLogin` first
    // Uploads the progress first. If that fails, the player stays logged in, and the promise fails.
    Engine::Promise<> PerformAuthorizedLogout();
    void ReLogin(const std::string& profileId, const std::string& anonymousId);

    void UpdatePlayerInfo();  // uploads what other players see of the player

    void Init() override;
    void PostLoad() override;
    void Reset() override;

private:
    void CreateImplementations();
    void PerformAnonymousLogin();
    void LogInLater();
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
    void OnUploaded(const State_UploadResult& e);

    void UpdatePlayerName(const std::string& name);
    void UpdatePlayerAppearance(const PlayerAppearanceInfo& appearance);
    void UpdatePlayerFriendData();

    Engine::Owned<ICloudController> _anonymous, _authorized;  // null before the player's state is loaded
    std::unique_ptr<PlayerInfoService> _playerInfoService;
    bool _isPlayerRequestedLogin = false;
    Engine::TaskHandle _nextLogin;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
