#include "game/cloud/PlayerStateController.h"

#include <random>

#include "engine/platform/FileQueue.h"
#include "framework/app/ProjectContext.h"
#include "framework/app/VersionInfo.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/login/SignInAdapters.h"
#include "game/core/basics/LevelId.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/state/StateData.h"
#include "game/core/state/StateDataComparator.h"
#include "game/messages/AccountEvents.h"
#include "game/meta/shop/PaidGoods.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Engine::Task;
using Tarvik::EventManager;
using Tarvik::Log;

void PlayerStateControllerState::Describe(Engine::Fields<PlayerStateControllerState>& f) {
    f.Base<BaseState>();
    f.Value("LastUpdatedVersion", &PlayerStateControllerState::LastUpdatedVersion);
    f.Value("LastUpdatedProfile", &PlayerStateControllerState::LastUpdatedProfile);
    f.Value("Deeds", &PlayerStateControllerState::Deeds);
    f.Value("Chosen", &PlayerStateControllerState::Chosen);
    f.Value("Device", &PlayerStateControllerState::Device);
    f.Value("LoginRewardReceived", &PlayerStateControllerState::LoginRewardReceived);
    f.Value("LoginStateChanged", &PlayerStateControllerState::LoginStateChanged);
}

void PlayerStateControllerLocalState::Describe(Engine::Fields<PlayerStateControllerLocalState>& f) {
    f.Base<BaseState>();
    f.List("LoginPopupShownRestaurants", &PlayerStateControllerLocalState::LoginPopupShownRestaurants);
}

void PlayerStateController::Init() {
    StateControllerOf::Init();
    EventManager::Subscribe<Login_LoggedIn>(this, &PlayerStateController::HandleLogin);
    EventManager::Subscribe<Login_LoggedOut>(this, &PlayerStateController::HandleLogout);
}

void PlayerStateController::Reset() {
    StateControllerOf::Reset();
    DropUpload();
    EventManager::Unsubscribe<Login_LoggedIn>(this, &PlayerStateController::HandleLogin);
    EventManager::Unsubscribe<Login_LoggedOut>(this, &PlayerStateController::HandleLogout);
}

void PlayerStateController::Set(bool& flag, bool value) {
    if (std::exchange(flag, value) != value) Owner().Save(true);
}

// ---- The player --------------------------------------------------------------------------------------

void PlayerStateController::HandleLogin(const Login_LoggedIn& e) {
    if (!e.Success()) return;
    EnsureStateController();
    if (e.IsPlayerRequest) SetLoginStateChanged(true);
    Owner().SaveAndUpload(true);
}

void PlayerStateController::HandleLogout(const Login_LoggedOut& e) {
    if (e.Authorized) SetLoginStateChanged(true);
    Owner().SaveAndUpload(true);
}

// `ResetGame(true)` deletes the key with the rest of the device's storage.
static constexpr const char* ResetDueKey = "reset_due";

bool PlayerStateController::IsResetDue() {
    return Tarvik::ProjectContextResolver::DeviceStorage().GetBool(ResetDueKey);
}

void PlayerStateController::PrepareReset() {
    Tarvik::ProjectContextResolver::DeviceStorage().SetBool(ResetDueKey, true);
    Engine::FileQueue::Current().Finish();
}

// Makes `_cloudState` use the connector of the current login. False if there is no connector.
bool PlayerStateController::EnsureStateController() {
    const CloudController& cloud = Owner().Get<CloudController>();
    const Ref<ICloudConnector> connector =
        cloud.IsAuthorizedLoggedIn() ? cloud.AuthorizedConnector() : cloud.AnonymousConnector();
    if (_cloudState && connector && _cloudState->Connector() == connector) return true;
    DropUpload();
    const auto settle = [this](const StateData& remote) { return SettleConflict(remote); };
    if (connector) _cloudState = Engine::MakeOwned<CloudPlayerStateController>(connector, settle);
    return _cloudState != nullptr;
}

// ---- Uploading ---------------------------------------------------------------------------------------

std::string PlayerStateController::UserId() const {
    return Owner().Get<CloudController>().UserId();
}

