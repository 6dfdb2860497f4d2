// Lists the things that players can get as a reward, such as boosters, energy, money or an avatar.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(RewardItemType, .AnyCase(), Booster = 0, UpgradePoint = 1, Currency = 2, EndlessBooster = 3,
              Energy = 4, EndlessEnergy = 5, Avatar = 6, NoAds = 7, AvatarFrame = 8, Visitor = 9, BlogXp = 10,
              Unknown = -1)

}  // namespace Zadodir
