// How generated levels are tuned. There is one record for all kitchens; a kitchen has its own, and one more for its
// prestige levels, with only the values that differ there.
#pragma once

#include <cmath>

#include "engine/data/Type.h"

namespace Zadodir {

struct AutobalanceInfo {
    static constexpr float UnsetFloat = NAN;
    static constexpr int32_t UnsetInt = INT32_MIN;

    // ---- Difficulty
    float DifficultyInit = UnsetFloat;
    float DifficultyMin = UnsetFloat;
    float DifficultyMax = UnsetFloat;
    float DifficultyStepSize = UnsetFloat;
    float WaveHeightCoeff = UnsetFloat;  // of the waves in which visitors come
    float HardLevelChance = UnsetFloat;  // that a lost level is no easier the next time
    float HardLevelChanceHard = UnsetFloat;
    int32_t SuperhardOffset = UnsetInt;  // steps that such levels may go beyond the maximum
    float WaitMultiplier = UnsetFloat;   // patience in spawn intervals
    int32_t SavedSteps = UnsetInt;       // how many won levels count

    // ---- Steps that a level begins with, by target; "Time" stands for levels with a clock
    int32_t StepsHandicapDishes = UnsetInt, StepsHandicapDishesTime = UnsetInt;
    int32_t StepsHandicapLikes = UnsetInt, StepsHandicapLikesTime = UnsetInt;
    int32_t StepsHandicapMoney = UnsetInt, StepsHandicapMoneyTime = UnsetInt;

    float LikesCoef = UnsetFloat;          // visitors for each like that is wanted
    float DenOrderVariation = UnsetFloat;  // of the dishes a visitor orders
    float SpawnVariation = UnsetFloat;     // without effect: configs may have it

    // ---- Combo
    float ComboMoneyMin = UnsetFloat, ComboMax = UnsetFloat;
    float ComboCoef = UnsetFloat;
    float ComboTimedMult = UnsetFloat;

    // ---- New foods and machines are asked for more often
    float MaxFocus = UnsetFloat;
    float FocusFood = UnsetFloat, FocusMachine = UnsetFloat;
    int32_t FocusLength = UnsetInt;  // for so many levels
    float FocusDecayCoef = UnsetFloat;
    float OrderQueueRand = UnsetFloat;  // chance that a dish is ordered after all others

    // ---- Curves: a + b * tanh(...), with c and d for its middle and steepness
    float ATapTime = UnsetFloat, BTapTime = UnsetFloat, CTapTime = UnsetFloat, DTapTime = UnsetFloat;
    float DenOrderA = UnsetFloat, DenOrderB = UnsetFloat, DenOrderC = UnsetFloat, DenOrderD = UnsetFloat;

    // ---- Visitors beyond those that the goal needs
    int32_t MinExtraVisitorsPoints = UnsetInt, MaxExtraVisitorsPoints = UnsetInt;
    int32_t MinExtraVisitorsDishes = UnsetInt, MaxExtraVisitorsDishes = UnsetInt;
    int32_t MinExtraVisitorsLikes = UnsetInt, MaxExtraVisitorsLikes = UnsetInt;
    int32_t MinExtraVisitorsPointsTime = UnsetInt, MaxExtraVisitorsPointsTime = UnsetInt;
    int32_t MinExtraVisitorsDishesTime = UnsetInt, MaxExtraVisitorsDishesTime = UnsetInt;
    int32_t MinExtraVisitorsLikesTime = UnsetInt, MaxExtraVisitorsLikesTime = UnsetInt;

    float ModifiedDishesCoef = UnsetFloat;  // largest share of dishes that easy ones replace
    float NoTimerCoef = UnsetFloat;  // time of a dish that nothing cooks, as a part of the quickest other
    float ComboExtender = UnsetFloat;
    float MinTimePerOne = UnsetFloat;     // seconds for a dish where nothing is cooked at all
    int32_t SimplifierOffset = UnsetInt;  // losses before a level gets simpler

    static void Describe(Engine::Fields<AutobalanceInfo>& f);
};

}  // namespace Zadodir
