// Enumerations for kitchen upgrades: their groups, events for dialogs, and what the player has seen.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(UpgradesGroup, None = 0, Recommended = 1, Money = 2, Time = 3)
NAMED_ENUM_AS(UpgradeDialogEventType, .AnyCase(), RecommendedTabClick = 0, MoneyTabClick = 1,
              TimeTabClick = 2, PuzzleTabClick = 3, LockUpgradeItemClick = 4, DeliveredUpgradeItemClick = 5,
              NotMaxMoneyUpgradeItemClick = 6, NotMaxTimeUpgradeItemClick = 7, MaxUpgradeItemClick = 8,
              CompleteUpgrade = 9, CompleteUpgradeMachine = 10, MaxUpgradeMachine = 11, MaxUpgradeFood = 12,
              OpenFirstPuzzleChunk = 13, OpenPenultimatePuzzleChunk = 14, UpgradeAllFoods = 15,
              UpgradeAllMachines = 16, UpgradeAll = 17, ConcreteUpgradeItemClick = 18, PuzzleComplete = 19,
              Unknown = -1)

// What the player has seen of an upgrade, in the kitchen or in the upgrades window.
NAMED_ENUM(UpgradeMark, PuzzleChunk, UpgradeInRestaurant, UpgradeInWindow, UnlockInUpgradeItem,
           UnlockInPuzzle, StateChangingInPuzzle, StateChangingInUpgradePanel)

}  // namespace Zadodir
