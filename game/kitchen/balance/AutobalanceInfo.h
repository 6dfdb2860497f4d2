// The settings of generated levels. One record is for all kitchens. A kitchen can have a record of its own
// with the values that differ, and another one for its prestige levels.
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
    float WaveHeightCoeff = UnsetFloat;  // the higher, the more the times between guests vary
    float HardLevelChance = UnsetFloat;  // chance that a level that was lost before does not get easier
    float HardLevelChanceHard = UnsetFloat;
    int32_t SuperhardOffset = UnsetInt;  // by how many steps super-hard levels may exceed DifficultyMax
    float WaitMultiplier = UnsetFloat;   // the higher, the more patient the guests are
    int32_t SavedSteps = UnsetInt;       // limits how many difficulties AutobalanceState keeps

    // ---- Steps that are subtracted from a level's difficulty, by target; "Time" is for levels with a clock
    int32_t StepsHandicapDishes = UnsetInt, StepsHandicapDishesTime = UnsetInt;
    int32_t StepsHandicapLikes = UnsetInt, StepsHandicapLikesTime = UnsetInt;
    int32_t StepsHandicapMoney = UnsetInt, StepsHandicapMoneyTime = UnsetInt;

    float LikesCoef = UnsetFloat;          // guests for each like of the goal
    float DenOrderVariation = UnsetFloat;  // the average number of dishes in an order varies by up to this
    float SpawnVariation = UnsetFloat;     // unused, though configs set it

    // ---- Combo
    float ComboMoneyMin = UnsetFloat, ComboMax = UnsetFloat;
    float ComboCoef = UnsetFloat;
    float ComboTimedMult = UnsetFloat;

    // ---- New foods and machines are ordered more often
    float MaxFocus = UnsetFloat;
    float FocusFood = UnsetFloat, FocusMachine = UnsetFloat;
    int32_t FocusLength = UnsetInt;  // for how many levels a food or machine counts as new
    float FocusDecayCoef = UnsetFloat;
    // Chance that a dish is added at the end of the list of dishes, instead of at a random place.
    float OrderQueueRand = UnsetFloat;

    // ---- Two curves: the seconds for a tap, and the dishes in an order; see BalanceCurve
    float ATapTime = UnsetFloat, BTapTime = UnsetFloat, CTapTime = UnsetFloat, DTapTime = UnsetFloat;
    float DenOrderA = UnsetFloat, DenOrderB = UnsetFloat, DenOrderC = UnsetFloat, DenOrderD = UnsetFloat;

    // ---- Guests in addition to those needed for the goal: Min at first, up to Max after lost attempts
    int32_t MinExtraVisitorsPoints = UnsetInt, MaxExtraVisitorsPoints = UnsetInt;
    int32_t MinExtraVisitorsDishes = UnsetInt, MaxExtraVisitorsDishes = UnsetInt;
    int32_t MinExtraVisitorsLikes = UnsetInt, MaxExtraVisitorsLikes = UnsetInt;
    int32_t MinExtraVisitorsPointsTime = UnsetInt, MaxExtraVisitorsPointsTime = UnsetInt;
    int32_t MinExtraVisitorsDishesTime = UnsetInt, MaxExtraVisitorsDishesTime = UnsetInt;
    int32_t MinExtraVisitorsLikesTime = UnsetInt, MaxExtraVisitorsLikesTime = UnsetInt;

    // In levels that count dishes against a clock, up to this many dishes per guest are replaced by frequent
    // ones after many lost attempts.
    float ModifiedDishesCoef = UnsetFloat;
    // Time for a dish that isn't cooked, as a fraction of the time for the quickest cooked one.
    float NoTimerCoef = UnsetFloat;
    float ComboExtender = UnsetFloat;
    float MinTimePerOne = UnsetFloat;  // seconds per dish if no dish is cooked
    // AdditionalSimplificationGenerator acts once there are more losses than the level's Steps plus this.
    int32_t SimplifierOffset = UnsetInt;

    static void Describe(Engine::Fields<AutobalanceInfo>& f);
};

}  // namespace Zadodir
