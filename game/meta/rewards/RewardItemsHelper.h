// Questions about kinds of rewards.
#pragma once

#include "game/meta/rewards/RewardItemType.h"

namespace Zadodir {

class RewardItemsHelper {
public:
    // The kind of the place in the HUD to which such a reward flies.
    static constexpr RewardItemType ConvertToFlyingRewardType(RewardItemType type) {
        switch (type) {
            case RewardItemType::EndlessBooster:
                return RewardItemType::Booster;
            case RewardItemType::EndlessEnergy:
                return RewardItemType::Energy;
            case RewardItemType::AvatarFrame:
            case RewardItemType::Visitor:
                return RewardItemType::Avatar;
            default:
                return type;
        }
    }
};

}  // namespace Zadodir
