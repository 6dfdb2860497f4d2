// Target for flying likes in a kitchen, where the blog's own button is missing.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class KitchenLikesUI final : public FlyingRewardTarget {
public:
    RewardItemType Type() const override { return RewardItemType::BlogXp; }

    static void Describe(Engine::Fields<KitchenLikesUI>& f) { f.Base<FlyingRewardTarget>(); }
};

}  // namespace Zadodir
