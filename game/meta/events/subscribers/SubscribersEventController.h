// Counts the levels that the player wins during a subscribers event, and grants a reward for each step.
#pragma once

#include "engine/data/Enum.h"
#include "game/meta/events/BaseEventController.h"
#include "game/meta/events/subscribers/SubscribersEventConfig.h"

namespace Zadodir {

NAMED_ENUM(SubEventStateEnum, Invalid = -1, Introduction = 0, Active = 1, StepReward = 2, EndRewarded = 3,
           EndNoReward = 4, RewardsAwaitingAfterEnd = 5, Completed = 6)

struct SubscribersEventState final : BaseEventState<SubEventStateEnum> {
    static constexpr int32_t NeverShown = -2;

    int32_t Progress = 0;                // levels won
    int32_t RewardStep = -1;             // the last step whose reward was collected
    int32_t LastShownStep = NeverShown;  // the step that was reached when the event's window was last shown

    static void Describe(Engine::Fields<SubscribersEventState>& f);
};

class SubscribersEventControllerState final
    : public BaseEventControllerState<SubscribersEventState, SubscribersEventInfo> {
public:
    static void Describe(Engine::Fields<SubscribersEventControllerState>& f);
};

struct SubscribersEvent {
    using Config = SubscribersEventConfig;
    using ControllerState = SubscribersEventControllerState;
    using EventState = SubscribersEventState;
    using StateEnum = SubEventStateEnum;
    using LocalState = BaseState;
    static constexpr const char* ActivityId = "Subscribers";
};

class SubscribersEventController final : public BaseEventController<SubscribersEvent> {
public:
    using BaseEventController::BaseEventController;

    Tarvik::EventBus<int32_t> OnEventProgressIncreased;

    int32_t LastShownWinWindowStep = -1;

    // ---- Progress. Steps count from 0; -1 is before the first.
    int32_t EventProgress() const;
    int32_t CurrentStep() const { return GetCurrentStep(CurrentEventInfo(), EventProgress()); }
    static int32_t GetCurrentStep(const EventInfoRef& eventInfo, int32_t progress);
    int32_t StepsAmount() const;
    int32_t RewardedStep() const;
    int32_t LastShownStep() const;
    bool HasUnrewardedProgress() const;
    bool IsMaxProgress() const;
    bool ShouldShowEventStartWindow() const;
    bool ShouldShowEventEndWindow() const;
    std::vector<RewardItemInfo> GetRewardAtStep(int32_t stepIndex) const;
    std::string GetProgress() const;  // for the publisher's statistics

    // ---- Start and end
    bool CountsWins() const;
    void IncreaseProgress();  // adds a won level, if CountsWins
    bool ApplyReward();       // grants all rewards that are due
    void OnEventStartWindowShown();
    void OnEventWindowShown();
    bool TryFinishEvent();  // finishes an event that is over, unless a reward is still due
    void FullStateReset();  // for testers
    void AddBlogRewards();

    std::vector<std::string> EventBundles() const override { return {}; }
    void PostLoad() override;
    void Reset() override;

protected:
    void UpdateEventInfo() override;
    void CheckCurrentEvent(bool canCleanup) override;
    bool IsEventInActiveState() const override;
    void UpdateActiveEvent() override;
    void TryStartEvent() override;

private:
    void SetState(SubEventStateEnum newState);  // the caller must save
};

}  // namespace Zadodir
