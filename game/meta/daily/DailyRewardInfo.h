// The daily rewards of the config: for each day of a week, and for four points of a month.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct DailyRewardInfo {
    LevelId OpenAfterLevel;
    std::vector<SingleRewardPool> DailyRewards;
    std::vector<MultipleRewardPool> WeeklyRewards;  // for the points of the month; `Index` is the day

    static void Describe(Engine::Fields<DailyRewardInfo>& f);
};

}  // namespace Zadodir
