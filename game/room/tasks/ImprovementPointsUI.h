// The counter of the player's stars in the HUD, to which earned stars fly.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class TextWrapper;
struct TaskPointsChanged;

class ImprovementPointsUI : public FlyingRewardTarget, public IRewardCounterUi {
public:
    RewardItemType Type() const override { return RewardItemType::UpgradePoint; }
    virtual int32_t TaskPoints() const;

    void Init() override;
    void SetupCounterAnimation(int changeAmount) override;
    void StartAnimation() override;

private:
    void OnPointsChanged(const TaskPointsChanged& e);
    void ShowPoints(int32_t points);

    Engine::Ref<TextWrapper> _counter;
};

}  // namespace Zadodir
