// What a kind of level does at its start and end, and where the player comes from and goes to.
#pragma once

#include "game/kitchen/level/LevelController.h"

namespace Zadodir {

class ILevelProcessor {
public:
    using RewardItems = LevelController::RewardItems;

    virtual ~ILevelProcessor() = default;

    virtual bool ContinueOnWin(const LevelId& levelId) const = 0;  // offer the next one at once
    virtual bool CanStartLevel(const LevelId& levelId) const = 0;
    virtual bool UserCanBuyUpgrades() const = 0;

    virtual void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& boosters) = 0;
    virtual void OnKitchenOpened() {}  // the level begins
    virtual void OnGoalReached() {}    // it is won from here on
    virtual void OnGoalLost() {}       // or not, since a limit was broken
    virtual void FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                             const RewardItems& additionalReward, LevelLimitType levelLostLimit) = 0;
    virtual void ReturnFromLevel(const LevelId& levelId) = 0;

    // Whether leaving costs something that the player has to be told, and the window that does so.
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

// Pays by the number of dishes instead of what was earned.
class PrestigeLevelProcessor final : public NormalLevelProcessor {
protected:
    void AddLevelReward(const LevelId& levelId, const RewardItems& additionalReward) override;
};

}  // namespace Zadodir
