// Levels of the strike event: a loss costs the whole chain, and the way back leads to the event's scene.
#pragma once

#include "game/kitchen/level/LevelProcessor.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

// A round was lost or given up. That moves nothing which a LevelFinished would: only statistics hear of it, and the
// light on a broken limit.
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
