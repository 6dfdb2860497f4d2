// Tells to which element of the HUD a reward flies when the player gets it.
#pragma once

#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

class RewardItemsHelper {
public:
    // The type of the HUD element to which rewards of `type` fly.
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

    static bool HasSameRewardView(const RewardItemInfo& info, const std::string& name, RewardItemType type) {
        return ConvertToFlyingRewardType(type) == info.Type &&
               (type != RewardItemType::Currency || info.Name == name);
    }
    static bool HasSameRewardView(const RewardItemInfo& info, const RewardItemInfo& other) {
        return HasSameRewardView(info, other.Name, other.Type);
    }
};

}  // namespace Zadodir