// An upload for another player than the current one doesn't count.
bool PlayerStateController::IsInProgress() const {
    return IsWaiting() && _uploadedFor == UserId();
}

bool PlayerStateController::IsAllowedByTime() {
    return EnsureStateController() && _cloudState->IsAllowedByTime();
}

// While a reset is due, the progress belongs to a player who has logged out. While another device's progress
// is due to replace the current one, an upload would delay the replacement.
bool PlayerStateController::CanUpload() {
    const CloudController& cloud = Owner().Get<CloudController>();
    return Configs::Current().EnableCloud && !IsResetDue() && !IsInProgress() && !IsReplaceDue() &&
           (cloud.IsAuthorizedLoggedIn() || cloud.IsAnonymousLoggedIn()) &&
           Owner().Get<NetworkController>().IsAvailable() && EnsureStateController();
}

Promise<StateUploadResult> PlayerStateController::Upload(const std::shared_ptr<const StateData>& document,
                                                         bool important, bool forceReplace,
                                                         std::optional<int32_t> theirVersion) {
    if (!CanUpload()) return Promise<StateUploadResult>::Rejected(NotConnectedException());
    if (IsWaiting()) {
        DropUpload();
        EnsureStateController();
    }
    const Promise<StateUploadResult> result;
    _lastResult = result;
    _uploadedFor = UserId();
    _isOwnCopy = !theirVersion;
    Engine::Tasks& tasks = Engine::Tasks::Current();
    _limit =
        tasks.CallAfter(this, LongestUpload, {this, &PlayerStateController::GiveUp}, Engine::TimeKind::Real);
    _upload = tasks.Start(this, Run(document, important, forceReplace, theirVersion));
    return result;
}

// Destroying `_cloudState` stops its upload, which an answer that arrives later would otherwise continue.
void PlayerStateController::GiveUp() {
    _upload.Stop();
    _cloudState.reset();
    OnUploadFailed(std::make_exception_ptr(NetworkErrorTimeoutException(
        "BrainCloudCustomEntity", "UploadState", 0, Services::CloudReason::NetworkTimeout, "no answer")));
}

Task PlayerStateController::Run(std::shared_ptr<const StateData> document, bool important, bool forceReplace,
                                std::optional<int32_t> theirVersion) {
    StateUploadResult result;
    std::exception_ptr failure;
    try {
        const Promise<> login = Owner().Get<CloudController>().EnsureLogin();
        co_await login;
        CloudPlayerStateController::Upload upload;
        upload.Local.clientVersion = Tarvik::VersionInfo::ClientVerString();
        upload.Local.stateVersion = Configs::Current().CurrentStateVersion;
        upload.Local.body = std::const_pointer_cast<StateData>(document);
        if (theirVersion || HasSeen(_cloudState->Connector()->UserId()))
            upload.CurrentEntityVersion = theirVersion.value_or(State->LastUpdatedVersion);
        upload.IsImportant = important;
        upload.ForceReplace = forceReplace;
        const auto uploaded = _cloudState->UploadState(upload);
        result = co_await uploaded;
    } catch (...) {
        failure = std::current_exception();
    }
    _limit.Stop();
    failure ? OnUploadFailed(failure) : OnUploaded(result);
}

void PlayerStateController::OnUploaded(const StateUploadResult& result) {
    const Promise<StateUploadResult> waiting = *_lastResult;
    if (result.CanUpdateLocalVersion() && _isOwnCopy) {
        State->LastUpdatedVersion = result.NewVersion;
        State->LastUpdatedProfile = result.UserId;
        Owner().Save(true);
    }
    EventManager::Fire(State_UploadResult{true, result.Status});
    waiting.Resolve(result);
}

void PlayerStateController::OnUploadFailed(const std::exception_ptr& failure) {
    const Promise<StateUploadResult> waiting = *std::exchange(_lastResult, {});
    EventManager::Fire(State_UploadResult{false, StateUploadStatus::Unspecified});
    try {
        std::rethrow_exception(failure);
    } catch (const NotConnectedException&) {  // this is no fault, so it isn't logged
    } catch (const JsonStateException& fault) {
        Log::TraceException(fault, true);
        if (fault.LoadResult == StateCheckResult::SaveFromFuture) {
            waiting.Resolve({StateUploadStatus::FutureClientVersion});
            if (!_lastResult) _lastResult = waiting;
        }
    } catch (const std::exception& fault) {
        Log::TraceException(fault, true);
    }
    waiting.Reject(failure);  // does nothing if the promise was resolved above
}

