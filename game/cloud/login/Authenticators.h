// Logs players in with accounts of other services: the service's adapter provides the user id and a token,
// with which the connector logs in to the cloud.
#pragma once

#include <vector>

#include "game/cloud/login/IdentityConnectors.h"
#include "game/cloud/login/SignInAdapters.h"

namespace Zadodir {

class BaseAuthenticator : public Engine::Referable {
public:
    static constexpr float LongestSignIn = 600;  // seconds that the player has to complete the sign-in

    BaseAuthenticator(std::string name, Engine::Owned<BrainCloudConnectorWithCredentials> connector,
                      Engine::Owned<BaseAdapter> adapter);

    // The text is the authenticator's `Name`. `OnLogin` is also called for logins that the player hasn't
    // started.
    Engine::Callback<const std::string&, LoginResultState> OnLogin;
    Engine::Callback<const std::string&> OnLogout, OnReadyToLogin;

    const std::string& Name() const { return _name; }
    std::string UserId() const { return _connector->UserId(); }
    BrainCloudConnectorWithCredentials& Connector() const { return *_connector; }
    bool IsLoggedIn() const { return _connector->IsLoggedIn() && _adapter->IsLoggedIn(); }
    bool CanLogin() const { return _isReadyToLogin && !_isLoginInProgress; }

    void Init(const ConnectorSettings& settings);
    // `attachIdentity` first tries to add the account to the current profile, if there is a session.
    void Login(bool switchAuth, bool attachIdentity);
    Engine::Promise<> Reconnect();
    void Logout(bool resetStoredId);
    void Reset();

private:
    using Credentials = BrainCloudConnectorWithCredentials::Credentials;

    void OnAdapterInit(bool isDone);
    void OnAdapterLogin(LoginResultState state);
    void OnAdapterLogout() { OnLogout(_name); }
    Engine::Promise<> LogInConnector();
    void OnConnectorLogin(bool success);
    void InitCredentials();
    Engine::Promise<Credentials> TryRefreshCredentials();

    std::string _name;
    Engine::Owned<BrainCloudConnectorWithCredentials> _connector;
    Engine::Owned<BaseAdapter> _adapter;
    bool _isReadyToLogin = false, _isLoginInProgress = false;
    bool _switchAuth = true, _tryAttachAuth = false;
    bool _isRefused = false;  // the cloud refused the service's credentials, so the player must sign in again
    Engine::Promise<Credentials> _refresh;
    Engine::TaskHandle _limit;  // reports an error if the sign-in takes longer than `LongestSignIn`
};

// "facebook", "apple" and "google", if the device and the config support them.
using Authenticators = std::vector<Engine::Owned<BaseAuthenticator>>;
Authenticators CreateAuthenticators(const Tarvik::IJsonSerializer& serializer);

struct GoogleAuthenticator {
    static bool IsCurrentPlatformSupported();
};
struct AppleAuthenticator {
    static bool IsCurrentPlatformSupported();
};

}  // namespace Zadodir
