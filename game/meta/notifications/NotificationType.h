// The occasions for notifications that call the player back to the game, such as full energy or a new event.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(NotificationType, .AnyCase(), TestNotification = 0, EnergyRestoredSmall = 1,
              EnergyRestoredAll = 2, NextDay = 3, DailyReward = 4, UpgradeDelivered = 5, ReturnToGame1 = 6,
              ReturnToGame2 = 7, ReturnToGame3 = 8, AdGiftAvailable = 9, SubscribersEventStarted = 10,
              SubscribersEventEndSoon = 11, StrikeEventStarted = 12, TournamentStartedDishes = 13,
              TournamentEndSoonDishes = 14, TournamentStartedVisitors = 15, TournamentEndSoonVisitors = 16,
              SpecialOfferStarted = 17, SpecialOfferEndSoon = 18, Unknown = -1)

}  // namespace Zadodir