// A dropped upload fires no `State_UploadResult`.
void PlayerStateController::DropUpload() {
    _upload.Stop();
    _limit.Stop();
    _cloudState.reset();
    if (const auto dropped = std::exchange(_lastResult, {})) dropped->Reject(NotConnectedException());
}

Promise<> PlayerStateController::UploadBeforeLogout() {
    const Promise<> uploaded;
    _farewell = Engine::Tasks::Current().Start(this, UploadAll(uploaded));
    return uploaded;
}

// Also resolves if the cloud keeps a copy from a newer version of the game.
Task PlayerStateController::UploadAll(Promise<> uploaded) {
    std::exception_ptr failure;
    try {
        StateUploadResult sent;
        co_await UploadOwnProgress(sent);
        if (sent.ShouldReplace()) {
            co_await UploadPaidGoods(sent);
        }
    } catch (...) {
        failure = std::current_exception();
    }
    failure ? uploaded.Reject(failure) : uploaded.Resolve();
}

// Waits for a running upload, and drops the last result if that would block the next upload.
Task PlayerStateController::FinishUpload() {
    const auto isFree = [this] { return !IsInProgress(); };
    co_await Engine::Until(isFree);
    if (IsReplaceDue()) DropUpload();
}

// The player may pay for something during an upload, which may then lack that payment.
Task PlayerStateController::UploadOwnProgress(StateUploadResult& sent) {
    const std::vector<PaymentInfo>& payments =
        Owner().Get<PurchasesController>().Record().PlayerInfo.Purchases;
    size_t paid = 0;
    do {
        co_await FinishUpload();
        paid = payments.size();
        const std::shared_ptr<const StateData> document = Owner().SaveGlobalOnlyWithDocument();
        if (!document) throw Engine::Error("The progress can't be saved");
        const auto result = Upload(document, true, false);
        sent = co_await result;
    } while (!sent.ShouldReplace() && payments.size() > paid);
}

// Adds this device's purchases to the copy of another device that has come further.
Task PlayerStateController::UploadPaidGoods(StateUploadResult theirs) {
    auto copy = std::make_shared<StateData>(*theirs.RemoteState);
    while (PaidGoods::TakeAlong(Present(), *copy)) {
        co_await FinishUpload();
        const auto result = Upload(copy, true, false, theirs.NewVersion);
        theirs = co_await result;
        if (theirs.ShouldReplace()) copy = std::make_shared<StateData>(*theirs.RemoteState);
    }
}

void PlayerStateController::ResetRemoteState() {
    DropUpload();
    Upload(std::make_shared<StateData>(), true, true);
}

// ---- Two devices -------------------------------------------------------------------------------------

StateData PlayerStateController::Present() const {
    StateData present;
    Owner().Save(false, present);
    return present;
}

void PlayerStateController::Count(PlayerStateControllerState::Counts& counts) {
    if (State->Device.empty()) State->Device = std::to_string(std::random_device()());
    ++counts[State->Device];
}

static void AddCounts(const PlayerStateControllerState::Counts& theirs,
                      PlayerStateControllerState::Counts& ours) {
    for (const auto& [device, count] : theirs) ours[device] = std::max(ours[device], count);
}

// Before this device's progress replaces the copy in the cloud, purchases that only that copy has are added
// to the progress.
StateCompareResult PlayerStateController::SettleConflict(const StateData& remoteState) {
    // If the upload contains another device's progress, `remoteState` has since replaced that progress in the
    // cloud.
    if (!_isOwnCopy) return StateCompareResult::Remote;
    const StateCompareResult further = StateDataComparator::Compare(Present(), remoteState);
    if (further == StateCompareResult::Remote) return further;
    if (const auto theirs = remoteState.Record<PlayerStateControllerState>("state")) {
        AddCounts(theirs->Deeds, State->Deeds);
        AddCounts(theirs->Chosen, State->Chosen);
    }
    StateData present = Present();
    const bool isRicher = PaidGoods::TakeAlong(remoteState, present);
    if (!isRicher) return further;
    Owner().Save(true);
    PurchasesController& shop = Owner().Get<PurchasesController>();
    shop.UpdatePurchases();
    shop.OnGranted.Fire();
    return further;
}

