#include "game/cloud/login/CloudControllers.h"

#include "framework/app/ProjectContext.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::Log;
using Tarvik::LogTag;

// ---- Anonymous login ---------------------------------------------------------------------------------

static Tarvik::IDeviceStorage& Storage() {
    return Tarvik::ProjectContextResolver::DeviceStorage();
}

bool AnonymousCloudController::IsLoggedIn() const {
    return _connector && Storage().GetBool(LoggedInKey) && _connector->IsLoggedIn();
}

void AnonymousCloudController::Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
                                    const Tarvik::IJsonSerializer& serializer,
                                    const ConnectorSettings& settings) {
    _onLogin = onLogin;
    _onLogout = onLogout;
    _connector = Engine::MakeOwned<BrainCloudAnonymousConnector>(serializer);
    _connector->OnLogin.Subscribe(this, &AnonymousCloudController::OnConnectorLogin);
    _connector->Init(settings);
    OnIsReadyToLogin.Fire("");
    if (_connector->HasStoredAnonymousId() && Storage().GetBool(LoggedInKey)) PerformLogin("", true, false);
}

void AnonymousCloudController::PerformLogin(const std::string&, bool switchAuth, bool) {
    _isLoginInProgress = true;
    const Ref<AnonymousCloudController> self = this;
    const auto isLatest = [self, login = ++_login] { return self && self->_login == login; };
    const Promise<> login = _connector->Login(switchAuth);
    login.Then([self, isLatest] {
        if (!isLatest()) return;
        Storage().SetBool(LoggedInKey, true);
        self->_onLogin(LoginResultState::Success, "");
    });
    login.Catch([self, isLatest](const std::exception& failure) {
        if (isLatest()) self->OnLoginFailure(failure);
    });
}

void AnonymousCloudController::OnLoginFailure(const std::exception& failure) {
    Log::TraceException(failure, true);
    const bool isNetwork = dynamic_cast<const NetworkNotAvailableException*>(&failure) ||
                           dynamic_cast<const NetworkErrorTimeoutException*>(&failure);
    if (!isNetwork) Storage().SetBool(LoggedInKey, false);
    _onLogin(LoginResultState::Error, "");
}

void AnonymousCloudController::OnConnectorLogin(bool success) {
    _isLoginInProgress = false;
    if (success) Storage().SetBool(LoggedInKey, true);  // also for logins that `PerformLogin` didn't start
}

Promise<> AnonymousCloudController::EnsureLogin() {
    _isLoginInProgress = true;
    return _connector->Login(true);
}

void AnonymousCloudController::Logout(bool resetStoredId) {
    ++_login;
    _isLoginInProgress = false;
    _connector->Logout(resetStoredId);
    _connector->Reset();
    Storage().SetBool(LoggedInKey, false);
    _onLogout("");
}

void AnonymousCloudController::Reset() {
    ++_login;
    _isLoginInProgress = false;
    Storage().DeleteKey(LoggedInKey);
    _connector->OnLogin.Unsubscribe(this, &AnonymousCloudController::OnConnectorLogin);
    _connector->Reset();
}

// ---- Login with an account ---------------------------------------------------------------------------

void AuthenticatedCloudController::Init(const LoginCallback& onLogin, const LogoutCallback& onLogout,
                                        const Tarvik::IJsonSerializer& serializer,
                                        const ConnectorSettings& settings) {
    _onLogin = onLogin;
    _onLogout = onLogout;
    _authenticators = CreateAuthenticators(serializer);
    for (const auto& authenticator : _authenticators) {
        authenticator->OnLogin = {this, &AuthenticatedCloudController::OnLogin};
        authenticator->OnLogout = {this, &AuthenticatedCloudController::OnLogout};
        authenticator->OnReadyToLogin = {this, &AuthenticatedCloudController::OnReadyToLogin};
        authenticator->Connector().OnLogin.Subscribe(this, &AuthenticatedCloudController::OnConnectorLogin);
        authenticator->Init(settings);
    }
}

BaseAuthenticator* AuthenticatedCloudController::GetAuthenticatorByName(const std::string& name) const {
    for (const auto& authenticator : _authenticators)
        if (authenticator->Name() == name) return authenticator.get();
    return nullptr;
}

BaseAuthenticator* AuthenticatedCloudController::GetLoggedInAuthenticator() const {
    for (const auto& authenticator : _authenticators)
        if (authenticator->IsLoggedIn()) return authenticator.get();
    return nullptr;
}

