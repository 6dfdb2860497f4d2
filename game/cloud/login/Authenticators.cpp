/*
 * Joins a service's adapter and a cloud connector into one login. `Login` has the adapter sign the
 * player in, `OnAdapterLogin` hands the resulting credentials to the connector, and
 * `OnConnectorLogin` reports the cloud's answer through `OnLogin`. Before that, the adapter must
 * have reported that it is ready, which `Init` sets off. Answers can arrive after the object is
 * gone, so handlers of promises hold a `Ref` and check it. `CreateAuthenticators` pairs adapters
 * and connectors for the services that the config offers and the device supports.
 */
#include "game/cloud/login/Authenticators.h"

#include "framework/app/DeviceTools.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Engine::MakeOwned;
using Engine::Owned;
using Engine::Promise;
using Engine::Ref;
using Tarvik::Log;

BaseAuthenticator::BaseAuthenticator(std::string name, Owned<BrainCloudConnectorWithCredentials> connector,
                                     Owned<BaseAdapter> adapter)
    : _name(std::move(name)), _connector(std::move(connector)), _adapter(std::move(adapter)) {
    // Connected here, before `Init`, so that an adapter that reports at once during its `Init` is
    // heard.
    _adapter->OnInit = {this, &BaseAuthenticator::OnAdapterInit};
    _adapter->OnLogin = {this, &BaseAuthenticator::OnAdapterLogin};
    _adapter->OnLogout = {this, &BaseAuthenticator::OnAdapterLogout};
    _connector->OnLogin.Subscribe(this, &BaseAuthenticator::OnConnectorLogin);
}

void BaseAuthenticator::Init(const ConnectorSettings& settings) {
    // The connector comes first: the adapter may become ready at once, and a listener of
    // `OnReadyToLogin` may then log in, which needs the connector's settings.
    _connector->Init(settings);
    _adapter->Init();
}

void BaseAuthenticator::OnAdapterInit(bool isDone) {
    // After a failed start `CanLogin` stays false and nobody is notified, so each `Login` ends
    // with an error.
    _isReadyToLogin = isDone;
    if (isDone) OnReadyToLogin(_name);
}

// ---- Logging in --------------------------------------------------------------------------------------

void BaseAuthenticator::Login(bool switchAuth, bool attachIdentity) {
    // Kept in a field because the connector's login begins later, and because `Reconnect` uses the
    // value again.
    _switchAuth = switchAuth;
    // Also the answer to a second call while the player is still signing in; the first sign-in
    // goes on undisturbed.
    if (!CanLogin()) return OnLogin(_name, LoginResultState::Error);
    _tryAttachAuth = attachIdentity;
    _isLoginInProgress = true;
    // After a refusal the adapter must drop its sign-in, or the next line would send the refused
    // credentials again. `exchange` clears the flag, so this happens once for each refusal.
    if (std::exchange(_isRefused, false)) _adapter->Forget();
    if (_adapter->IsLoggedIn()) return OnAdapterLogin(LoginResultState::Success);
    const auto giveUp = [this] { OnAdapterLogin(LoginResultState::Error); };
    // Set before the adapter's login, because the adapter may answer at once and `OnAdapterLogin`
    // must find the limit to stop it.
    _limit = Engine::Tasks::Current().CallAfter(this, LongestSignIn, {this, giveUp}, Engine::TimeKind::Real);
    _adapter->Login();
}

static void TraceFailure(const std::exception& failure) {
    Log::TraceException(failure, true);
}

void BaseAuthenticator::OnAdapterLogin(LoginResultState state) {
    _limit.Stop();
    _isLoginInProgress = false;
    if (state != LoginResultState::Success) return OnLogin(_name, state);
    InitCredentials();
    const bool isOpen = BrainCloudWrapperHolder::Instance().IsAuthenticated();
    // An account can be attached only to an open session. Without one, or if attaching wasn't
    // asked for, the connector logs in directly.
    if (!_tryAttachAuth || !isOpen) return void(LogInConnector());
    const Ref<BaseAuthenticator> self = this;
    const Promise<> attached = _connector->TryAttachIdentity();
    attached.Then([self] {
        if (self) self->LogInConnector();
    });
    // If attaching fails, the connector doesn't log in at all, and the listeners get an error as
    // they would for a failed login.
    attached.Catch([self](const std::exception& failure) {
        TraceFailure(failure);
        if (self) self->OnConnectorLogin(false);
    });
}

// The result reaches the listeners through the connector's `OnLogin`, not through this promise.
// The handler here just logs the failure and notes whether the service's credentials were refused,
// so that the next `Login` asks the player to sign in anew.
Promise<> BaseAuthenticator::LogInConnector() {
    const Ref<BaseAuthenticator> self = this;
    return _connector->Login(_switchAuth).Catch([self](const std::exception& failure) {
        TraceFailure(failure);
        const auto* refusal = dynamic_cast<const BrainCloudException*>(&failure);
        if (self && refusal) self->_isRefused = refusal->Code == Services::CloudReason::FacebookError;
    });
}

