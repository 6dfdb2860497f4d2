// One dish of an order.
#pragma once

#include <memory>
#include <vector>

#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

struct AliasInfo;

struct OrderItemModel {
    std::vector<FoodModel> Foods;
    std::shared_ptr<const Zadodir::AliasInfo> AliasInfo;  // the dish that these foods make; may be null

    bool IsEmpty() const { return Foods.empty(); }
    void Clear() { Foods.clear(); }
};

}  // namespace Zadodir
