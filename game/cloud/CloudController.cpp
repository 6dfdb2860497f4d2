#include "game/cloud/CloudController.h"

#include "engine/platform/Console.h"
#include "framework/app/ProjectContext.h"
#include "framework/app/VersionInfo.h"
#include "game/analytics/CustomCrashlyticsLogger.h"
#include "game/cloud/PlayerStateController.h"
#include "game/cloud/login/CloudControllers.h"
#include "game/cloud/login/PlayerInfoService.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/AppEvents.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;
using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::LogTag;
using Tarvik::LogType;

static const Tarvik::LibraryJsonSerializer Serializer;

static Tarvik::IDeviceStorage& Storage() {
    return Tarvik::ProjectContextResolver::DeviceStorage();
}

CloudController::CloudController(GameState& owner) : StateControllerOf(owner) {}
CloudController::~CloudController() = default;

// ---- Called by GameState -----------------------------------------------------------------------------

void CloudController::Init() {
    StateControllerOf::Init();
    _playerInfoService = std::make_unique<PlayerInfoService>(Serializer);
    _subscriptions.When<NetworkReachabilityChanged>(this, &CloudController::OnInternetAvailableChanged);
    _subscriptions.When<BrainCloudLoginSuccess>(this, &CloudController::OnLoginSuccess);
    _subscriptions.When<BrainCloudRequestError>(this, &CloudController::OnRequestError);
    _subscriptions.When<State_UploadResult>(this, &CloudController::OnUploaded);
}

void CloudController::PostLoad() {
    StateControllerOf::PostLoad();
    CreateImplementations();
    _subscriptions.When(Owner().Get<PlayerInfoController>().OnPlayerNameChanged, this,
                        &CloudController::UpdatePlayerName);
    _subscriptions.When(Owner().Get<VanityItemsController>().OnPlayerAppearanceChanged, this,
                        &CloudController::UpdatePlayerAppearance);
    // For a player with an account, no login is needed here: the first call of `EnsureLogin` opens the
    // session.
    if (!IsAuthorizedLoggedIn() && !IsAnonymousLoggedIn() && Owner().Get<NetworkController>().IsAvailable())
        PerformAnonymousLogin();
    OnPlayerIdChanged();
}

void CloudController::CreateImplementations() {
    if (_anonymous) return;
    if (Configs::Current().EnableCloud) {
        _anonymous = Engine::MakeOwned<AnonymousCloudController>();
        _authorized = Engine::MakeOwned<AuthenticatedCloudController>();
    } else {
        _anonymous = Engine::MakeOwned<DisabledCloudController>();
        _authorized = Engine::MakeOwned<DisabledCloudController>();
    }
    const ConfigSettings& build = Configs::Current();
    const ConnectorSettings settings{build.BrainCloudAddress, build.BrainCloudSecretKey,
                                     build.BrainCloudAppId, Tarvik::VersionInfo::ClientVerString()};
    _anonymous->Init({this, &CloudController::HandleAnonymousLogin},
                     {this, &CloudController::HandleAnonymousLogout}, Serializer, settings);
    _authorized->Init({this, &CloudController::HandleAuthorizedLogin},
                      {this, &CloudController::HandleAuthorizedLogout}, Serializer, settings);
}

void CloudController::Reset() {
    StateControllerOf::Reset();
    _subscriptions.End();
    for (Engine::Owned<ICloudController>* each : {&_anonymous, &_authorized})
        if (const Engine::Owned<ICloudController> old = std::move(*each)) old->Reset();
    BrainCloudWrapperHolder::DestroyInstance();
}

// ---- The player --------------------------------------------------------------------------------------

std::string CloudController::UserId() const {
    const auto& present = IsAuthorizedLoggedIn() ? _authorized : _anonymous;
    return present ? present->UserId() : "";
}
std::string CloudController::AnonymousId() const {
    return BrainCloudWrapperHolder::Instance().Identity().AnonymousId;
}
Ref<ICloudConnector> CloudController::AnonymousConnector() const {
    return _anonymous ? _anonymous->Connector() : nullptr;
}
Ref<ICloudConnector> CloudController::AuthorizedConnector() const {
    return _authorized ? _authorized->Connector() : nullptr;
}
bool CloudController::IsFacebookLoggedIn() const {
    return IsAuthorizedLoggedIn() && AuthorizedConnector()->ConnectorType() == ConnectorType::Facebook;
}
bool CloudController::IsLoginInProgress() const {
    return _isPlayerRequestedLogin || (_authorized && _authorized->IsLoginInProgress());
}

// ---- Logging in --------------------------------------------------------------------------------------

void CloudController::PerformAnonymousLogin() {
    if (_anonymous) _anonymous->PerformLogin("", true, false);
}

