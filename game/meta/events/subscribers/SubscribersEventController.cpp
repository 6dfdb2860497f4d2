#include "game/meta/events/subscribers/SubscribersEventController.h"

#include "game/core/time/TimeController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/rewards/RewardsController.h"

namespace Zadodir {

using enum SubEventStateEnum;

void SubscribersEventState::Describe(Engine::Fields<SubscribersEventState>& f) {
    f.Base<BaseEventState>();
    f.Value("Progress", &SubscribersEventState::Progress);
    f.Value("RewardStep", &SubscribersEventState::RewardStep);
    f.Value("LastShownStep", &SubscribersEventState::LastShownStep);
}

void SubscribersEventControllerState::Describe(Engine::Fields<SubscribersEventControllerState>& f) {
    f.Base<BaseEventControllerState>();
}

// ---- Progress

int32_t SubscribersEventController::EventProgress() const {
    return State->EventState ? State->EventState->Progress : 0;
}

int32_t SubscribersEventController::GetCurrentStep(const EventInfoRef& eventInfo, int32_t progress) {
    int32_t reached = -1;
    if (!eventInfo) return reached;
    for (size_t i = 0; i < eventInfo->Steps.size(); ++i)
        if (progress >= eventInfo->Steps[i].TotalWins) reached = static_cast<int32_t>(i);
    return reached;
}

int32_t SubscribersEventController::StepsAmount() const {
    const EventInfoRef info = CurrentEventInfo();
    return info ? static_cast<int32_t>(info->Steps.size()) : 0;
}

int32_t SubscribersEventController::RewardedStep() const {
    return State->EventState ? State->EventState->RewardStep : -1;
}

int32_t SubscribersEventController::LastShownStep() const {
    return State->EventState ? State->EventState->LastShownStep : SubscribersEventState::NeverShown;
}

bool SubscribersEventController::HasUnrewardedProgress() const {
    return State->EventState && State->EventState->RewardStep < CurrentStep();
}

bool SubscribersEventController::IsMaxProgress() const {
    const EventInfoRef info = CurrentEventInfo();
    return info && EventProgress() >= info->GetMaxProgress();
}

bool SubscribersEventController::ShouldShowEventStartWindow() const {
    return IsEventActive() && !ShouldShowEventEndWindow() &&
           LastShownStep() == SubscribersEventState::NeverShown;
}

bool SubscribersEventController::ShouldShowEventEndWindow() const {
    if (!IsAvailable() || !State->EventState) return false;
    const SubEventStateEnum now = State->EventState->CurrentState;
    return now == EndRewarded || now == EndNoReward;
}

std::vector<RewardItemInfo> SubscribersEventController::GetRewardAtStep(int32_t stepIndex) const {
    if (stepIndex < 0 || stepIndex >= StepsAmount() || !IsEventActive()) return {};
    return CurrentEventInfo()->Steps[static_cast<size_t>(stepIndex)].Rewards;
}

std::string SubscribersEventController::GetProgress() const {
    const std::string step = State->EventState ? std::to_string(RewardedStep() + 2) : std::string();
    return step + "_" + std::to_string(EventProgress());
}

// ---- Start and end

void SubscribersEventController::TryStartEvent() {
    const EventInfoRef info = GetEventToStart();
    if (!info) return;
    BeginEvent(*info, Introduction);
    AddBlogRewards();
    OnEventStateChanged.Fire(Introduction);
    Owner().Save(false);
}

void SubscribersEventController::SetState(SubEventStateEnum newState) {
    State->EventState->CurrentState = newState;
    OnEventStateChanged.Fire(newState);
}

bool SubscribersEventController::CountsWins() const {
    return IsEventOn() && !HasEventTimePassed() && !IsMaxProgress();
}

void SubscribersEventController::IncreaseProgress() {
    if (!CountsWins()) return;

    ++State->EventState->Progress;
    if (IsMaxProgress())
        SetState(EndRewarded);
    else if (HasUnrewardedProgress() && State->EventState->CurrentState != StepReward)
        SetState(StepReward);

    ReportToPublisher("game_activity", {{"activity_progress", GetProgress()}});
    OnEventProgressIncreased.Fire(EventProgress());
    Owner().Save(false);
}

bool SubscribersEventController::ApplyReward() {
    const EventInfoRef info = CurrentEventInfo();
    if (!info || !IsEventActive() || !HasUnrewardedProgress()) return false;

    const UnsaveGroup together = Owner().BeginGroupSave();
    const std::shared_ptr<SubscribersEventState> event = State->EventState;
    auto& rewards = Owner().Get<RewardsController>();
    const int32_t reached = CurrentStep();
    while (event->RewardStep < reached) {
        const std::vector<RewardItemInfo>& gifts =
            info->Steps[static_cast<size_t>(event->RewardStep + 1)].Rewards;
        rewards.ReceiveRewards(gifts, "other");
        EventSurroundings::LogReward(info->Id, "subscribers_event", info->StartTime, event->Progress, gifts);
        ++event->RewardStep;
    }
    if (event->CurrentState != EndRewarded && event->CurrentState != RewardsAwaitingAfterEnd)
        SetState(Active);
    ReportToPublisher("game_awards", {{"activity_progress", GetProgress()},
                                      {"bonus_status", "1"},
                                      {"reward_id", std::to_string(RewardedStep())}});
    Owner().Save(true);
    return true;
}

void SubscribersEventController::OnEventStartWindowShown() {
    if (!IsEventActive() || State->EventState->CurrentState != Introduction) return;
    ReportToPublisher("activity_qualifid");
    State->EventState->CurrentState = Active;
    Owner().Save(false);
}

void SubscribersEventController::OnEventWindowShown() {
    if (!HasActiveEventInState() || TryFinishEvent()) return;
    if (State->EventState->CurrentState == EndRewarded && HasUnrewardedProgress())
        ChangeEventState(RewardsAwaitingAfterEnd);
    State->EventState->LastShownStep = CurrentStep();
    Owner().Save(false);
}

void SubscribersEventController::UpdateActiveEvent() {
    const SubEventStateEnum now = State->EventState->CurrentState;
    const bool hasEnded = now == EndRewarded || now == EndNoReward || now == RewardsAwaitingAfterEnd;
    if (hasEnded || !HasEventTimePassed()) return;
    ChangeEventState(RewardedStep() >= 0 || HasUnrewardedProgress() ? EndRewarded : EndNoReward);
}

bool SubscribersEventController::TryFinishEvent() {
    if (!HasActiveEventInState() || HasUnrewardedProgress()) return false;
    switch (State->EventState->CurrentState) {
        case Introduction:
        case Active:
        case StepReward:
            // Without the time it isn't known whether the event is over.
            if (!Owner().Get<TimeController>().IsAvailable() || !IsEventTimeEnded()) return false;
            break;
        case EndNoReward:
            ReportToPublisher("game_awards", {{"activity_progress", GetProgress()},
                                              {"bonus_status", "1"},
                                              {"reward_id", std::to_string(RewardedStep())}});
            break;
        default:
            break;
    }
    FinishEvent();
    return true;
}

void SubscribersEventController::FullStateReset() {
    ChangeEventState(Completed);
    State->EventState = nullptr;
    State->FinishedEvents.clear();
    Owner().Save(false);
}

// ---- The config

void SubscribersEventController::UpdateEventInfo() {
    BaseEventController::UpdateEventInfo();
    AddBlogRewards();
}

void SubscribersEventController::AddBlogRewards() {
    if (!CurrentEventInfo()) return;
    const auto extended = std::make_shared<SubscribersEventInfo>(*State->EventInfo);
    for (EventStepInfo& step : extended->Steps)
        Owner().Get<BlogController>().AddRewardsForPlace(BlogRewardPlaceType::SubscribersEvent, step.Rewards);
    State->EventInfo = extended;
}

bool SubscribersEventController::IsEventInActiveState() const {
    const auto& event = State->EventState;
    return event && event->CurrentState != Invalid && event->CurrentState != Completed;
}

void SubscribersEventController::CheckCurrentEvent(bool canCleanup) {
    if (!IsEventActive()) return;
    // The game may have been closed after the last gift was granted, but before the event was finished.
    if (State->EventState->CurrentState == RewardsAwaitingAfterEnd && !HasUnrewardedProgress())
        return FinishEvent();
    // The next event can only start when this one is finished, so gifts that the player hasn't opened are
    // granted now.
    if (!canCleanup || !HasEventTimePassed() || !GetEventToStart()) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    ApplyReward();
    FinishEvent();
}

// ---- Called by GameState

void SubscribersEventController::PostLoad() {
    BaseEventController::PostLoad();
    if (State->EventState)  // a damaged save can hold any value
        State->EventState->RewardStep = std::max(State->EventState->RewardStep, -1);
    Updater->Start();
    LastShownWinWindowStep = CurrentStep();
}

void SubscribersEventController::Reset() {
    BaseEventController::Reset();
    OnEventProgressIncreased.CleanUp();
}

}  // namespace Zadodir
