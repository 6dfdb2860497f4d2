// The strike event: whoever wins all its levels one after the other gets its prize, and a loss begins the chain anew.
// A level counts as lost from its start until it is won, so that ending the game in it saves nobody.
#pragma once

#include "engine/data/Enum.h"
#include "game/meta/events/BaseEventController.h"
#include "game/meta/events/strike/StrikeEventConfig.h"

namespace Zadodir {

class RewardItem;

// In ProgressReset and ProgressAdvance the last level's outcome waits to be applied.
NAMED_ENUM(StrikeEventStateEnum, Introduction = 0, Active = 1, ProgressReset = 2, ProgressAdvance = 3,
           RewardPending = 4, EndNoReward = 5, Completed = 6, Invalid = -1)

struct StrikeEventState final : BaseEventState<StrikeEventStateEnum> {
    int32_t Progress = 0;  // levels won in a row
    int32_t AttemptCount = 1;

    static void Describe(Engine::Fields<StrikeEventState>& f);
};

class StrikeEventControllerState final : public BaseEventControllerState<StrikeEventState, StrikeEventInfo> {
public:
    bool EventIntroductionShown = false, EventHintShown = false;  // in any event

    static void Describe(Engine::Fields<StrikeEventControllerState>& f);
};

struct StrikeEvent {
    using Config = StrikeEventConfig;
    using ControllerState = StrikeEventControllerState;
    using EventState = StrikeEventState;
    using StateEnum = StrikeEventStateEnum;
    using LocalState = BaseState;
    static constexpr const char* ActivityId = "Strike";
};

class StrikeEventController final : public BaseEventController<StrikeEvent> {
public:
    using BaseEventController::BaseEventController;
    using Balance = std::shared_ptr<const StrikeBalanceInfo>;  // keeps its config; or none
    using Bundle = BundleDownloadManager::Bundle;
    using RewardItems = std::vector<std::shared_ptr<RewardItem>>;

    static constexpr int32_t UsualLevels = 5;

    int32_t LastProgress = 0;  // as the player saw it last

    // ---- How far it is
    int32_t CurrentProgress() const { return IsEventActive() ? SavedProgress() : 0; }
    int32_t SavedProgress() const;  // also while nobody knows the time
    StrikeEventStateEnum CurrentEventState() const;
    std::string GetProgress() const { return "1_" + std::to_string(SavedProgress()); }  // for statistics
    int32_t AttemptCount() const;
    bool CanStartEvent() const;
    bool HasUnrewardedProgress() const;
    bool IsMaxProgress() const;
    bool IsEventIntroductionShown() const { return State->EventIntroductionShown; }
    bool IsEventHintShown() const { return State->EventHintShown; }

    // ---- Its levels
    Balance GetCurrentEventBalance() const;
    std::vector<Balance> GetBalancesForEpisode(const std::string& episodeName) const;
    LevelId GetCurrentLevel() const;  // Empty while there is none
    // Of that level, or of the next one for -1. 0 for what the event doesn't lend.
    int32_t GetUpgradeLevel(const std::string& upgradeName, int32_t levelIndex) const;

    // ---- Its pictures
    std::vector<std::string> EventBundles() const override;
    std::vector<std::string> GetBundlesForEvent() const override;
    Engine::Promise<Bundle> GetContentBundleForCurrentEvent();  // none when none runs
    Engine::Promise<Bundle> GetContentBundleForEpisode(const std::string& episodeName);

    // ---- Its course
    void OnLevelStarted() { _isLevelRunning = true; }  // on the way to its kitchen
    void OnLevelOpened();                              // from here on it is lost, unless it is won
    void OnLevelLeft() { _isLevelRunning = false; }
    void SetResetProgressState();
    void SetIncreaseProgressState();
    void TakeBackIncrease();
    void TryUpdateProgress();  // applies the outcome that waits
    void UpdateLastProgress() { LastProgress = SavedProgress(); }
    void CompleteIntroductionState();
    void OnEventHintShown();
    RewardItems GetRewardsForCurrentEvent() const;  // with what the blog adds
    bool ApplyReward();
    bool TryFinishEvent();
    void FinishEvent();

    EventInfoRef GetEventToStart() const override;
    void PostLoad() override;

protected:
    void ReloadCurrentConfig() override;
    void CheckCurrentEvent(bool canCleanup) override;
    bool IsEventInActiveState() const override;
    void UpdateActiveEvent() override;
    void TryStartEvent() override;
    void HandOverRewards() override;
    bool CanGoOn() const override { return GetCurrentEventBalance() && !IsMaxProgress(); }
    void GoOn() override;

private:
    std::vector<RewardItemInfo> RewardInfos() const;
    void ApplyOutcome();
    void IncreaseProgress();

    bool _isLevelRunning = false;  // the event's end waits for it
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