bool AuthenticatedCloudController::IsAnyLoginWayReady() const {
    return std::ranges::any_of(_authenticators, [](const auto& each) { return each->CanLogin(); });
}

bool AuthenticatedCloudController::IsReadyToLogin(const std::string& authType) const {
    const BaseAuthenticator* authenticator = GetAuthenticatorByName(authType);
    return authenticator && authenticator->CanLogin();
}

Ref<ICloudConnector> AuthenticatedCloudController::Connector() const {
    const BaseAuthenticator* present = GetLoggedInAuthenticator();
    return present ? &present->Connector() : nullptr;
}

// All authenticators share the id that the device has stored.
std::string AuthenticatedCloudController::UserId() const {
    return _authenticators.empty() ? "" : _authenticators.front()->UserId();
}

void AuthenticatedCloudController::PerformLogin(const std::string& authType, bool switchAuth,
                                                bool attachIdentity) {
    BaseAuthenticator* authenticator = GetAuthenticatorByName(authType);
    if (!authenticator)
        Log::TraceErrorFormat(LogTag::BrainCloud, "PerformLogin: cannot find authenticator with name {0}",
                              authType);
    if (!authenticator || !authenticator->CanLogin()) {
        _isLoginInProgress = false;
        return _onLogin(LoginResultState::Error, "");
    }
    _isLoginInProgress = true;
    _usedAuthType = authType;
    authenticator->Login(switchAuth, attachIdentity);
}

Promise<> AuthenticatedCloudController::EnsureLogin() {
    const bool isAuthenticated = BrainCloudWrapperHolder::Instance().IsAuthenticated();
    BaseAuthenticator* present = GetLoggedInAuthenticator();
    if (isAuthenticated && present) {
        _isLoginInProgress = false;
        return Promise<>::Resolved();
    }
    if (_anyLoginPromise && _anyLoginPromise->IsPending()) return *_anyLoginPromise;
    _isLoginInProgress = true;
    if (!isAuthenticated && _hasLogin && !_usedAuthType.empty()) {
        if (!present && !IsAnyLoginWayReady())
            return Refuse("Braincloud is not connected and no authenticator can be used");
        present = GetAuthenticatorByName(_usedAuthType);
        if (!present) return Refuse("PerformLogin: cannot find authenticator with name " + _usedAuthType);
    }
    if (!present && !IsAnyLoginWayReady()) return Refuse("Is not ready to login into cloud");
    const Promise<> login;
    _anyLoginPromise = login;
    if (present) present->Reconnect().PassTo(login);
    return login;
}

Promise<> AuthenticatedCloudController::Refuse(const std::string& why) {
    _isLoginInProgress = false;
    return Promise<>::Rejected(InvalidOperationException(why));
}

void AuthenticatedCloudController::Logout(bool resetStoredId) {
    _isLoginInProgress = false;
    for (const auto& authenticator : _authenticators)
        if (authenticator->IsLoggedIn()) authenticator->Logout(resetStoredId);
    EndWaiting("User has logged out");
}

void AuthenticatedCloudController::Reset() {
    _isLoginInProgress = false;
    for (const auto& authenticator : _authenticators) {
        authenticator->Connector().OnLogin.Unsubscribe(this, &AuthenticatedCloudController::OnConnectorLogin);
        authenticator->Reset();
    }
    EndWaiting("Authenticator has been reset");
    _usedAuthType.clear();
}

void AuthenticatedCloudController::EndWaiting(const char* why) {
    _hasLogin = false;
    const auto waiting = std::exchange(_anyLoginPromise, {});
    if (waiting) waiting->Reject(OperationCancelledException(why));
}

void AuthenticatedCloudController::OnLogin(const std::string& authType, LoginResultState result) {
    if (result != LoginResultState::Success) {
        _isLoginInProgress = false;
        return _onLogin(result, authType);
    }
    _hasLogin = true;
    _usedAuthType = authType;
    if (GetAuthenticatorByName(authType)->Connector().IsConnected()) _isLoginInProgress = false;
    const Ref<AuthenticatedCloudController> self = this;
    if (const auto waiting = _anyLoginPromise) waiting->Resolve();
    if (self) _onLogin(result, authType);
}

void AuthenticatedCloudController::OnLogout(const std::string& authType) {
    _hasLogin = IsLoggedIn();
    _onLogout(authType);
}

// ---- Without a cloud ---------------------------------------------------------------------------------

Promise<> DisabledCloudController::EnsureLogin() {
    return Promise<>::Rejected(InvalidOperationException("There is no cloud"));
}

}  // namespace Zadodir
