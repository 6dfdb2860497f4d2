#include "game/meta/rewards/RewardPools.h"

#include <gtest/gtest.h>

#include "tests/support/ScriptedRandom.h"

using namespace Zadodir;
using enum RewardItemType;

namespace {

using Pool = std::vector<WeightedRewardItemInfo>;

std::string Drawn(const Pool& pool, std::initializer_list<double> draws,
                  const std::vector<RewardItemInfo>& skipped = {}) {
    ScriptedRandom chance(draws);
    const RewardItemInfo* reward = SingleRewardPool::GetRandomReward(pool, skipped);
    return reward ? reward->Name + std::to_string(reward->Value) : "none";
}

}  // namespace

TEST(RewardPools, DrawByWeightAndPassOverWhatIsThere) {
    const Pool pool{{{"Soft", Currency, 100}, 1}, {{"Hard", Currency, 5}, 3}};
    EXPECT_EQ(Drawn(pool, {0.2}), "Soft100");
    EXPECT_EQ(Drawn(pool, {0.3}), "Hard5");
    EXPECT_EQ(Drawn(pool, {0.2}, {{"Soft", Currency, 7}}), "Hard5") << "however much of it there is";
    EXPECT_EQ(Drawn(pool, {0.2}, {{"Soft", Booster, 100}}), "Soft100");

    const std::initializer_list<double> ten{0.9, 0.9, 0.9, 0.9, 0.9, 0.9, 0.9, 0.9, 0.9, 0.9};
    EXPECT_EQ(Drawn(pool, ten, {{"Hard", Currency, 1}}), "Hard5") << "nothing else came up";
    EXPECT_EQ(Drawn({{{"Soft", Currency, 1}, 0}, {{"Hard", Currency, 1}, 0}}, {0.7}), "Soft1");
    EXPECT_EQ(Drawn({}, {}), "none");
}

TEST(RewardPools, GiveSeveralDifferentRewards) {
    Engine::Random chance(7);
    MultipleRewardPool pool;
    pool.Rewards = {{{"Soft", Currency, 100}, 10}, {{"Soft", Currency, 500}, 1}, {{"Waiter", Booster, 1}, 5}};
    for (const auto& [count, expected] : {std::pair(0, 0u), {-1, 0}, {2, 2}, {3, 3}, {8, 3}}) {
        pool.RewardCount = count;
        for (int i = 0; i < 20; ++i) {
            const std::vector<WeightedRewardItemInfo> rewards = pool.GetRewards();
            ASSERT_EQ(rewards.size(), expected) << count;
            int sum = 0;
            for (const RewardItemInfo& reward : rewards) sum += reward.Value;
            EXPECT_TRUE(expected < 3 || sum == 601) << "each entry once";
        }
    }
}