Promise<> CloudController::EnsureLogin() {
    const auto& present = IsAuthorizedLoggedIn() ? _authorized : _anonymous;
    return present ? present->EnsureLogin()
                   : Promise<>::Rejected(InvalidOperationException("The player's state isn't loaded yet"));
}

bool CloudController::CanLogIn(const std::string& authType) const {
    return Owner().Get<NetworkController>().IsAvailable() && !IsAuthorizedLoggedIn() && _authorized &&
           _authorized->IsReadyToLogin(authType);
}

void CloudController::PerformAuthorizedLogin(const std::string& authType) {
    if (IsAuthorizedLoggedIn()) return;
    _isPlayerRequestedLogin = true;
    const bool attach = Owner().Get<DefsController>().FeaturesInfo().BraincloudNoSwitchAuth;
    const Ref<CloudController> self = this;
    const Promise<> ready = EnsureLogin();
    ready.Then([self, authType, attach] {
        if (self && self->_authorized)
            self->_authorized->PerformLogin(authType, self->IsAnonymousLoggedIn(), attach);
    });
    ready.Catch([self, authType](const std::exception&) {
        if (self) self->HandleAuthorizedLogin(LoginResultState::Error, authType);
    });
}

void CloudController::Debug_PerformLogin(const std::string& authType) {
    const bool attach = Owner().Get<DefsController>().FeaturesInfo().BraincloudNoSwitchAuth;
    if (_authorized) _authorized->PerformLogin(authType, IsAnonymousLoggedIn(), attach);
}

Promise<> CloudController::PerformAuthorizedLogout() {
    if (!IsAuthorizedLoggedIn()) return Promise<>::Resolved();
    const Ref<CloudController> self = this;
    return Owner().Get<PlayerStateController>().UploadBeforeLogout().Then([self] {
        if (self && self->IsAuthorizedLoggedIn()) self->LogOutAuthorized();
    });
}

void CloudController::LogOutAuthorized() {
    Owner().Get<PlayerStateController>().PrepareReset();
    _authorized->Logout(true);
    Storage().DeleteKey(LastAuthTypeNameKey);
    PerformAnonymousLogin();
}

// ---- Results -----------------------------------------------------------------------------------------

void CloudController::HandleAnonymousLogin(LoginResultState result, const std::string& authType) {
    _nextLogin.Stop();
    if (result != LoginResultState::Success) LogInLater();
    EventManager::Fire(Login_LoggedIn{result, false, false, authType});
    OnPlayerIdChanged();
}
void CloudController::HandleAnonymousLogout(const std::string& authType) {
    EventManager::Fire(Login_LoggedOut{false, authType});
    OnPlayerIdChanged();
}
void CloudController::HandleAuthorizedLogout(const std::string& authType) {
    EventManager::Fire(Login_LoggedOut{true, authType});
    OnPlayerIdChanged();
}

void CloudController::HandleAuthorizedLogin(LoginResultState result, const std::string& authType) {
    EventManager::Fire(Login_LoggedIn{result, true, std::exchange(_isPlayerRequestedLogin, false), authType});
    if (result == LoginResultState::Success) {
        if (!authType.empty()) Storage().SetString(LastAuthTypeNameKey, authType);
        if (IsAnonymousLoggedIn()) _anonymous->Logout(false);
    } else {
        LogInIfNobodyIs();
    }
    OnPlayerIdChanged();
}

void CloudController::OnPlayerIdChanged() const {
    CustomCrashlyticsLogger::Tell(&CustomCrashlyticsLogger::SetBrainCloudId, UserId());
    EventManager::Fire(AnalyticsUserProperty{"braincloud_id", UserId()});
}

void CloudController::OnInternetAvailableChanged(const NetworkReachabilityChanged& e) {
    if (e.IsAvailable()) LogInIfNobodyIs();
}

void CloudController::LogInLater() {
    _nextLogin = Engine::Tasks::Current().CallAfter(
        this, NextLoginInterval, {this, &CloudController::LogInIfNobodyIs}, Engine::TimeKind::Real);
}

void CloudController::LogInIfNobodyIs() {
    if (IsAuthorizedLoggedIn() || IsLoginInProgress()) return;
    if (_anonymous && !_anonymous->IsLoggedIn() && !_anonymous->IsLoginInProgress()) PerformAnonymousLogin();
}

void CloudController::OnRequestError(const BrainCloudRequestError& e) {
    if (e.Code != Services::CloudReason::SessionExpired) return;
    const Ref<ICloudConnector> present =
        IsAuthorizedLoggedIn() ? AuthorizedConnector() : AnonymousConnector();
    if (present) present->RequestReconnect();
}

// ---- The publisher's accounts ------------------------------------------------------------------------

static bool IsBoundToWeChat() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    return publisher && publisher->IsBoundToWeChat();
}

bool CloudController::IsSignedIn() const {
    return IsAuthorizedLoggedIn() || IsBoundToWeChat();
}

