// Controllers for logging in to the cloud anonymously or with an account, and one for builds without a cloud.
#pragma once

#include "game/cloud/login/Authenticators.h"
#include "game/cloud/login/ICloudController.h"

namespace Zadodir {

class AnonymousCloudController final : public ICloudController {
public:
    static constexpr const char* LoggedInKey = "bc_anon_logged_in";

    Engine::Ref<ICloudConnector> Connector() const override { return _connector.get(); }
    bool IsLoggedIn() const override;
    bool IsLoginInProgress() const override { return _isLoginInProgress; }
    std::string UserId() const override { return _connector ? _connector->UserId() : ""; }
    bool IsReadyToLogin(const std::string&) const override { return _connector != nullptr; }

    // Also logs in if the device has kept an anonymous login.
    void Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
              const Tarvik::IJsonSerializer& serializer, const ConnectorSettings& settings) override;
    void Reset() override;
    void PerformLogin(const std::string& authType, bool switchAuth, bool attachIdentity) override;
    Engine::Promise<> EnsureLogin() override;
    void Logout(bool resetStoredId) override;

private:
    void OnLoginFailure(const std::exception& failure);
    void OnConnectorLogin(bool success);

    LoginCallback _onLogin;
    LogoutCallback _onLogout;
    Engine::Owned<BrainCloudAnonymousConnector> _connector;
    bool _isLoginInProgress = false;
    // Incremented when earlier logins must no longer call `_onLogin`.
    int _login = 0;
};

class AuthenticatedCloudController final : public ICloudController {
public:
    Engine::Ref<ICloudConnector> Connector() const override;
    bool IsLoggedIn() const override { return GetLoggedInAuthenticator(); }
    bool IsLoginInProgress() const override { return _isLoginInProgress; }
    std::string UserId() const override;
    bool IsReadyToLogin(const std::string& authType) const override;

    void Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
              const Tarvik::IJsonSerializer& serializer, const ConnectorSettings& settings) override;
    void Reset() override;
    void PerformLogin(const std::string& authType, bool switchAuth, bool attachIdentity) override;
    Engine::Promise<> EnsureLogin() override;
    void Logout(bool resetStoredId) override;

private:
    BaseAuthenticator* GetAuthenticatorByName(const std::string& name) const;
    BaseAuthenticator* GetLoggedInAuthenticator() const;
    bool IsAnyLoginWayReady() const;
    Engine::Promise<> Refuse(const std::string& why);
    void EndWaiting(const char* why);

    void OnLogin(const std::string& authType, LoginResultState result);
    void OnLogout(const std::string& authType);
    void OnReadyToLogin(const std::string& authType) { OnIsReadyToLogin.Fire(authType); }
    void OnConnectorLogin() { _isLoginInProgress = false; }

    LoginCallback _onLogin;
    LogoutCallback _onLogout;
    Authenticators _authenticators;
    std::optional<Engine::Promise<>> _anyLoginPromise;
    bool _hasLogin = false;
    std::string _usedAuthType;
    bool _isLoginInProgress = false;
};

class DisabledCloudController final : public ICloudController {
public:
    Engine::Ref<ICloudConnector> Connector() const override { return &_connector; }
    bool IsLoggedIn() const override { return false; }
    bool IsLoginInProgress() const override { return false; }
    std::string UserId() const override { return {}; }
    bool IsReadyToLogin(const std::string&) const override { return false; }
    void Init(const LoginCallback&, const LogoutCallback&, const Tarvik::IJsonSerializer&,
              const ConnectorSettings&) override {}
    void Reset() override {}
    void PerformLogin(const std::string&, bool, bool) override {}
    Engine::Promise<> EnsureLogin() override;
    void Logout(bool) override {}

private:
    mutable DisabledCloudConnector _connector;
};

}  // namespace Zadodir
