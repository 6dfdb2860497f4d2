// One dish in a guest's bubble.
#pragma once

#include "engine/time/Promise.h"
#include "game/kitchen/orders/IOrderController.h"
#include "game/kitchen/orders/OrderItemModel.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/FoodsItem.h"

namespace Zadodir {

class OrderItemView;
struct Booster_TastyTime;

class OrderItemController final : public FoodPoolGetterBase {
public:
    bool IsFree() const { return _foodsItem.IsEmpty(); }
    const OrderItemModel& Ordered() const { return _orderItemModel; }
    // It waits for its dish. Not while that is just handed over.
    bool IsOpen() const { return !IsFree() && !_completing.IsPending(); }
    // Whether these foods are what it waits for.
    bool Equals(const FoodsItem& other) const { return !other.IsEmpty() && IsOpen() && _foodsItem == other; }
    static bool IsTastyTimeActive();
    // While a served dish is still celebrated.
    const Engine::Promise<>& CurrentlyCompletingOrderItem() const { return _completing; }

    void Setup(const OrderItemModel& model);
    // Tells the sender where to, is free at once, and celebrates. False when nothing was open here.
    bool CompleteOrderItem(Engine::Ref<IOrderItemCompleter> orderSender, const FoodsItem& servedFoods);
    Engine::Promise<> FinishOrder();  // nobody has served it
    void FreeOrderItem();
    void ShowTastyTimeIcon(bool active);

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    Engine::Promise<> CompleteOrder(const OrderItemModel& served);
    void OnCompletedOrderItem(const Engine::Promise<>& completing);
    void OnTastyTimeActive(const Booster_TastyTime& e);

    FoodsItem _foodsItem;
    OrderItemModel _orderItemModel;
    Engine::Ref<OrderItemView> _view;
    Engine::Promise<> _completing;
};

}  // namespace Zadodir
