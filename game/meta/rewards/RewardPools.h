// Lists from which rewards are drawn at random, according to their weights.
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

    // Tries to avoid rewards with the type and name of one in `skipList`. Null for an empty pool.
    static const WeightedRewardItemInfo* GetRandomReward(
        const std::vector<WeightedRewardItemInfo>& rewardPool,
        const std::vector<RewardItemInfo>& skipList = {});
    static bool IsRewardListContainsSameTypeItem(const std::vector<RewardItemInfo>& skipList,
                                                 const RewardItemInfo& item);

    static void Describe(Engine::Fields<SingleRewardPool>& f);
};

struct MultipleRewardPool : SingleRewardPool {
    int32_t RewardCount = 1;

    // Returns up to `RewardCount` random rewards, each entry at most once.
    std::vector<WeightedRewardItemInfo> GetRewards() const;

    static void Describe(Engine::Fields<MultipleRewardPool>& f);
};

struct LevelTypeRewardPool : SingleRewardPool {
    LevelTarget LevelType = LevelTarget::money;

    static void Describe(Engine::Fields<LevelTypeRewardPool>& f);
};

}  // namespace Zadodir
