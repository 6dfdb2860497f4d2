// States of food, moods of guests, goals of levels, boosters, and other enumerations for the kitchen.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

// `Free` is the state of a place without food.
NAMED_ENUM(CookingState, Raw = 0, Ready = 1, Burnt = 2, Free = -1)
NAMED_ENUM(TimerType, Regular = 0, Burning = 1, Freezing = 2)
// The animation of a food provider that is asked for food.
NAMED_ENUM(ProviderAnimationType, None = 0, Punch = 1, Custom = 2)

NAMED_ENUM_AS(VisitorType, .AnyCase(), Default = 0, Special = 1, Premium = 2, PremiumExternal = 3,
              EndEpisodeOnly = 99, Unknown = -1)
NAMED_ENUM(VisitorEmotionType, idle = 0, happy = 1, wait = 2, angry = 3, noEmotion = -1)

// `LevelType` says whether a level has a clock or a number of guests, `LevelTarget` what its goal counts, and
// `LevelLimitType` what must not happen in it.
NAMED_ENUM_AS(LevelType, .AnyCase(), Time = 0, Visitors = 1, Unknown = -1)
NAMED_ENUM_AS(LevelTarget, .AnyCase(), money = 0, like = 1, dish = 2, Unknown = -1)
NAMED_ENUM_AS(LevelLimitType, .AnyCase().DefaultTo(Unknown).Empty(burn), burn = 0, visitor = 1, trash = 2,
              nonLimit = 3, Unknown = -1)
NAMED_ENUM(LevelFinishReason, LevelWon = 0, LevelLost = 1, PlayerLeft = 2, Cheat = 3, ClosedApp = 4)
NAMED_ENUM_AS(DifficultyGrade, .AnyCase().Empty(Normal), Easy = 0, Normal = 1, Hard = 2, SuperHard = 3)

NAMED_ENUM_AS(BoosterType, .AnyCase(), NoOvercook = 0, DoubleIncome = 1, InstantCooking = 2,
              AdditionalTime = 4, AdditionalVisitors = 5, SecondChance = 6, Waiter = 7, TastyTime = 8,
              AdVisitor = 9, AdTime = 10, None = -1)

}  // namespace Zadodir
