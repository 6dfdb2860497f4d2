#include "game/meta/rewards/RewardPools.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Engine::Fields;

// `GetRandomReward` draws at most this often to find a reward that isn't in its `skipList`.
static constexpr int Passes = 10;

void WeightedRewardItemInfo::Describe(Fields<WeightedRewardItemInfo>& f) {
    f.Base<RewardItemInfo>();
    f.Element("weighted_reward_item");
    f.Value("weight", &WeightedRewardItemInfo::Weight).Json("Weight");
}

void SingleRewardPool::Describe(Fields<SingleRewardPool>& f) {
    f.Element("reward_pool");
    f.Value("index", &SingleRewardPool::Index);
    f.List("reward", &SingleRewardPool::Rewards);
}

void MultipleRewardPool::Describe(Fields<MultipleRewardPool>& f) {
    f.Base<SingleRewardPool>();
    f.Element("pool");
    f.Value("reward_count", &MultipleRewardPool::RewardCount);
}

void LevelTypeRewardPool::Describe(Fields<LevelTypeRewardPool>& f) {
    f.Base<SingleRewardPool>();
    f.Element("pool");
    f.Value("level_type", &LevelTypeRewardPool::LevelType);
}

bool SingleRewardPool::IsRewardListContainsSameTypeItem(const std::vector<RewardItemInfo>& skipList,
                                                        const RewardItemInfo& item) {
    return item.Type != RewardItemType::Unknown &&
           std::ranges::any_of(skipList, [&](const auto& each) { return each.IsEqualType(item); });
}

const WeightedRewardItemInfo* SingleRewardPool::GetRandomReward(
    const std::vector<WeightedRewardItemInfo>& rewardPool, const std::vector<RewardItemInfo>& skipList) {
    if (rewardPool.empty()) return nullptr;
    float total = 0;
    for (const WeightedRewardItemInfo& reward : rewardPool) total += static_cast<float>(reward.Weight);
    const WeightedRewardItemInfo* skipped = nullptr;
    for (int pass = 0; pass < Passes; ++pass) {
        const float drawn = Engine::Random::Current().Float(0, total);
        float passed = 0;
        for (const WeightedRewardItemInfo& reward : rewardPool) {
            passed += static_cast<float>(reward.Weight);
            if (drawn > passed) continue;
            if (!IsRewardListContainsSameTypeItem(skipList, reward)) return &reward;
            skipped = &reward;
        }
    }
    if (!skipped)
        Tarvik::Log::TraceError(GameLogTag::Gameplay,
                                "RewardPool.GetRandomReward: Unexpected scenario. Can't get random reward");
    return skipped;
}

std::vector<WeightedRewardItemInfo> MultipleRewardPool::GetRewards() const {
    std::vector<WeightedRewardItemInfo> candidates = Rewards, chosen;
    const auto draws = std::min<int64_t>(std::ssize(Rewards), RewardCount);
    for (int64_t i = 0; i < draws; ++i) {
        const WeightedRewardItemInfo* drawn = GetRandomReward(candidates, {chosen.begin(), chosen.end()});
        if (!drawn) continue;
        chosen.push_back(*drawn);
        candidates.erase(candidates.begin() + (drawn - candidates.data()));
    }
    return chosen;
}

}  // namespace Zadodir
