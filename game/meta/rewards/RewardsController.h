// Rewards that the player has won.
#pragma once

#include "game/core/state/BaseStateController.h"
#include "game/meta/rewards/RewardItem.h"

namespace Zadodir {

class RewardsControllerState final : public BaseState {};

class RewardsController final : public StateControllerOf<RewardsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Items = std::vector<std::shared_ptr<RewardItem>>;

    std::shared_ptr<RewardItem> ConvertRewardInfoToRewardItem(const RewardItemInfo& info,
                                                              const std::string& source = "") const;
    Items ConvertRewardInfosToRewardItems(const std::vector<RewardItemInfo>& infos, const std::string& source,
                                          DifficultyGrade grade) const;

    void ReceiveRewards(const Items& items);
    void ReceiveRewards(const std::vector<RewardItemInfo>& infos, const std::string& source);
};

}  // namespace Zadodir
