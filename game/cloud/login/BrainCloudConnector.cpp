/*
 * Logs the player in to the cloud and keeps the session alive. `Login` lets a retry runner repeat
 * `Try`, whose answer ends in `OnLoginSuccess` or `OnLoginFailure`; these settle the login's
 * promise first and notify listeners after that. An update callback starts a login again when the
 * network returns and sends requested reconnects, judging by `_lastHaveConnectionTime` how long
 * the connection has been away. Promises are copied or swapped out before they are settled,
 * because their handlers may start another login or destroy the connector. `Init` must provide the
 * client's settings before a login.
 */
#include "game/cloud/login/BrainCloudConnector.h"

#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Services::CloudReason;
using Tarvik::EngineContext;
using Tarvik::Log;
using Tarvik::LogTag;

// The first is how long the connection must have been away before a reconnect is requested, the
// second the least time without it before the reconnect is sent.
static constexpr double IdleReconnectInterval = 600, RetryReconnectInterval = 15;  // in seconds
// Refusals that end a login at once, because another attempt would send the same credentials.
static constexpr int32_t StopLoginErrorCodes[] = {CloudReason::FacebookError};

static double Now() {
    return Engine::Clock::Current().RealTime();
}
static bool IsNetworkAvailable() {
    return Engine::Device::Current().IsOnline();
}

template <class E>
static bool Is(const std::exception& failure) {
    return dynamic_cast<const E*>(&failure);
}

static std::exception_ptr Cancelled(const char* why) {
    return std::make_exception_ptr(OperationCancelledException(why));
}

// Starting from the real state of the network keeps the first update from taking a network that
// was there all along for one that has returned.
BrainCloudConnector::BrainCloudConnector(const Tarvik::IJsonSerializer& serializer)
    : _retryRunner(EngineContext::Instance()),
      _previousNetworkAvailable(IsNetworkAvailable()),
      _api(serializer) {
    EngineContext::Instance().AddUpdateCallback({this, &BrainCloudConnector::RetryIfNetworkAvailable});
}

void BrainCloudConnector::Init(const ConnectorSettings& settings) {
    // Kept because `ForgetPlayer` has to initialize a new client with the same settings.
    _settings = settings;
    Client().Initialize(
        {settings.Url + "/dispatcherv2", settings.SecretKey, settings.AppId, settings.Version});
}

bool BrainCloudConnector::IsConnected() const {
    return IsLoggedIn() && _userInfo && Client().IsAuthenticated();
}

// ---- Logging in --------------------------------------------------------------------------------------

Promise<> BrainCloudConnector::Login(bool switchAuth) {
    // The session is open already. The finished promise is returned, and neither `OnLogin` nor the
    // login events fire again.
    if (_loginPromise.State() == Engine::PromiseState::Resolved && Client().IsAuthenticated())
        return _loginPromise;
    // A pending promise is kept, so earlier callers also learn how this login ends. A settled one
    // can't be used again and is replaced.
    if (!_loginPromise.IsPending()) ResetState(Cancelled("Another login begins"));
    // Must follow `ResetState`, which clears the flag. Without the flag, updates wouldn't retry
    // the login.
    _isLoginRequested = true;
    // A copy, because `_loginPromise` is replaced if the login fails at once.
    const Promise<> login = _loginPromise;
    // The runner calls `Try` for each attempt, takes one without a `Failure` as the end, and
    // passes the last attempt to the third function.
    _retryRunner.Handle([this, switchAuth](const Runner& runner) { Try(switchAuth, runner); },
                        [](const Attempt& attempt) { return !attempt.Failure; },
                        [this](const Attempt& attempt) {
                            if (attempt.Failure)
                                OnLoginFailure(attempt);
                            else
                                OnLoginSuccess(attempt.User);
                        });
    return login;
}

void BrainCloudConnector::Try(bool switchAuth, const Runner& runner) {
    const LoginAnswer answer;
    const Ref<BrainCloudConnector> self = this;
    // Remembered so that a late refusal can be told from one that concerns the client's present
    // identity.
    const Services::CloudIdentity identity = Client().Identity();
    // The handlers are attached before anything can settle the answer, so being offline below is
    // handled like any other failed attempt.
    answer
        .Then([runner](const DataResponse<Zadodir::UserInfo>& reply) {
            Attempt attempt{.User = reply.data};
            // The client may have changed its profile while the request was under way. If the
            // answer is for "p1" but the client now holds "p2", the attempt counts as failed.
            if (reply.data.profileId != Client().Identity().ProfileId)
                attempt.Failure = Cancelled("Somebody else has logged in meanwhile");
            runner->OnIterationFinished(attempt);
        })
        .Catch([self, runner, identity](const std::exception& failure) {
            if (self) self->OnAttemptFailed(failure, identity, runner);
        });
    if (!IsNetworkAvailable()) return answer.Reject(NetworkNotAvailableException());
    _lastHaveConnectionTime = Now();
    Authenticate(answer, switchAuth);
    // `EndInTime` must come after the request. When the game goes on after a pause, an answer that has
    // arrived is then handled before the time limit.
    EndInTime(answer, "Authenticate");
}

