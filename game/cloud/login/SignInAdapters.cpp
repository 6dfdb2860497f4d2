/*
 * Turns the answers of the sign-in service into a user id, a token and a login state for the rest
 * of the game. The Facebook adapter starts the service, signs the last user in again and keeps the
 * id and token in memory. The Apple adapter writes them to storage first and then asks the service
 * for the state of that id, which decides whether the player counts as logged in. Nearly all
 * results arrive through callbacks, so fields must be updated before a handler is called that may
 * read them.
 */
#include "game/cloud/login/SignInAdapters.h"

#include "framework/app/ProjectContext.h"
#include "framework/logger/Log.h"
#include "framework/storage/CredentialStorage.h"
#include "framework/utils/Once.h"
#include "framework/utils/WrapperException.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/core/configs/Configs.h"
#include "services/signin/LocalSignIn.h"

namespace Zadodir {

using Engine::Callback;
using Services::CloudReason;
using Services::SignIn;
using Services::SignInAnswer;
using Services::SignInKind;
using Services::SignInState;
using Tarvik::CredentialStorage;
using Tarvik::Log;
using Tarvik::LogTag;

SignIn& SignInServices() {
    return Services::Provided<SignIn, Services::LocalSignIn>();
}

// ---- Facebook on the desktop -------------------------------------------------------------------------

bool WindowsFacebookAdapter::IsLoggedIn() const {
    return SignInServices().IsSignedIn(SignInKind::Facebook);
}

void WindowsFacebookAdapter::Init() {
    // After a successful start, another call only repeats the report to `OnInit` and the renewed
    // sign-in. After a failed one, it starts the service again.
    if (_isInitialise) return OnInitComplete();
    const ConfigSettings& build = Configs::Current();
    const auto onStart = Tarvik::Once([this](bool isDone) {
        _isInitialise = isDone;
        OnInitComplete();
    });
    SignInServices().Start(SignInKind::Facebook,
                           {build.FacebookAppId, build.FacebookRedirectAddress, {"public_profile", "email"}},
                           {this, onStart});
}

void WindowsFacebookAdapter::OnInitComplete() {
    if (!_isInitialise)
        Log::TraceErrorFormat(LogTag::BrainCloud, "{0}: failed to Initialize Facebook SDK", "OnInitComplete");
    // A handler of `OnInit` may destroy this adapter. `self` is then null and has to be tested
    // first, because the rest of the condition reads members.
    const Engine::Ref<WindowsFacebookAdapter> self = this;
    OnInit(_isInitialise);
    if (!self || !_isInitialise || !IsLoggedIn()) return;
    const auto onAnswer = Tarvik::Once([this](const SignInAnswer& answer) {
        Keep(answer);
        OnLogin(LoginResultState::Success);
    });
    SignInServices().LogInAgain(SignInKind::Facebook, {this, onAnswer});
}

void WindowsFacebookAdapter::Login() {
    if (IsLoggedIn())
        return Log::TraceErrorFormat(LogTag::BrainCloud, "{0}: can't log in – already logged in", "Login");
    const auto onLogin = Tarvik::Once([this](const SignInAnswer& answer) { OnLoginComplete(answer); });
    SignInServices().LogIn(SignInKind::Facebook, {this, onLogin});
}

void WindowsFacebookAdapter::OnLoginComplete(const SignInAnswer& answer) {
    // Comes before `OnLogin`, so that its handlers already find the new id and token.
    Keep(answer);
    if (answer.Error)
        Log::TraceErrorFormat(LogTag::BrainCloud, "{0}: login failed: {1}", "OnLoginComplete",
                              answer.Message);
    else
        SignInServices().LogInAgain(SignInKind::Facebook, {this, &WindowsFacebookAdapter::Keep});
    // The result follows what the service says about the user now, not `answer.Error`. It also
    // doesn't wait for the second sign-in requested above.
    OnLogin(IsLoggedIn() ? LoginResultState::Success : LoginResultState::Error);
}

// After a start of the game, the user id is unknown until the service has signed the last user in again.
void WindowsFacebookAdapter::TryRefreshCredentials(const Callback<>& callback) {
    // Here the callback runs before this method returns, so callers must have finished their own
    // preparations by then.
    if (!_facebookUserId.empty() || !IsLoggedIn()) return callback();
    // The callback runs after a failed answer too, and the user id may then still be empty.
    const auto onAnswer = Tarvik::Once([this, callback](const SignInAnswer& answer) {
        Keep(answer);
        callback();
    });
    SignInServices().LogInAgain(SignInKind::Facebook, {this, onAnswer});
}

void WindowsFacebookAdapter::Keep(const SignInAnswer& answer) {
    // A failed answer leaves the last good id and token in place.
    if (answer.Error) return;
    _facebookUserId = answer.UserId;
    _facebookAuthToken = answer.Token;
}

void WindowsFacebookAdapter::Logout() {
    if (!IsLoggedIn())
        return Log::TraceErrorFormat(LogTag::BrainCloud, "{0} can't log out – not logged in", "Logout");
    Forget();
    OnLogout();
}

// ---- Apple -------------------------------------------------------------------------------------------

static Tarvik::IDeviceStorage& Storage() {
    return Tarvik::ProjectContextResolver::DeviceStorage();
}

std::string AppleAdapter::AuthUserId() const {
    return Storage().GetString(UserIdKey);
}
std::string AppleAdapter::AuthToken() const {
    return CredentialStorage::GetString(IdentityTokenIdKey);
}

// Never asks the Apple service: it either logs that the player is logged in already or reports an
// error at once. The sign-in itself starts in `TryLoginWithAppleId` or `TryQuickLogin`.
void AppleAdapter::Login() {
    if (IsLoggedIn())
        Log::TraceError(LogTag::BrainCloud, "AppleAdapter.Login: can't log in – already logged in");
    else
        OnLogin(LoginResultState::Error);
}

void AppleAdapter::Logout() {
    // Comes first, so that handlers of `OnLogout` already see `IsLoggedIn` return false.
    ClearCredentials();
    OnLogout();
}

void AppleAdapter::UpdateCredentials(const SignInAnswer& credential) {
    // Both values are checked before either is written, so an incomplete answer can't put a new id
    // beside an old token. With the id "a1" and no token, it logs that identityToken is empty and
    // stores nothing.
    for (const auto& [value, name] :
         {std::pair(&credential.UserId, "userId"), std::pair(&credential.Token, "identityToken")})
        if (value->empty())
            return Log::TraceErrorFormat(LogTag::BrainCloud, "AppleAdapter.UpdateCredentials: {0} is empty",
                                         name);
    Storage().SetString(UserIdKey, credential.UserId);
    CredentialStorage::SetString(IdentityTokenIdKey, credential.Token);
}

void AppleAdapter::ClearCredentials() {
    // Without this reset, an earlier `Authorized` would apply to the next credentials as soon as
    // they are stored, before the service has been asked about them.
    _lastCredentialState = SignInState::NotFound;
    Storage().DeleteKey(UserIdKey);
    CredentialStorage::DeleteKey(IdentityTokenIdKey);
}

// Answers through one of two callbacks: `error` gets a nonzero code of the service, and `complete`
// gets the state. A missing user id is no error but the state `NotFound`, reported at once.
void AppleAdapter::GetCredentialState(const Callback<SignInState>& complete, const Callback<int32_t>& error) {
    if (AuthUserId().empty()) {
        Log::TraceError(LogTag::BrainCloud, "AppleAdapter.GetCredentialState: userId is empty");
        return complete(SignInState::NotFound);
    }
    const auto onState = Tarvik::Once([complete, error](SignInState state, int32_t code) {
        if (code)
            error(code);
        else
            complete(state);
    });
    SignInServices().GetState(SignInKind::Apple, AuthUserId(), {this, onState});
}

static void TraceFailure(const std::string& text) {
    Log::TraceException(Tarvik::WrapperException(text), true);
}

// The caller isn't told when this ends, because `OnCredential` gets an empty callback. The outcome
// shows only in `IsLoggedIn`.
void AppleAdapter::TryLoginWithAppleId() {
    const auto onAnswer = Tarvik::Once([this](const SignInAnswer& answer) {
        if (answer.Error) {
            TraceFailure(Engine::Format("AppleAdapter.Login error: {0}", answer.Error));
            return ClearCredentials();
        }
        OnCredential(answer, "AppleAdapter.Login", "LoginWithAppleId", {});
    });
    SignInServices().LogIn(SignInKind::Apple, {this, onAnswer});
}

void AppleAdapter::TryQuickLogin(const QuickLoginCallback& callback) {
    const auto onAnswer = Tarvik::Once([this, callback](const SignInAnswer& answer) {
        if (!answer.Error) return OnCredential(answer, "AppleAdapter.TryQuickLogin", "QuickLogin", callback);
        const std::string text =
            Engine::Format("AppleAdapter.TryQuickLogin error: QuickLogin: {0}", answer.Error);
        // A cancelled sign-in is logged as a plain error and other failures as exceptions, but
        // both clear the stored credentials.
        if (answer.Error == SignInAnswer::Cancelled)
            Log::TraceError(LogTag::BrainCloud, text);
        else
            TraceFailure(text);
        ClearCredentials();
        callback(answer.Error);
    });
    SignInServices().LogInAgain(SignInKind::Apple, {this, onAnswer});
}

// The second half of both Apple sign-ins: stores the credentials and then asks for their state.
// `operation` and `request` serve only the log. The callback gets 0 for missing credentials and
// for a state other than `Authorized` as well, so 0 alone doesn't mean that the player is logged
// in.
void AppleAdapter::OnCredential(const SignInAnswer& answer, const std::string& operation, const char* request,
                                const QuickLoginCallback& callback) {
    if (answer.UserId.empty() && answer.Token.empty()) {
        TraceFailure(Engine::Format("{0}.{1}: AppleIDCredential is not found", operation, request));
        ClearCredentials();
        return callback(0);
    }
    // Has to run before `GetCredentialState`, which reads the user id back from the storage.
    UpdateCredentials(answer);
    const auto complete = [this, operation, callback](SignInState state) {
        // Set before the callback runs, because `IsLoggedIn` depends on it. Other states than
        // `Authorized` are logged but keep the credentials; a failed query clears them.
        _lastCredentialState = state;
        if (state != SignInState::Authorized)
            TraceFailure(Engine::Format("{0}: GetCredentialState: {1}", operation, Engine::EnumName(state)));
        callback(0);
    };
    const auto fail = [this, operation, callback](int32_t error) {
        TraceFailure(Engine::Format("{0}: GetCredentialState error: {1}", operation, error));
        ClearCredentials();
        callback(error);
    };
    GetCredentialState({this, complete}, {this, fail});
}

// This is more than a query: if the cloud accepts the request, the Apple account stays attached to
// the current profile.
void AppleAdapter::VerifyCredentialsUsingBrainCloud(const Callback<bool>& callback) {
    if (!WasLogin()) return callback(false);
    // Two refusals still count as a yes: `DuplicateIdentityType` and `MergeProfiles` concern the
    // attachment and not the credentials. Another code is logged and gives false.
    const auto fail = [callback](int32_t, int32_t code, const std::string&) {
        const bool isAttached =
            code == CloudReason::DuplicateIdentityType || code == CloudReason::MergeProfiles;
        if (!isAttached)
            Log::TraceErrorFormat(LogTag::BrainCloud,
                                  "AppleAdapter.VerifyCredentialsUsingBrainCloud error: [Code: {0}]", code);
        callback(isAttached);
    };
    BrainCloudWrapperHolder::Instance().Call(
        "BrainCloudIdentity", "AttachAppleIdentity", {{"userId", AuthUserId()}, {"token", AuthToken()}},
        [callback](const std::string&) { callback(true); }, fail);
}

}  // namespace Zadodir
