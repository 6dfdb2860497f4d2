// A food as it is seen in a kitchen: alone, as a part of a dish, or in a guest's order. The views below it draw it.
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
    // What has no order view of its own is fitted into this box of a bubble.
    static constexpr float MaxWidthOrder = 165, MaxHeightOrder = 140;

    FoodModel Food;
    UpgradeModel Upgrade;                                                // whose level chooses the look
    bool IsFlyingFood = false;                                           // on its way to a guest
    std::function<int(const std::string& upgradeName)> GetUpgradeLevel;  // from whoever hands the food out

    int CurUpgradeLevel() const { return GetUpgradeLevel ? GetUpgradeLevel(Upgrade.Name) : -1; }

    // The orderer says where it lies among all others; without one the views do.
    void ShowFood(Engine::Ref<Tarvik::GraphicsOrderer> orderer);
    void ShowDish(const std::vector<FoodModel>& foods, Engine::Ref<Tarvik::GraphicsOrderer> orderer);
    void ShowOrder(const std::vector<FoodModel>& foods, Engine::Ref<Tarvik::GraphicsOrderer> orderer = {});
    void HideAll();
    void FlyIn(Engine::Vec3 from);  // to where it lies already

    void ReturnToPool() override;
    bool operator==(const FoodController& other) const { return Food == other.Food; }

    static void Describe(Engine::Fields<FoodController>& f);
    void Created() override;

private:
    // What an order shows when there is no view for orders. False when there is none of that kind either.
    bool ShowDishOrder(const std::vector<FoodModel>& foods);
    bool ShowFoodOrder();

    Engine::Sequence _flight;
    std::vector<Engine::Ref<IFoodViewBase>> _foodViews;
    std::vector<Engine::Ref<IDishViewBase>> _dishViews;
    std::vector<Engine::Ref<IOrderViewBase>> _orderViews;
};

}  // namespace Zadodir
