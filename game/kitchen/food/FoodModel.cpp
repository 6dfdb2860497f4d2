/*
 * Derives everything it knows about a food from its name: the cooking state is searched for in the
 * text, and the pool size and the state of a whole list follow from that. Lists are compared by
 * name through FoodsContains.
 */
#include "game/kitchen/food/FoodModel.h"

#include "framework/utils/Collections.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

using Tarvik::Contains;

using Foods = std::vector<FoodModel>;

// A food without a state in its name, such as a plate, is ready.
CookingState FoodModel::State() const {
    // Matches anywhere in the name and is case-sensitive. "Ready" is tested first, so it wins if a
    // name contains several states.
    if (Name.find("Ready") != Name.npos) return CookingState::Ready;
    if (Name.find("Burnt") != Name.npos) return CookingState::Burnt;
    return Name.find("Raw") != Name.npos ? CookingState::Raw : CookingState::Ready;
}

int FoodModel::PreheatPoolCount() const {
    return State() == CookingState::Ready ? 10 : 3;
}

// Defined here because the header only forward-declares UpgradeInfo.
UpgradeModel::UpgradeModel(const UpgradeInfo& upgrade) : StringModel(upgrade.Name) {}

bool FoodModelUtils::FoodsContains(const Foods& foods, const FoodModel& food) {
    return Contains(foods, food);
}

CookingState FoodModelUtils::FoodsCookingState(const Foods& foods) {
    // Must come before the loop: `areReady` starts as true, so an empty list would otherwise count
    // as Ready.
    if (foods.empty()) return CookingState::Free;
    bool areReady = true, isBurnt = false;
    for (const FoodModel& food : foods) {
        CookingState state = food.State();
        areReady &= state == CookingState::Ready;
        isBurnt |= state == CookingState::Burnt;
    }
    if (areReady) return CookingState::Ready;
    return isBurnt ? CookingState::Burnt : CookingState::Raw;
}

std::string FoodModelUtils::ConvertToString(const Foods& foods) {
    std::string text;
    for (const FoodModel& food : foods) text += food.Name + "\n";
    return text;
}

bool FoodModelUtils::Equals(const Foods& left, const Foods& right) {
    auto holds = [](const Foods& all, const Foods& some) {
        return std::all_of(some.begin(), some.end(),
                           [&](const FoodModel& food) { return FoodsContains(all, food); });
    };
    // Both directions are needed: [Toast] lies within [Toast, Ham], but not the other way round,
    // so these two differ.
    return holds(left, right) && holds(right, left);
}

}  // namespace Zadodir
