// The types of the blog's tasks, why a task leaves its slot, and the features where the blog adds rewards.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

// The features to whose rewards the blog adds its own.
NAMED_ENUM_AS(BlogRewardPlaceType, .AnyCase().DefaultTo(Unknown).Empty(EpisodeLevels), EpisodeLevels = 0,
              RoomTasksProgress = 1, StrikeEvent = 2, SubscribersEvent = 3, Unknown = -1)
NAMED_ENUM_AS(BlogTaskType, .AnyCase().DefaultTo(Unknown).Empty(PlayLevels), PlayLevels = 0, WinLevels = 1,
              ServeDish = 2, ServeConcreteDish = 3, ServeCustomers = 4, ServeCustomersInEpisode = 5,
              ServeConcreteCustomerInEpisode = 6, ChangeImprovementVariant = 7,
              ChangeImprovementVariantInEpisode = 8, SpendCoins = 9, EarnCoins = 10, SpendRubies = 11,
              EarnRubies = 12, SpendEnergy = 13, EarnEnergy = 14, EarnPrestige = 15, PlayEvent = 16,
              WatchAds = 17, Login = 18, Unknown = -1)
// Tells why a task leaves its slot. `NotSkipped`: its cooldown is over.
NAMED_ENUM(BlogTaskCooldownSkipReason, NotSkipped = 0, AdWatched = 1, HardSpent = 2, TaskRefreshed = 3)

}  // namespace Zadodir
