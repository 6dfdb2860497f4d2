// A place that the player can tap. Its food can take further ingredients, be served to a guest, or be thrown away.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/kitchen/orders/IOrderController.h"
#include "game/kitchen/places/PlaceBase.h"

namespace Zadodir {

class FlyingOrdersPool;
class TapListener;

class FoodPlace final : public PlaceBase, public IOrderItemCompleter {
public:
    using Event = Tarvik::EventBus<Engine::Ref<FoodPlace>>;

    Engine::Ref<Zadodir::TapListener> TapListener;
    SoundId CombineSound{"Cooking_Ingredient"};

    Event OnTap, OnTryToThrowAway, OnPlaceFreed, OnFoodPlaced;

    // Add ingredients to the food on this place, or return false if they don't fit.
    bool TryCombine(const FoodModel& food) { return !food.IsEmpty() && TryCombine(std::vector{food}); }
    bool TryCombine(const std::vector<FoodModel>& foods);
    void PlayCombineSound() const;
    bool TryServe();

    void OnOrderComplete(Engine::Ref<Engine::Object> completedOrder) override;

    static void Describe(Engine::Fields<FoodPlace>& f);
    void Init(KitchenStarter& starter) override;

protected:
    void OnFoodAdd(const std::vector<FoodModel>& foods) override;
    void OnFreePlace(const std::vector<FoodModel>& foodModels) override;

private:
    void Tapped();
    void ThrowAwayTapped();
    void LetFlyIn(size_t count);

    Engine::Ref<IOrderController> _orderController;
    Engine::Ref<FlyingOrdersPool> _flyingOrders;
};

}  // namespace Zadodir