void BrainCloudConnector::OnAttemptFailed(const std::exception& failure,
                                          const Services::CloudIdentity& identity, const Runner& runner) {
    const bool isOffline = Is<NetworkNotAvailableException>(failure);
    const bool isTimeout = Is<NetworkErrorTimeoutException>(failure);
    Log::TraceException(failure, !isOffline && !isTimeout);
    // If the last attempt times out, an anonymous login begins again later, and a login with an account ends.
    const bool goesOn = isOffline || (isTimeout && ConnectorType() == ConnectorType::Anonymous);
    // `current_exception` works only while the failure is being handled, so this method must be
    // called straight from the `Catch` handler. Elsewhere it would give null, and the runner would
    // take the attempt for a success.
    const Attempt attempt{.Failure = std::current_exception(), .GoesOn = goesOn};
    const auto* refusal = dynamic_cast<const BrainCloudException*>(&failure);
    const int32_t code = refusal ? refusal->Code : -1;
    const bool isStopped = std::ranges::count(StopLoginErrorCodes, code) > 0;
    if (Client().Identity() == identity) {  // `Identity` hasn't changed since the attempt began
        if (code == CloudReason::IdentityRefused) OnStoredIdRefused();
        if (isStopped) OnAccountRefused();
    }
    // Repeating can't help without credentials or after such a refusal, so the runner is stopped.
    // After other failures it decides itself whether to go on.
    if (Is<NoCredentialsException>(failure) || isStopped)
        runner->ForceFinish(attempt);
    else
        runner->OnIterationFinished(attempt);
}

// A listener may destroy this object.
void BrainCloudConnector::OnLoginSuccess(const Zadodir::UserInfo& user) {
    const Ref<BrainCloudConnector> self = this;
    // Set before the promise is resolved, so that its handlers already find the player's data.
    _userInfo = user;
    _loginPromise.Resolve();
    if (self) OnLogin.Fire(true);
    if (self) Tarvik::EventManager::Fire(BrainCloudLoginSuccess{user, ConnectorType()});
}

void BrainCloudConnector::OnLoginFailure(const Attempt& attempt) {
    const Ref<BrainCloudConnector> self = this;
    // Here the login stays requested. Marking the network as absent makes the next update with a
    // network see it return, and as there is no `_userInfo`, that update calls `Login` again. In
    // the other case `ResetState` withdraws the request, and the updates leave the login alone.
    if (attempt.GoesOn) {
        _previousNetworkAvailable = false;
        _loginPromise.Reject(attempt.Failure);
    } else {
        ResetState(attempt.Failure);
    }
    if (self) OnLogin.Fire(false);
    if (self) Tarvik::EventManager::Fire(BrainCloudLoginFailure{self, attempt.Failure});
}

void BrainCloudConnector::ResetState(const std::exception_ptr& reason) {
    _isLoginRequested = false;
    _userInfo.reset();
    // Both fields get new promises before the old ones are rejected. A handler may start a new
    // login at once, and its promise must not be the one rejected here. The local copies also
    // survive if a handler destroys this object.
    const Promise<> login = std::exchange(_loginPromise, {});
    const Promise<> attach = std::exchange(_attachPromise, {});
    login.Reject(reason);
    attach.Reject(reason);
}

void BrainCloudConnector::Logout(bool resetStoredId) {
    // Stops the attempts first, so that none of them can finish the login after the logout.
    _retryRunner.Reset();
    if (resetStoredId) ForgetPlayer();
    ResetState(Cancelled("User has logged out"));
    OnLogout.Fire();
}

// Resets the client, too, because pending answers could restore the player's ids.
void BrainCloudConnector::ForgetPlayer() {
    Client().SetIdentity({});
    BrainCloudWrapperHolder::DestroyInstance();
    // The new client knows neither the address nor the keys until it is initialized.
    Init(_settings);
}

// Ends the updates as well, so nothing retries or reconnects afterwards. Unlike `Logout`, it
// doesn't fire `OnLogout` and keeps the player's ids.
void BrainCloudConnector::Reset() {
    _retryRunner.Reset();
    EngineContext::RemoveUpdateCallbackSafe({this, &BrainCloudConnector::RetryIfNetworkAvailable});
    ResetState(Cancelled("The connector has been reset"));
}

// ---- Keeping the session -----------------------------------------------------------------------------

