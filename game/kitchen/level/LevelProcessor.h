// Processors handle what differs between normal, prestige and event levels, such as the rewards and the scene
// that follows.
#pragma once

#include "game/kitchen/level/LevelController.h"

namespace Zadodir {

class ILevelProcessor {
public:
    using RewardItems = LevelController::RewardItems;

    virtual ~ILevelProcessor() = default;

    // True if the player needn't return to the room before the next level.
    virtual bool ContinueOnWin(const LevelId& levelId) const = 0;
    virtual bool CanStartLevel(const LevelId& levelId) const = 0;
    virtual bool UserCanBuyUpgrades() const = 0;

    virtual void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& boosters) = 0;
    virtual void OnKitchenOpened() {}
    virtual void OnGoalReached() {}  // from now on the level counts as won
    virtual void OnGoalLost() {}     // a broken limit has undone the win
    virtual void FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                             const RewardItems& additionalReward, LevelLimitType levelLostLimit) = 0;
    virtual void ReturnFromLevel(const LevelId& levelId) = 0;

    // ShouldWarnOnFail is true if a loss would reset the player's progress in an event.
    // ShowProgressLoseWindow opens the window that warns of it.
    virtual bool ShouldWarnOnFail(const LevelId& levelId) const = 0;
    virtual bool ShowProgressLoseWindow(BoosterType suggestedBooster,
                                        Engine::Ref<ILoseByLimitFixable> fixable, LevelLimitType limit) = 0;
};

class NormalLevelProcessor : public ILevelProcessor {
public:
    bool ContinueOnWin(const LevelId& levelId) const override;
    bool CanStartLevel(const LevelId& levelId) const override;
    bool UserCanBuyUpgrades() const override { return true; }
    void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& boosters) override;
    void FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                     const RewardItems& additionalReward, LevelLimitType levelLostLimit) override;
    void ReturnFromLevel(const LevelId& levelId) override;
    bool ShouldWarnOnFail(const LevelId&) const override { return false; }
    bool ShowProgressLoseWindow(BoosterType, Engine::Ref<ILoseByLimitFixable>, LevelLimitType) override {
        return false;
    }

protected:
    virtual void AddLevelReward(const LevelId& levelId, const RewardItems& additionalReward);

private:
    static bool IsContinueUnlocked();
};

// Instead of the earned money, pays fixed rewards, and medals for the served dishes.
class PrestigeLevelProcessor final : public NormalLevelProcessor {
protected:
    void AddLevelReward(const LevelId& levelId, const RewardItems& additionalReward) override;
};

}  // namespace Zadodir
