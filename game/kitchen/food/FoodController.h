// Shows a food in the kitchen: alone, as part of a dish, or in a guest's order.
#pragma once

#include <functional>

#include "engine/tween/Tween.h"
#include "game/core/basics/Pool.h"
#include "game/kitchen/food/FoodModel.h"

namespace Tarvik {
class GraphicsOrderer;
}

namespace Zadodir {

class IDishViewBase;
class IFoodViewBase;
class IOrderViewBase;

class FoodController final : public PoolItemBase<FoodController> {
public:
    // A food without an order view has this much room in a guest's bubble.
    static constexpr float MaxWidthOrder = 165, MaxHeightOrder = 140;

    FoodModel Food;
    UpgradeModel Upgrade;  // the level of this upgrade selects the food's look
    bool IsFlyingFood = false;
    std::function<int(const std::string& upgradeName)> GetUpgradeLevel;

    int CurUpgradeLevel() const { return GetUpgradeLevel ? GetUpgradeLevel(Upgrade.Name) : -1; }

    // `orderer` sets the sorting layer and order; without one, the views use their own.
    void ShowFood(Engine::Ref<Tarvik::GraphicsOrderer> orderer);
    void ShowDish(const std::vector<FoodModel>& foods, Engine::Ref<Tarvik::GraphicsOrderer> orderer);
    void ShowOrder(const std::vector<FoodModel>& foods, Engine::Ref<Tarvik::GraphicsOrderer> orderer = {});
    void HideAll();
    void FlyIn(Engine::Vec3 from);

    void ReturnToPool() override;
    bool operator==(const FoodController& other) const { return Food == other.Food; }

    static void Describe(Engine::Fields<FoodController>& f);
    void Created() override;

private:
    // ShowOrder uses these for a food without an order view. Each returns false if it finds no view of its
    // kind.
    bool ShowDishOrder(const std::vector<FoodModel>& foods);
    bool ShowFoodOrder();

    Engine::OwnedSequence _flight;
    std::vector<Engine::Ref<IFoodViewBase>> _foodViews;
    std::vector<Engine::Ref<IDishViewBase>> _dishViews;
    std::vector<Engine::Ref<IOrderViewBase>> _orderViews;
};

}  // namespace Zadodir