void BaseAuthenticator::OnConnectorLogin(bool success) {
    _isLoginInProgress = false;
    OnLogin(_name, success ? LoginResultState::Success : LoginResultState::Error);
}

void BaseAuthenticator::InitCredentials() {
    const Ref<BaseAuthenticator> self = this;
    // The connector gets the present credentials and a way to ask for new ones. If this object is
    // gone by then, it gets a promise that stays pending.
    _connector->InitCredentials({_adapter->AuthUserId(), _adapter->AuthToken()}, [self] {
        return self ? self->TryRefreshCredentials() : Promise<Credentials>();
    });
}

Promise<BaseAuthenticator::Credentials> BaseAuthenticator::TryRefreshCredentials() {
    // The callback keeps its own copy of the promise, so it settles the refresh it belongs to even
    // if `_refresh` has been replaced meanwhile.
    const Promise<Credentials> refresh = _refresh = {};
    _adapter->TryRefreshCredentials({this, [this, refresh] {
                                         refresh.Resolve({_adapter->AuthUserId(), _adapter->AuthToken()});
                                     }});
    return refresh;
}

Promise<> BaseAuthenticator::Reconnect() {
    if (!IsLoggedIn())
        return Promise<>::Rejected(
            InvalidOperationException("OnLogin: Cannot reconnect, authenticator is not logged in"));
    // With an open session the connector's `Login` can return its finished promise without firing
    // `OnLogin`. Nothing would then clear the flag, and `CanLogin` would stay false.
    if (!BrainCloudWrapperHolder::Instance().IsAuthenticated()) _isLoginInProgress = true;
    InitCredentials();
    return LogInConnector();
}

// ---- Logging out -------------------------------------------------------------------------------------

void BaseAuthenticator::Logout(bool resetStoredId) {
    _isLoginInProgress = false;
    // Otherwise the limit could later report an error for a sign-in that the logout has already
    // ended.
    _limit.Stop();
    _refresh.Reject(OperationCancelledException("User has logged out"));
    _connector->Logout(resetStoredId);
    _connector->Reset();
    _adapter->Logout();
}

void BaseAuthenticator::Reset() {
    _isLoginInProgress = false;
    _limit.Stop();
    _switchAuth = true;
    _tryAttachAuth = false;
    // Unlike `Logout`, this cuts the link to the connector, so its later logins are no longer
    // reported. The adapter isn't logged out.
    _connector->OnLogin.Unsubscribe(this, &BaseAuthenticator::OnConnectorLogin);
    _refresh.Reject(OperationCancelledException("Authenticator has been reset"));
    _connector->Reset();
}

// ---- CreateAuthenticators ----------------------------------------------------------------------------

bool GoogleAuthenticator::IsCurrentPlatformSupported() {
    return Configs::IsAndroid() && Configs::IsGoogle();
}
// Asks the device's sign-in services instead of comparing platforms.
bool AppleAuthenticator::IsCurrentPlatformSupported() {
    return SignInServices().IsSupported(Services::SignInKind::Apple);
}

// The list is in the order of the checks below and is empty if nothing is both offered and
// supported.
Authenticators CreateAuthenticators(const Tarvik::IJsonSerializer& serializer) {
    const FeaturesInfo& offered = GameState::Instance().Get<DefsController>().FeaturesInfo();
    const bool isDesktop = Tarvik::PlatformDetector::IsDesktopRuntimePlatform();
    Authenticators created;
    const auto add = [&](const char* name, Owned<BrainCloudConnectorWithCredentials> connector,
                         Owned<BaseAdapter> adapter) {
        created.push_back(MakeOwned<BaseAuthenticator>(name, std::move(connector), std::move(adapter)));
    };
    if (offered.FacebookLogin && (isDesktop || Tarvik::PlatformDetector::IsMobileRuntimePlatform())) {
        Owned<BaseAdapter> adapter = MakeOwned<FacebookAdapter>();
        // Desktops replace just the adapter; the connector to the cloud is the same as on mobile
        // devices.
        if (isDesktop) adapter = MakeOwned<WindowsFacebookAdapter>();
        add("facebook", MakeOwned<BrainCloudFacebookConnector>(serializer), std::move(adapter));
    }
    if (offered.AppleLogin && AppleAuthenticator::IsCurrentPlatformSupported())
        add("apple", MakeOwned<BrainCloudAppleConnector>(serializer), MakeOwned<AppleAdapter>());
    if (offered.GoogleLogin && GoogleAuthenticator::IsCurrentPlatformSupported())
        add("google", MakeOwned<BrainCloudGoogleConnector>(serializer), MakeOwned<GoogleAdapter>());
    return created;
}

}  // namespace Zadodir
