// The place in the kitchen's HUD to which earned blog experience flies.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class KitchenLikesUI final : public FlyingRewardTarget {
public:
    RewardItemType Type() const override { return RewardItemType::BlogXp; }

    static void Describe(Engine::Fields<KitchenLikesUI>& f) { f.Base<FlyingRewardTarget>(); }
};

}  // namespace Zadodir
