// Lists of rewards from which some are drawn by chance, each as often as its weight says.
#pragma once

#include <vector>

#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

struct WeightedRewardItemInfo : RewardItemInfo {
    int32_t Weight = 1;

    static void Describe(Engine::Fields<WeightedRewardItemInfo>& f);
};

struct SingleRewardPool {
    int32_t Index = 0;
    std::vector<WeightedRewardItemInfo> Rewards;

    // Keeps away from kinds that are to be skipped as long as there are others. None for an empty pool.
    static const WeightedRewardItemInfo* GetRandomReward(
        const std::vector<WeightedRewardItemInfo>& rewardPool,
        const std::vector<RewardItemInfo>& skipList = {});
    static bool IsRewardListContainsSameTypeItem(const std::vector<RewardItemInfo>& skipList,
                                                 const RewardItemInfo& item);

    static void Describe(Engine::Fields<SingleRewardPool>& f);
};

struct MultipleRewardPool : SingleRewardPool {
    int32_t RewardCount = 1;

    std::vector<WeightedRewardItemInfo> GetRewards() const;  // so many, each entry at most once

    static void Describe(Engine::Fields<MultipleRewardPool>& f);
};

struct LevelTypeRewardPool : SingleRewardPool {
    LevelTarget LevelType = LevelTarget::money;  // of the levels that it is for

    static void Describe(Engine::Fields<LevelTypeRewardPool>& f);
};

}  // namespace Zadodir
