// The player's blog: its tasks, followers and level.
#pragma once

#include "game/core/state/BaseStateController.h"
#include "game/meta/blog/BlogTypes.h"
#include "game/meta/rewards/RewardItemInfo.h"

namespace Zadodir {

class BlogControllerState final : public BaseState {};

class BlogController final : public StateControllerOf<BlogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    std::vector<RewardItemInfo> GetRewardsForPlace(BlogRewardPlaceType) const { return {}; }
};

}  // namespace Zadodir
