#include "game/meta/events/strike/StrikeEventController.h"

#include "engine/core/Text.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradesController.h"

namespace Zadodir {

using enum StrikeEventStateEnum;

void StrikeEventState::Describe(Engine::Fields<StrikeEventState>& f) {
    f.Base<BaseEventState>();
    f.Value("Progress", &StrikeEventState::Progress);
    f.Value("AttemptCount", &StrikeEventState::AttemptCount);
}

void StrikeEventControllerState::Describe(Engine::Fields<StrikeEventControllerState>& f) {
    f.Base<BaseEventControllerState>();
    f.Value("EventIntroductionShown", &StrikeEventControllerState::EventIntroductionShown);
    f.Value("EventHintShown", &StrikeEventControllerState::EventHintShown);
}

// ---- Progress ----------------------------------------------------------------------------------------

int32_t StrikeEventController::SavedProgress() const {
    return State->EventState ? State->EventState->Progress : 0;
}
StrikeEventStateEnum StrikeEventController::CurrentEventState() const {
    return IsEventActive() ? State->EventState->CurrentState : Invalid;
}
int32_t StrikeEventController::AttemptCount() const {
    return State->EventState ? State->EventState->AttemptCount : 0;
}
bool StrikeEventController::CanStartEvent() const {
    return IsEventActive() && CurrentEventState() != EndNoReward;
}
bool StrikeEventController::HasUnrewardedProgress() const {
    return State->EventState && State->EventState->CurrentState == RewardPending;
}

bool StrikeEventController::IsMaxProgress() const {
    const EventInfoRef info = CurrentEventInfo();
    if (!info) return false;
    // Only a balance whose id is the event's own id, not its `BalanceId`, can replace `UsualLevels`.
    const StrikeBalanceInfo* balance = Config->GetBalanceById(info->Id);
    const auto levels = balance ? static_cast<int32_t>(balance->Levels.size()) : 0;
    return SavedProgress() >= (levels > 0 ? levels : UsualLevels);
}

// ---- Levels ------------------------------------------------------------------------------------------

StrikeEventController::Balance StrikeEventController::GetCurrentEventBalance() const {
    const EventInfoRef info = CurrentEventInfo();
    const StrikeBalanceInfo* balance = info ? Config->GetBalanceById(info->BalanceId) : nullptr;
    return balance ? Balance(Config, balance) : nullptr;
}

std::vector<StrikeEventController::Balance> StrikeEventController::GetBalancesForEpisode(
    const std::string& episodeName) const {
    std::vector<Balance> found;
    for (const StrikeBalanceInfo& balance : Config->Balances)
        if (balance.EpisodeName == episodeName) found.emplace_back(Config, &balance);
    return found;
}

LevelId StrikeEventController::GetCurrentLevel() const {
    const Balance balance = IsEventActive() ? GetCurrentEventBalance() : nullptr;
    if (!balance || balance->Levels.empty()) return LevelId::Empty;
    const auto last = static_cast<int32_t>(balance->Levels.size()) - 1;
    return {balance->StrikeEpisodeName, std::clamp(CurrentProgress(), 0, last), LevelHandlerType::Strike};
}

int32_t StrikeEventController::GetUpgradeLevel(const std::string& upgradeName, int32_t levelIndex) const {
    const Balance balance = GetCurrentEventBalance();
    const auto index = static_cast<size_t>(levelIndex < 0 ? SavedProgress() : levelIndex);
    if (!balance || index >= balance->Levels.size()) return 0;
    const LevelUpgradeInfo* upgrade = balance->Levels[index].GetUpgradeByName(upgradeName);
    return upgrade ? upgrade->Level : 0;
}

// ---- Pictures ----------------------------------------------------------------------------------------

static std::string ContentBundle(const std::string& episodeName) {
    return "events_strike_" + Engine::ToLower(episodeName);
}

std::vector<std::string> StrikeEventController::EventBundles() const {
    return {"windows_optional", "scene_event_strike", "dialogscharacters_event_strike_manager"};
}

std::vector<std::string> StrikeEventController::GetBundlesForEvent() const {
    std::vector<std::string> bundles = EventBundles();
    if (const Balance balance = GetCurrentEventBalance())
        bundles.push_back(ContentBundle(balance->EpisodeName));
    return bundles;
}

Engine::Promise<StrikeEventController::Bundle> StrikeEventController::GetContentBundleForCurrentEvent() {
    const Balance balance = GetCurrentEventBalance();
    return balance ? GetContentBundleForEpisode(balance->EpisodeName)
                   : Engine::Promise<Bundle>::Resolved(nullptr);
}
Engine::Promise<StrikeEventController::Bundle> StrikeEventController::GetContentBundleForEpisode(
    const std::string& episodeName) {
    return BundleLoader ? BundleLoader->DownloadBundle(ContentBundle(episodeName))
                        : Engine::Promise<Bundle>::Resolved(nullptr);
}

// ---- Start and end -----------------------------------------------------------------------------------

// The event's kitchen must be that of the first restaurant, or of a restaurant that the player has completed.
// An event without a balance can start, too.
StrikeEventController::EventInfoRef StrikeEventController::GetEventToStart() const {
    return FindEventToStart({}, [this](const StrikeEventInfo& event) {
        const StrikeBalanceInfo* balance = Config->GetBalanceById(event.BalanceId);
        return !balance || balance->EpisodeName == ProgressController::FirstEpisode ||
               Owner().Get<ProgressController>().IsEpisodeCompleted(balance->EpisodeName);
    });
}

void StrikeEventController::TryStartEvent() {
    const EventInfoRef info = GetEventToStart();
    if (!info) return;
    BeginEvent(*info, Introduction);
    DownloadEventContent();
    OnEventStateChanged.Fire(Introduction);
    ReportToPublisher("activity_qualifid");
}

bool StrikeEventController::IsEventInActiveState() const {
    const auto& event = State->EventState;
    return event && event->CurrentState != Invalid && event->CurrentState != Completed;
}

// A level that was begun in time still counts. The event ends early if its balance is missing from the
// config.
void StrikeEventController::UpdateActiveEvent() {
    if (CurrentEventState() == EndNoReward) {
        if (GetEventToStart()) FinishEvent();
        return;
    }
    if (_isLevelRunning || (!HasEventTimePassed() && GetCurrentEventBalance())) return;
    TryUpdateProgress();
    if (!HasUnrewardedProgress()) ChangeEventState(EndNoReward);
}

bool StrikeEventController::TryFinishEvent() {
    if (!State->EventState || HasUnrewardedProgress()) return false;
    const StrikeEventStateEnum now = State->EventState->CurrentState;
    const bool isOver = now == EndNoReward || HasEventTimePassed();
    if (isOver) FinishEvent();
    return isOver;
}

void StrikeEventController::FinishEvent() {
    if (!State->EventState) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    const Balance balance = GetCurrentEventBalance();
    BaseEventController::FinishEvent();
    if (balance) Owner().Get<UpgradesController>().ResetRestaurantState(balance->StrikeEpisodeName);
    LastProgress = 0;
}

// ---- The chain ---------------------------------------------------------------------------------------

void StrikeEventController::OnLevelOpened() {
    OnLevelLeft();
    TryUpdateProgress();  // applies the previous level's outcome, if that wasn't done yet
    OnLevelStarted();
    SetResetProgressState();
}

void StrikeEventController::SetResetProgressState() {
    if (State->EventState && State->EventState->CurrentState == Active) ChangeEventState(ProgressReset);
}
void StrikeEventController::SetIncreaseProgressState() {
    if (!State->EventState) return;
    const StrikeEventStateEnum now = State->EventState->CurrentState;
    if (now == Introduction || now == Active || now == ProgressReset) ChangeEventState(ProgressAdvance);
}
void StrikeEventController::TakeBackIncrease() {
    if (CurrentEventState() == ProgressAdvance) ChangeEventState(ProgressReset);
}

void StrikeEventController::TryUpdateProgress() {
    const StrikeEventStateEnum now = CurrentEventState();
    if (_isLevelRunning || (now != ProgressReset && now != ProgressAdvance)) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    UpdateLastProgress();
    ApplyOutcome();
    Owner().Save(true);
    ReportToPublisher("game_activity", {{"activity_progress", GetProgress()}});
}

void StrikeEventController::ApplyOutcome() {
    StrikeEventState& event = *State->EventState;
    if (event.CurrentState == ProgressAdvance) return IncreaseProgress();
    if (event.CurrentState != ProgressReset) return;
    event.Progress = 0;
    event.CurrentState = Active;
    ++event.AttemptCount;
}

void StrikeEventController::IncreaseProgress() {
    ChangeEventState(Active);
    if (!State->EventState || IsMaxProgress()) return;
    ++State->EventState->Progress;
    if (IsMaxProgress()) ChangeEventState(RewardPending);
}

void StrikeEventController::CompleteIntroductionState() {
    State->EventIntroductionShown = true;
    if (State->EventState && State->EventState->CurrentState == Introduction) ChangeEventState(Active);
}

void StrikeEventController::OnEventHintShown() {
    State->EventHintShown = true;
    Owner().Save(false);
}

// ---- The prize ---------------------------------------------------------------------------------------

std::vector<RewardItemInfo> StrikeEventController::RewardInfos() const {
    const EventInfoRef info = CurrentEventInfo();
    if (!info) return {};
    std::vector<RewardItemInfo> rewards = info->Rewards;
    Owner().Get<BlogController>().AddRewardsForPlace(BlogRewardPlaceType::StrikeEvent, rewards);
    return rewards;
}

StrikeEventController::RewardItems StrikeEventController::GetRewardsForCurrentEvent() const {
    if (!IsEventActive()) return {};
    return Owner().Get<RewardsController>().ConvertRewardInfosToRewardItems(RewardInfos(), "event");
}

bool StrikeEventController::ApplyReward() {
    const EventInfoRef info = CurrentEventInfo();
    if (!info || !IsEventActive() || !HasUnrewardedProgress()) return false;
    const UnsaveGroup together = Owner().BeginGroupSave();
    Owner().Get<RewardsController>().ReceiveRewards(GetRewardsForCurrentEvent());
    EventSurroundings::LogReward(info->Id, "strike_event", info->StartTime, SavedProgress(), RewardInfos());
    ReportToPublisher("game_awards", {{"activity_progress", GetProgress()}, {"bonus_status", "1"}});
    FinishEvent();
    return true;
}

// ---- The config --------------------------------------------------------------------------------------

void StrikeEventController::ReloadCurrentConfig() {
    const bool isLevel =
        Owner().Get<LevelController>().CurLevelId.IsEventLevel() &&
        BrothwickContext::Instance().LoadingService().LastTargetScene().Type == SceneType::Kitchen;
    if (!isLevel) BaseEventController::ReloadCurrentConfig();
}

void StrikeEventController::CheckCurrentEvent(bool) {
    if (IsAvailable() && State->EventState && State->EventState->CurrentState == EndNoReward) FinishEvent();
}

// ---- Called by GameState -----------------------------------------------------------------------------

void StrikeEventController::PostLoad() {
    BaseEventController::PostLoad();
    _isLevelRunning = false;
    Updater->Start();
    UpdateLastProgress();
    TryUpdateProgress();
    _subscriptions.When(Owner().Get<TimeController>().OnBecomeAvailable, this,
                        &StrikeEventController::TryUpdateProgress);
}

}  // namespace Zadodir