// ---- Results -----------------------------------------------------------------------------------------

bool PlayerStateController::IsReplaceDue() const {
    if (!_lastResult || IsWaiting()) return false;
    const StateUploadResult& result = _lastResult->Result();
    return result.ShouldReplace() && result.UserId == UserId() && result.NewVersion != _refusedVersion;
}

void PlayerStateController::TryHandleStateResult() {
    if (IsResetDue()) return ResetState();
    if (!_lastResult || IsWaiting() || _farewell.IsRunning()) return;
    const bool isReplaceDue = IsReplaceDue();
    const StateUploadResult result = std::exchange(_lastResult, {})->Result();
    if (result.IsFromFuture()) RequireUpdate();
    if (isReplaceDue) ReplaceState(result);
}

// The entry scene shows the player that an update is required.
void PlayerStateController::RequireUpdate() {
    BrothwickContext::SetAsDeprecatedVersion();
    BrothwickContext::Instance().LoadingService().GoEntryPoint(false);
}

void PlayerStateController::ReplaceState(const StateUploadResult& result) {
    // The player may have won a level since the upload.
    if (StateDataComparator::Compare(Present(), *result.RemoteState) != StateCompareResult::Remote)
        return Owner().SaveAndUpload(true);

    // The copy keeps its `Deeds`: what the player did on this device is given up.
    StateData remote = *result.RemoteState;
    const auto state = std::make_shared<PlayerStateControllerState>();
    if (const auto theirs = remote.Record<PlayerStateControllerState>("state")) *state = *theirs;
    state->LastUpdatedVersion = result.NewVersion;
    state->LastUpdatedProfile = result.UserId;
    state->Device = State->Device;
    // A copy that lacks the gift for signing in gets it.
    state->LoginStateChanged = LoginStateChanged() || (LoginRewardReceived() && !state->LoginRewardReceived);
    remote.ControllerStates.Set("state", state);

    PaidGoods::TakeAlong(Present(), remote);
    Tarvik::IConfigsLoader& configs = BrothwickContext::Instance().ConfigsLoader();
    configs.ClearEmbeddedConfigs();
    configs.ClearSavedConfigs();
    GameState& game = Owner();
    const Ref<PlayerStateController> self = this;
    if (!game.ReplaceSave(remote)) game.Get<PlayerStateController>()._refusedVersion = result.NewVersion;
    // `ReplaceSave` may have destroyed all controllers, including this one.
    if (!self) BrothwickContext::Instance().LoadingService().GoEntryPoint(true);
}

void PlayerStateController::ResetState() {
    GameState& state = Owner();
    if (const Ref<VelkManager> publisher = VelkManager::Instance()) publisher->LogOut();
    // If the game was killed during the logout, the player may still be signed in to Facebook.
    SignInServices().LogOut(Services::SignInKind::Facebook);
    state.ResetGame(true);
    state.Get<PlayerStateController>().SetLoginStateChanged(true);
    BrothwickContext::Instance().LoadingService().GoEntryPoint(true);
}

// ---- The invitation to sign in -----------------------------------------------------------------------

bool PlayerStateController::ShouldShowLoginPopup(const LevelId& currentLevel) const {
    const LoginPopupInfo& info = Owner().Get<DefsController>().LoginInfo().PopupInfo;
    return currentLevel.LevelIndex >= info.StartLevel &&
           !Tarvik::Contains(LocalState->LoginPopupShownRestaurants, currentLevel.RestaurantName()) &&
           Owner().Get<ProgressController>().FinishedEpisodesCount() < info.RestaurantsToShow;
}

void PlayerStateController::OnLoginPopupShown(const std::string& restaurant) {
    std::vector<std::string>& shown = LocalState->LoginPopupShownRestaurants;
    if (Tarvik::Contains(shown, restaurant)) return;
    shown.push_back(restaurant);
    Owner().Save(false);
}

}  // namespace Zadodir