// Whoever signs in to WeChat after another account goes on with WeChat's profile, as the player's phone does.
// Further progress that the account has comes to this device first.
void CloudController::OnUploaded(const State_UploadResult& e) {
    PlayerStateController& progress = Owner().Get<PlayerStateController>();
    const bool isSettled = StateUploadResult{e.UploadStatus}.CanUpdateLocalVersion();
    if (!isSettled || !IsAuthorizedLoggedIn() || !IsBoundToWeChat() || !progress.HasSeen(UserId())) return;
    const auto& kept = VelkManager::Instance()->BrainCloudData;
    if (kept.ProfileId.empty() || kept.AnonymousId.empty() || kept.ProfileId == UserId()) return;
    const bool isResultDue = progress.LoginStateChanged();
    _authorized->Logout(false);
    Storage().DeleteKey(LastAuthTypeNameKey);
    progress.SetLoginStateChanged(isResultDue);
    LogInLater();  // in case the cloud doesn't answer
    ReLogin(kept.ProfileId, kept.AnonymousId);
}

// Opens the profile whose ids the publisher keeps for the player.
void CloudController::ReLogin(const std::string& profileId, const std::string& anonymousId) {
    if (!Configs::Current().EnableCloud || profileId.empty() || anonymousId.empty()) return;
    if (IsAuthorizedLoggedIn()) {
        if (IsBoundToWeChat()) Owner().SaveAndUpload(true);  // `OnUploaded` then changes the profile
        return;
    }
    Services::Cloud& client = BrainCloudWrapperHolder::Instance();
    const Services::CloudIdentity before = client.Identity();
    const Services::CloudIdentity wanted{profileId, anonymousId, Services::CloudIdentity::Anonymous};
    client.SetIdentity(wanted);
    const Ref<CloudController> self = this;
    const auto onSuccess = [self](const std::string&) {
        Engine::Console::Log("ReLogin成功>>>");
        if (!self) return;
        if (self->IsAuthorizedLoggedIn() || self->IsAnonymousLoggedIn())
            self->Owner().SaveAndUpload(true);
        else
            self->PerformAnonymousLogin();  // the login uploads the progress, too
    };
    const auto onFailure = [before, wanted](int32_t, int32_t code, const std::string& error) {
        Engine::Console::Error("ReLogin失败>>>" + error);
        Services::Cloud& present = BrainCloudWrapperHolder::Instance();
        if (code == Services::CloudReason::IdentityRefused && present.Identity() == wanted)
            present.SetIdentity(before);
    };
    client.Call("BrainCloudWrapper", "AuthenticateAnonymous", {{"create", true}}, onSuccess, onFailure);
}

// ---- The player's public data ------------------------------------------------------------------------

void CloudController::OnLoginSuccess(const BrainCloudLoginSuccess& e) {
    _playerInfoService->UpdateUserInfo(e.UserInfo);
    UpdatePlayerInfo();
}

void CloudController::UpdatePlayerInfo() {
    if (!_playerInfoService || !_playerInfoService->IsReady()) return;
    UpdatePlayerName(Owner().Get<PlayerInfoController>().GetRawName());
    UpdatePlayerAppearance(Owner().Get<VanityItemsController>().PlayerAppearance());
    UpdatePlayerFriendData();
}

// Without a login or a connection, the failure is only a warning: the next login repeats the update.
static void TellFailure(const Promise<>& update, const char* operation) {
    update.Catch([operation](const std::exception& failure) {
        const bool isLater = dynamic_cast<const NotLoggedInException*>(&failure) ||
                             dynamic_cast<const NotConnectedException*>(&failure);
        Log::TraceFormat(LogTag::BrainCloud, isLater ? LogType::Warning : LogType::Error,
                         "CloudController.{0}: failed with exception: {1}", operation, failure.what());
    });
}

void CloudController::UpdatePlayerName(const std::string& name) {
    TellFailure(_playerInfoService->TryChangePlayerName(name), "UpdatePlayerName");
}

void CloudController::UpdatePlayerAppearance(const PlayerAppearanceInfo& appearance) {
    if (_playerInfoService->IsReady())
        TellFailure(_playerInfoService->TryChangeAvatar(appearance.ToString()), "UpdatePlayerAppearance");
}

void CloudController::UpdatePlayerFriendData() {
    Json summary;
    summary["level"] = Owner().Get<ProgressController>().FinishedLevelsCount();
    summary["daily_crown"] = Owner().Get<DailyRewardController>().CrownLevel();
    summary["tournament_last_rank"] = Owner().Get<TournamentsController>().VanityRank();
    summary["clan"] = "";
    TellFailure(_playerInfoService->TryUpdateSummaryFriendData(summary), "UpdatePlayerFriendData");
}

}  // namespace Zadodir
