// Constants for the score of DifficultyIntegralController.
#pragma once

#include <cstdint>

#include "engine/data/Enum.h"

namespace Zadodir::Difficulty {

NAMED_ENUM(DifficultyMode, Normal = 0, Hard = 100, SuperHard = 200, Easy = -100, SuperEasy = -200,
           NoOpen = -1)

// The changes of the score, by their reasons; BehaviorChange makes exceptions of Reset and FailMoreThen3.
// "Props" are boosters, "Gm" are testers.
NAMED_ENUM(BehaviorIntegral, Reset = 0, Pass = 20, PropsPass = 10, Pass5 = 50, Fail = -30, PropsFail = -50,
           ReliveFail = -80, FailMoreThen3 = -100, OfflineHours = -50, NextDayFirstFail = -100,
           TwoDaysLoginAgain = -200, GmAdd10 = 10, GmSub10 = -10, GmAdd50 = 50, GmSub50 = -50)

// How much the score would change levels if it were in use.
struct EffectConstants {
    int32_t HardGameLimitPercent = -10;
    int32_t EasyGameLimitPercent = 10;
    int32_t SuperHardGoldGoalPercent = 20;
    int32_t SuperHardHeardNum = 3;
    int32_t SuperHardDishesNum = 3;
    int32_t TimesHardPersonWaitTimePercent = -10;
    int32_t TimesEasyPersonWaitTimePercent = -20;
    int32_t TimesHardPersonSpawnTimePercent = -30;
    int32_t ExtraFoodPrice = 2;
    int32_t FoodCombiSubNum = 1;
};

struct DifficultyGMConfig {
    static inline EffectConstants Effects{.TimesEasyPersonWaitTimePercent = 20};
};

// The scores at which the DifficultyMode changes. The publisher's config can replace them.
struct DifficultyBands {
    int32_t CeilingIntegral = 200, UpIntegral = 100, DownIntegral = -100, BottomIntegral = -200;
};

struct DifficultyConfig {
    static constexpr const char* DefaultRemoteCfgOpenLimit =
        "Daybreak/15/1,FrostBar/15/1,GreenBowl/15/1,Trattoria/15/1,Harbour/15/1,FilmDiner/15/1,SandTerrace/"
        "15/1";
    static constexpr const char* DefaultRemoteCfgIntegral = "100/200/-100/-200";
    static constexpr const char* SCKey_OpenLimit = "gqsjn";
    static constexpr const char* SCKey_Integral = "gqsjnjf";

    static inline DifficultyBands Limits;

    static const EffectConstants& Effects();  // DifficultyGMConfig::Effects if testers have switched them on
};

}  // namespace Zadodir::Difficulty
