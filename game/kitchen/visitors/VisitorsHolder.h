// The seats at the counter, and the dishes that the guests there are waiting for.
#pragma once

#include "game/kitchen/visitors/VisitorOrderController.h"

namespace Zadodir {

struct Booster_SecondChance;
struct Booster_TastyTime;
struct Order_FailedOrderItem;

// A dish that a guest is waiting for, with the guest's seat.
struct OrderStruct {
    Engine::Ref<OrderItemController> OrderController;
    Engine::Ref<VisitorOrderController> VisitorController;

    bool operator==(const OrderStruct&) const = default;
};

class VisitorsHolder final : public BaseKitchenComponent, public IOrderController {
public:
    using Seats = std::vector<Engine::Ref<VisitorOrderController>>;

    const Seats& VisitorOrderControllers() const { return _seats; }
    Engine::Ref<VisitorOrderController> FreeOrder() const;  // the first free seat
    const std::vector<OrderStruct>& OpenOrders() const { return _orders; }

    // With `pauseTimer`, the timer of the guest's patience starts paused.
    void SpawnVisitor(Engine::Ref<VisitorOrderController> seat, const OrderModel& order, bool force,
                      bool pauseTimer);
    bool TryCompleteOrderItem(const FoodsItem& item, Engine::Ref<IOrderItemCompleter> orderSender) override;
    void CloseAllOrders();
    // Resolves when the guests who are here now have freed their seats.
    Engine::Promise<> IsAllVisitorsLeft() const;
    static bool AnyInLevelBoostActive();
    void Cheat_CompleteNextOrderItem();

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    bool CompleteOrderStruct(Engine::Ref<IOrderItemCompleter> orderSender, const OrderStruct& orderToComplete,
                             const FoodsItem& foods);
    void OnFailedOrderItem(const Order_FailedOrderItem& e);
    void OnWaiter();
    void OnTastyTime(const Booster_TastyTime& e);
    void OnSecondChance(const Booster_SecondChance& e);

    Seats _seats;
    std::vector<OrderStruct> _orders;
    bool _tastyTimeActive = false;
    Engine::Ref<PoolVisitorView> _pool;
};

}  // namespace Zadodir
