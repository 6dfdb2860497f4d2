// The settings for likes, patience and combos that all kitchens share.
#pragma once

#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

// Fractions of a guest's patience.
struct BalanceInfo {
    float LikeThreshold = 0;     // a guest who has waited less gives a like
    float ServeWaitRestore = 0;  // restored by each dish of an order but the last

    static void Describe(Engine::Fields<BalanceInfo>& f);
};

struct ComboStepInfo {
    int32_t Money = 0;

    static void Describe(Engine::Fields<ComboStepInfo>& f);
};

struct ComboInfo {
    Tarvik::TimeDelta Cooldown;  // longest time between two dishes of a combo
    std::vector<ComboStepInfo> ComboSteps;

    static void Describe(Engine::Fields<ComboInfo>& f);
};

}  // namespace Zadodir
