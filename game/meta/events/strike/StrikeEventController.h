// The strike event: a player who wins all its levels in a row gets the prize, and a lost level resets the
// progress. A level counts as lost from its start until it is won, so leaving the game doesn't avoid the
// loss.
#pragma once

#include "engine/data/Enum.h"
#include "game/meta/events/BaseEventController.h"
#include "game/meta/events/strike/StrikeEventConfig.h"

namespace Zadodir {

class RewardItem;

// In `ProgressReset` the level that was begun last counts as lost, in `ProgressAdvance` as won, but
// `Progress` hasn't changed yet.
NAMED_ENUM(StrikeEventStateEnum, Introduction = 0, Active = 1, ProgressReset = 2, ProgressAdvance = 3,
           RewardPending = 4, EndNoReward = 5, Completed = 6, Invalid = -1)

struct StrikeEventState final : BaseEventState<StrikeEventStateEnum> {
    int32_t Progress = 0;  // levels won in a row
    int32_t AttemptCount = 1;

    static void Describe(Engine::Fields<StrikeEventState>& f);
};

class StrikeEventControllerState final : public BaseEventControllerState<StrikeEventState, StrikeEventInfo> {
public:
    // Both stay true for all later strike events.
    bool EventIntroductionShown = false, EventHintShown = false;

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
    using Balance = std::shared_ptr<const StrikeBalanceInfo>;  // keeps the whole config alive
    using Bundle = BundleDownloadManager::Bundle;
    using RewardItems = std::vector<std::shared_ptr<RewardItem>>;

    static constexpr int32_t UsualLevels = 5;

    int32_t LastProgress = 0;  // views animate the change from this progress to the saved one

    // ---- Progress
    int32_t CurrentProgress() const { return IsEventActive() ? SavedProgress() : 0; }
    int32_t SavedProgress() const;  // also valid while the time isn't known
    StrikeEventStateEnum CurrentEventState() const;
    std::string GetProgress() const { return "1_" + std::to_string(SavedProgress()); }  // for statistics
    int32_t AttemptCount() const;
    bool CanStartEvent() const;
    bool HasUnrewardedProgress() const;
    bool IsMaxProgress() const;
    bool IsEventIntroductionShown() const { return State->EventIntroductionShown; }
    bool IsEventHintShown() const { return State->EventHintShown; }

    // ---- Levels
    Balance GetCurrentEventBalance() const;
    std::vector<Balance> GetBalancesForEpisode(const std::string& episodeName) const;
    LevelId GetCurrentLevel() const;
    // The upgrade's level in the event level with this index; -1 stands for the next level to play. Returns 0
    // if that event level doesn't have the upgrade.
    int32_t GetUpgradeLevel(const std::string& upgradeName, int32_t levelIndex) const;

    // ---- Pictures
    std::vector<std::string> EventBundles() const override;
    std::vector<std::string> GetBundlesForEvent() const override;
    Engine::Promise<Bundle> GetContentBundleForCurrentEvent();
    Engine::Promise<Bundle> GetContentBundleForEpisode(const std::string& episodeName);

    // ---- The running event
    // Called when the kitchen begins to load, and by `OnLevelOpened`.
    void OnLevelStarted() { _isLevelRunning = true; }
    // From this call on, the level counts as lost until it is won.
    void OnLevelOpened();
    void OnLevelLeft() { _isLevelRunning = false; }
    void SetResetProgressState();
    void SetIncreaseProgressState();
    void TakeBackIncrease();
    void TryUpdateProgress();  // applies the last level's outcome
    void UpdateLastProgress() { LastProgress = SavedProgress(); }
    void CompleteIntroductionState();
    void OnEventHintShown();
    RewardItems GetRewardsForCurrentEvent() const;  // can include rewards from the blog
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

private:
    std::vector<RewardItemInfo> RewardInfos() const;
    void ApplyOutcome();
    void IncreaseProgress();

    bool _isLevelRunning = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
