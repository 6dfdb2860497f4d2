// The rules for the strike event's levels. A lost level resets the progress in the event.
#pragma once

#include "game/kitchen/level/LevelProcessor.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

// Fired instead of `LevelFinished` when a level of the event is lost or given up.
struct StrikeLevelLost {
    LevelFinished End;
};

class StrikeLevelProcessor final : public ILevelProcessor {
public:
    bool ContinueOnWin(const LevelId&) const override { return false; }
    bool CanStartLevel(const LevelId& levelId) const override;
    bool UserCanBuyUpgrades() const override { return false; }
    void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& boosters) override;
    void OnKitchenOpened() override;
    void OnGoalReached() override;
    void OnGoalLost() override;
    void FinishLevel(const LevelId& levelId, bool win, LevelFinishReason finishReason,
                     const RewardItems& additionalReward, LevelLimitType levelLostLimit) override;
    void ReturnFromLevel(const LevelId& levelId) override;
    bool ShouldWarnOnFail(const LevelId& levelId) const override;
    bool ShowProgressLoseWindow(BoosterType suggestedBooster, Engine::Ref<ILoseByLimitFixable> fixable,
                                LevelLimitType limit) override;
};

}  // namespace Zadodir
