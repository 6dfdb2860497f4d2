#include "game/meta/daily/DailyRewardInfo.h"

namespace Zadodir {

void DailyRewardInfo::Describe(Engine::Fields<DailyRewardInfo>& f) {
    f.Value("open_after_level", &DailyRewardInfo::OpenAfterLevel);
    f.List("reward_pool", &DailyRewardInfo::DailyRewards).Parent("daily_reward_pools");
    f.List("pool", &DailyRewardInfo::WeeklyRewards).Parent("monthly_reward_pools");
}

}  // namespace Zadodir
