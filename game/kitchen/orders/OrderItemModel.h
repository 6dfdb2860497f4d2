// One dish of an order.
#pragma once

#include <memory>
#include <vector>

#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

struct AliasInfo;

struct OrderItemModel {
    std::vector<FoodModel> Foods;                         // the foods in the order of the recipe
    std::shared_ptr<const Zadodir::AliasInfo> AliasInfo;  // the recipe; null for a single food

    bool IsEmpty() const { return Foods.empty(); }
    void Clear() { Foods.clear(); }
};

}  // namespace Zadodir
