// How all kitchens reward quick hands: likes, patience and the combo.
#pragma once

#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

// Both are parts of a visitor's patience.
struct BalanceInfo {
    float LikeThreshold = 0;     // who has waited less likes the meal
    float ServeWaitRestore = 0;  // what each served dish gives back

    static void Describe(Engine::Fields<BalanceInfo>& f);
};

struct ComboStepInfo {
    int32_t Money = 0;

    static void Describe(Engine::Fields<ComboStepInfo>& f);
};

struct ComboInfo {
    Tarvik::TimeDelta Cooldown;  // between two served dishes
    std::vector<ComboStepInfo> ComboSteps;

    static void Describe(Engine::Fields<ComboInfo>& f);
};

}  // namespace Zadodir
