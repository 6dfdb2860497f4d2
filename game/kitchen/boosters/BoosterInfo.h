// What a booster costs, when it is there and how long it lasts. Boosters are owned in parts: several make a whole one.
#pragma once

#include "engine/data/Type.h"
#include "game/core/basics/KitchenTypes.h"

namespace Zadodir {

// Used while the level runs, for a while.
constexpr bool IsInLevelBooster(BoosterType type) {
    return type == BoosterType::Waiter || type == BoosterType::TastyTime;
}
// Chosen before the level begins, and works until its end.
constexpr bool IsTakenAlong(BoosterType type) {
    return type == BoosterType::NoOvercook || type == BoosterType::DoubleIncome ||
           type == BoosterType::InstantCooking;
}
// Undoes a loss. It works at once and is not among the level's active boosters.
constexpr bool IsAdditionalBooster(BoosterType type) {
    return type == BoosterType::AdditionalTime || type == BoosterType::AdditionalVisitors ||
           type == BoosterType::SecondChance || type == BoosterType::AdVisitor || type == BoosterType::AdTime;
}
// Seconds or guests that come to a level which has run out of them.
constexpr int32_t AddedBy(BoosterType type) {
    switch (type) {
        case BoosterType::AdditionalTime:
            return 30;
        case BoosterType::AdTime:
            return 15;
        case BoosterType::AdditionalVisitors:
            return 3;
        case BoosterType::AdVisitor:
            return 1;
        default:
            return 0;
    }
}

struct BoosterInfo {
    BoosterType Type = BoosterType::NoOvercook;
    int32_t OpenLevel = 0;   // finished levels that unlock it
    int32_t PartsCount = 1;  // of a whole one
    int32_t PackCount = 3;
    int32_t BoosterPrice = 10;      // of a pack, in hard currency
    int32_t MomentOfNeedPrice = 0;  // the same after a loss; 0: no different
    int32_t MomentOfNeedPackCount = 0;
    int32_t Time = 0;  // seconds; 0: for the rest of the level

    int32_t GetPackCount(bool isMomentOfNeed) const;
    int32_t GetPackPrice(bool isMomentOfNeed) const;
    int32_t GetPackParts(bool isMomentOfNeed) const;
    int32_t GetSinglePrice() const { return BoosterPrice / GetPackCount(false); }
    int32_t GetWholeCount(int32_t parts) const { return PartsCount == 0 ? 0 : parts / PartsCount; }
    float GetCount(int32_t parts) const;

    static void Describe(Engine::Fields<BoosterInfo>& f);
};

}  // namespace Zadodir