void BrainCloudConnector::RetryIfNetworkAvailable() {
    // While the runner is still making attempts, a second login from here would interfere with it.
    if (!_isLoginRequested || !_retryRunner.IsFinished()) return;
    const bool isAvailable = IsNetworkAvailable();
    // True just in the update in which the network returns, so one return causes one login and not
    // one in each frame.
    const bool isBack = isAvailable && !_previousNetworkAvailable;
    _previousNetworkAvailable = isAvailable;
    // Without `_userInfo` no login has succeeded yet, so a full one is needed. Otherwise the
    // session may still be good, and a reconnect is requested only after a long absence.
    if (isBack && !_userInfo)
        Login(true);
    else if (isBack && IsReconnectPossiblyRequired())
        RequestReconnect();
    TryReconnect();
    // Must come last, because the checks above measure the time since the last known connection.
    // If the network returns after 700 seconds, 700 exceeds 600 and the reconnect is requested and
    // sent in this same update; with the time set earlier, the gap would be zero.
    if (isAvailable) _lastHaveConnectionTime = Now();
}

bool BrainCloudConnector::IsReconnectPossiblyRequired() const {
    return _lastHaveConnectionTime + IdleReconnectInterval < Now();
}

void BrainCloudConnector::TryReconnect() {
    if (_connectionStatus != ConnectionStatus::ReconnectRequest) return;
    if (_lastHaveConnectionTime + RetryReconnectInterval > Now() || !IsNetworkAvailable()) return;
    _lastHaveConnectionTime = Now();
    // Keeps later updates from sending a second call while this one is under way. Success leads to
    // `Stable`, and a failure or timeout requests the reconnect again.
    _connectionStatus = ConnectionStatus::ReconnectProcess;
    const Ref<BrainCloudConnector> self = this;
    const Promise<> answer = _api.Call("BrainCloudWrapper", "Reconnect");
    EndInTime(answer, "Reconnect");
    answer
        .Then([self] {
            if (self) self->_connectionStatus = ConnectionStatus::Stable;
        })
        .Catch([self](const std::exception&) {
            if (self) self->RequestReconnect();
        });
}

// Leaving the game stores the time, so the pause itself counts as absence: after 1200 seconds
// away, more than the 600 allowed, coming back requests a reconnect. An update sends it.
void BrainCloudConnector::OnAppFocus(bool inFocus) {
    if (inFocus && IsReconnectPossiblyRequired()) RequestReconnect();
    if (!inFocus && IsNetworkAvailable()) _lastHaveConnectionTime = Now();
}

// ---- The player --------------------------------------------------------------------------------------

Promise<> BrainCloudConnector::TryChangePlayerName(const std::string& localPlayerName) {
    // The two errors differ: here no login has succeeded, while below the player is known but the
    // session isn't open.
    if (!_userInfo) return Promise<>::Rejected(NotLoggedInException());
    if (!IsConnected()) return Promise<>::Rejected(NotConnectedException());
    if (_userInfo->playerName == localPlayerName) return Promise<>::Resolved();
    // Clearing it also lets a repeated call with the same name through the check above, so a
    // failed change can be tried again.
    _userInfo->playerName.clear();  // the request may fail, so the name is unknown until the next login
    return _api.Call("BrainCloudPlayerState", "UpdateName", {{"name", localPlayerName}});
}

Promise<> BrainCloudConnector::TryAttachIdentity() {
    if (_attachPromise.State() == Engine::PromiseState::Resolved) return _attachPromise;
    // A call still under way is given up, and whoever waits for it gets the cancellation.
    _attachPromise.Reject(OperationCancelledException("The identity is attached anew"));
    // The field must hold the new promise before `AttachIdentity` runs, because `OnAttachSuccess`
    // and `OnAttachFail` copy it from there.
    const Promise<> attach = _attachPromise = {};
    AttachIdentity();
    EndInTime(attach, "AttachIdentity");
    return attach;
}

Services::Cloud::Success BrainCloudConnector::OnAttachSuccess() const {
    // The copy binds the answer to its own attempt, so a late one can't settle the promise of a
    // newer attempt.
    return [attach = _attachPromise](const std::string&) { attach.Resolve(); };
}

Services::Cloud::Failure BrainCloudConnector::OnAttachFail() const {
    return [attach = _attachPromise](int32_t status, int32_t code, const std::string& error) {
        // The attempt has already timed out or been replaced, so its failure isn't logged either.
        if (!attach.IsPending()) return;
        // These two refusals count as success, so that the authenticator goes on to log in with
        // the account instead of reporting an error.
        if (code == CloudReason::DuplicateIdentityType || code == CloudReason::MergeProfiles)
            return attach.Resolve();
        Log::TraceErrorFormat(LogTag::BrainCloud,
                              "BrainCloudConnector.OnAttachFail: status: {0}, code: {1}, error: {2}", status,
                              code, error);
        attach.Reject(BrainCloudException("BrainCloudConnector", "OnAttachFail", status, code, error));
    };
}

// ---- Anonymous login ---------------------------------------------------------------------------------

void BrainCloudAnonymousConnector::Authenticate(const LoginAnswer& promise, bool /*switchAuth*/) {
    // The answer goes into the promise from `Try`, which handles it like that of any other
    // connector. `switchAuth` makes no difference here.
    Api().Call(promise, "BrainCloudWrapper", "AuthenticateAnonymous");
}

}  // namespace Zadodir
