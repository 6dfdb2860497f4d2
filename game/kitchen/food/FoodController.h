// A food as it is seen in a kitchen: alone, as a part of a dish, or in a guest's order.
#pragma once

#include <functional>

#include "engine/graphics/Drawable.h"
#include "game/core/basics/Pool.h"
#include "game/kitchen/food/FoodModel.h"

namespace Tarvik {
class GraphicsOrderer;
}

namespace Zadodir {

class FoodController final : public PoolItemBase<FoodController> {
public:
    FoodModel Food;
    bool IsFlyingFood = false;
    std::function<int(const std::string& upgradeName)> GetUpgradeLevel;  // from whoever hands the food out

    void ShowFood(Engine::Ref<Tarvik::GraphicsOrderer> orderer) { ShowDish({}, orderer); }
    void ShowDish(const std::vector<FoodModel>& foods, Engine::Ref<Tarvik::GraphicsOrderer> orderer);
    void ShowOrder(const std::vector<FoodModel>& foods);
    void HideAll();

    // What lies on a place, flies, or is wished for in a bubble, from the back to the front.
    Engine::Sorting OnPlace, InFlight, InBubble;

    static void Describe(Engine::Fields<FoodController>& f);

private:
    void ShowLook(Engine::Sorting sorting);
};

}  // namespace Zadodir
