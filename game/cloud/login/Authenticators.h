// Signing in with an account elsewhere: the service's adapter says who the player is, and the identity's connector logs them
// in to the cloud with that.
#pragma once

#include <vector>

#include "game/cloud/login/IdentityConnectors.h"
#include "game/cloud/login/SignInAdapters.h"

namespace Zadodir {

class BaseAuthenticator : public Engine::Referable {
public:
    static constexpr float LongestSignIn = 600;  // seconds in which the player answers, or never will

    BaseAuthenticator(std::string name, Engine::Owned<BrainCloudConnectorWithCredentials> connector,
                      Engine::Owned<BaseAdapter> adapter);

    // With the name. A result follows every login, also one that the game began by itself.
    Engine::Callback<const std::string&, LoginResultState> OnLogin;
    Engine::Callback<const std::string&> OnLogout, OnReadyToLogin;

    const std::string& Name() const { return _name; }
    std::string UserId() const { return _connector->UserId(); }
    BrainCloudConnectorWithCredentials& Connector() const { return *_connector; }
    bool IsLoggedIn() const { return _connector->IsLoggedIn() && _adapter->IsLoggedIn(); }
    bool CanLogin() const { return _isReadyToLogin && !_isLoginInProgress; }

    void Init(const ConnectorSettings& settings);
    // With `attachIdentity` the account is first added to the profile that is open.
    void Login(bool switchAuth, bool attachIdentity);
    // Resolves when there is a session again, and fails otherwise.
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
    bool _isRefused = false;  // with what the service has told; next time it asks the player again
    Engine::Promise<Credentials> _refresh;
    Engine::TaskHandle _limit;  // of the sign-in that runs
};

// "facebook", "apple" and "google", as far as the device and the config offer them.
using Authenticators = std::vector<Engine::Owned<BaseAuthenticator>>;
Authenticators CreateAuthenticators(const Tarvik::IJsonSerializer& serializer);

struct GoogleAuthenticator {
    static bool IsCurrentPlatformSupported();
};
struct AppleAuthenticator {
    static bool IsCurrentPlatformSupported();
};

}  // namespace Zadodir
