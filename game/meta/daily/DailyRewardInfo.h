// What the player gets for coming back: each day of a week, and at four points of a month.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct DailyRewardInfo {
    LevelId OpenAfterLevel;                         // nobody gets anything before
    std::vector<SingleRewardPool> DailyRewards;     // one for each day of the week, in their order
    std::vector<MultipleRewardPool> WeeklyRewards;  // for the points of the month; Index is the day of each

    static void Describe(Engine::Fields<DailyRewardInfo>& f);
};

}  // namespace Zadodir
