// The kinds of adverts, and the occasions on which the game offers or shows them, such as the end of a level.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(AdType, .AnyCase(), Rewarded = 0, Interstitial = 1, Unknown = -1)

NAMED_ENUM(AdPlacementType, Energy = 0, DoubleReward = 1, UpgradeSkip = 2, PreLevelBoost = 3,
           PostLevelBoost = 4, SponsorChest = 5, InterstitialEndOfLevel = 6, TaskWindowReward = 7,
           BlogTaskSkip = 8, BlogTaskGetX2Reward = 9, BlogTaskCooldownSkip = 10)

}  // namespace Zadodir
