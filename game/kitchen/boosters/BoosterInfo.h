// Settings of a booster: its price, its unlocking and its duration. Players own parts of boosters, and
// PartsCount parts make a whole one.
#pragma once

#include "engine/data/Type.h"
#include "game/core/basics/KitchenTypes.h"

namespace Zadodir {

// Boosters that the player starts with a button on the kitchen's HUD.
constexpr bool IsInLevelBooster(BoosterType type) {
    return type == BoosterType::Waiter || type == BoosterType::TastyTime;
}
// Boosters that are chosen before the level or in the pause window, and stay active until the level ends.
constexpr bool IsTakenAlong(BoosterType type) {
    return type == BoosterType::NoOvercook || type == BoosterType::DoubleIncome ||
           type == BoosterType::InstantCooking;
}
// Boosters that prevent the loss of a level. LevelController::ActiveBoosters doesn't contain them.
constexpr bool IsAdditionalBooster(BoosterType type) {
    return type == BoosterType::AdditionalTime || type == BoosterType::AdditionalVisitors ||
           type == BoosterType::SecondChance || type == BoosterType::AdVisitor || type == BoosterType::AdTime;
}
// The seconds or guests that the booster adds to a level.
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
    int32_t OpenLevel = 0;  // number of finished levels that unlock the booster
    int32_t PartsCount = 1;
    int32_t PackCount = 3;
    int32_t BoosterPrice = 10;      // the price of a pack, in hard currency
    int32_t MomentOfNeedPrice = 0;  // the price when a level is about to be lost; 0: BoosterPrice
    int32_t MomentOfNeedPackCount = 0;
    int32_t Time = 0;  // in seconds; 0: until the end of the level

    int32_t GetPackCount(bool isMomentOfNeed) const;
    int32_t GetPackPrice(bool isMomentOfNeed) const;
    int32_t GetPackParts(bool isMomentOfNeed) const;
    int32_t GetSinglePrice() const { return BoosterPrice / GetPackCount(false); }
    int32_t GetWholeCount(int32_t parts) const { return PartsCount == 0 ? 0 : parts / PartsCount; }
    float GetCount(int32_t parts) const;

    static void Describe(Engine::Fields<BoosterInfo>& f);
};

}  // namespace Zadodir
