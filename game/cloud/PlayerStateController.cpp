#include "game/cloud/PlayerStateController.h"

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
    f.Value("SharedDeeds", &PlayerStateControllerState::SharedDeeds);
    f.Value("SharedProgress", &PlayerStateControllerState::SharedProgress);
    f.List("EarlierProgress", &PlayerStateControllerState::EarlierProgress);
    f.Value("OldMark", &PlayerStateControllerState::OldMark);
    f.Value("RenewedMark", &PlayerStateControllerState::RenewedMark);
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
        NoteProgress();
        _uploadedDeeds = StateDataComparator::DeedsOf(Present());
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
        State->SharedDeeds = _uploadedDeeds;
        State->SharedProgress.clear();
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

std::string PlayerStateController::NoteProgress() {
    static constexpr size_t Longest = 30;
    std::vector<std::string>& earlier = State->EarlierProgress;
    const std::string mark = StateDataComparator::MarkOf(Present());
    std::erase(earlier, mark);
    earlier.push_back(mark);
    if (earlier.size() > Longest) earlier.erase(earlier.begin());
    return mark;
}

void PlayerStateController::Update() {
    if (std::exchange(_isProgressNoted, true)) return;
    const std::string mark = NoteProgress();
    if (State->RenewedMark.empty()) State->RenewedMark = mark;
}

// Hashes of the copy's progress: the result of `MarkOf`, and also `OldMark` if the progress hasn't changed
// since `OldMark` was calculated.
static std::vector<std::string> MarksOf(const StateData& copy) {
    std::vector<std::string> marks{StateDataComparator::MarkOf(copy)};
    const auto state = copy.Record<PlayerStateControllerState>("state");
    const bool isAsLeft = state && (state->RenewedMark.empty() || state->RenewedMark == marks.front());
    if (isAsLeft && !state->OldMark.empty()) marks.push_back(state->OldMark);
    return marks;
}

// Returns `Remote` if the cloud's copy was played on from this device's copy, `Local` if this device's copy
// was played on from the cloud's or both are equal, and `Unspecified` if neither is known.
StateCompareResult PlayerStateController::FindSuccessor(const StateData& remoteState) const {
    using enum StateCompareResult;
    const std::vector<std::string> marks = MarksOf(Present()), remoteMarks = MarksOf(remoteState);
    const auto isAmong = [](const std::vector<std::string>& known, const std::vector<std::string>& earlier) {
        return std::ranges::find_first_of(known, earlier) != known.end();
    };
    if (marks.front() == remoteMarks.front()) return Local;
    if (HasSeen(UserId())) {  // perhaps only one copy has changed since both were equal
        const std::string& shared = State->SharedDeeds;
        if (StateDataComparator::DeedsOf(Present()) == shared || isAmong(marks, {State->SharedProgress}))
            return Remote;
        if (StateDataComparator::DeedsOf(remoteState) == shared) return Local;
    }
    const auto remote = remoteState.Record<PlayerStateControllerState>("state");
    if (remote && isAmong(marks, remote->EarlierProgress)) return Remote;
    return isAmong(remoteMarks, State->EarlierProgress) ? Local : Unspecified;
}

// If this device last exchanged the progress with the cloud before `SharedDeeds` existed, gems aren't
// compared: the copy with fewer gems may be the later one.
StateCompareResult PlayerStateController::Compare(const StateData& remoteState) const {
    const bool isOld = HasSeen(UserId()) && State->SharedDeeds.empty();
    return StateDataComparator::Compare(Present(), remoteState, FindSuccessor(remoteState), !isOld);
}

// Before this device's progress replaces the copy in the cloud, purchases that only that copy has are added
// to the progress.
StateCompareResult PlayerStateController::SettleConflict(const StateData& remoteState) {
    // If the upload contains another device's progress, `remoteState` has since replaced that progress in the
    // cloud.
    if (!_isOwnCopy) return StateCompareResult::Remote;
    const StateCompareResult further = Compare(remoteState);
    if (further == StateCompareResult::Remote) return further;
    StateData present = Present();
    const bool isRicher = PaidGoods::TakeAlong(remoteState, present);
    NoteProgress();
    _uploadedDeeds = StateDataComparator::DeedsOf(Present());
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
    if (Compare(*result.RemoteState) != StateCompareResult::Remote) return Owner().SaveAndUpload(true);

    StateData remote = *result.RemoteState;
    const auto state = std::make_shared<PlayerStateControllerState>();
    if (const auto theirs = remote.Record<PlayerStateControllerState>("state")) *state = *theirs;
    state->LastUpdatedVersion = result.NewVersion;
    state->LastUpdatedProfile = result.UserId;
    state->SharedDeeds = StateDataComparator::DeedsOf(remote);
    state->SharedProgress.clear();
    state->LoginStateChanged = LoginStateChanged();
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
