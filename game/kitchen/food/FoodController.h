// A food, dish or order item as it is seen in a kitchen.
#pragma once

#include <functional>

#include "game/core/basics/Pool.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class FoodController final : public PoolItemBase<FoodController> {
public:
    FoodModel Food;
    std::function<int(const std::string& upgradeName)> GetUpgradeLevel;  // from whoever hands the food out

    static void Describe(Engine::Fields<FoodController>& f) { f.Value("food", &FoodController::Food); }
};

}  // namespace Zadodir
