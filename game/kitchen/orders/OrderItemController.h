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
    // True while the guest waits for this dish, and false as soon as the dish is served.
    bool IsOpen() const { return !IsFree() && !_completing.IsPending(); }
    bool Equals(const FoodsItem& other) const { return !other.IsEmpty() && IsOpen() && _foodsItem == other; }
    static bool IsTastyTimeActive();
    // Pending while the item shows that its dish was served.
    const Engine::Promise<>& CurrentlyCompletingOrderItem() const { return _completing; }

    void Setup(const OrderItemModel& model);
    // Returns false if the item isn't open.
    bool CompleteOrderItem(Engine::Ref<IOrderItemCompleter> orderSender, const FoodsItem& servedFoods);
    Engine::Promise<> FinishOrder();  // ends an item whose dish wasn't served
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
