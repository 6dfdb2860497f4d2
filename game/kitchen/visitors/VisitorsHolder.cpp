#include "game/kitchen/visitors/VisitorsHolder.h"

#include "framework/events/EventManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Promise;
using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;

void VisitorsHolder::Init(KitchenStarter& starter) {
    const VisitorsController& visitors = GameState::Instance().Get<VisitorsController>();
    auto views = visitors.GetVisitors(visitors.GetRestaurantVisitorNames(starter.RestaurantName(), true));
    _pool = Owner().GetBelow<PoolVisitorView>(Inactive::Include);
    if (views.empty()) {  // the guests are invisible then
        Log::TraceWarning(GameLogTag::Visitor, this,
                          "Nobody is known who comes to " + starter.RestaurantName());
    } else {
        _pool->Initialize(views[0], _pool->Owner().Parent(), "VisitorView", 0);
        _pool->AddFromList(views);
    }

    _seats = Owner().AllBelow<VisitorOrderController>(Inactive::Include);
    for (size_t i = 0; i < _seats.size(); ++i) _seats[i]->InitialSetup(i < _seats.size() / 2);
    _orders.reserve(12);

    EventManager::Subscribe<Order_FailedOrderItem>(this, &VisitorsHolder::OnFailedOrderItem);
    EventManager::Subscribe<Booster_Waiter>(this, &VisitorsHolder::OnWaiter);
    EventManager::Subscribe<Booster_SecondChance>(this, &VisitorsHolder::OnSecondChance);
    EventManager::Subscribe<Booster_TastyTime>(this, &VisitorsHolder::OnTastyTime);
}

Ref<VisitorOrderController> VisitorsHolder::FreeOrder() const {
    for (const Ref<VisitorOrderController>& seat : _seats)
        if (seat->IsFree()) return seat;
    return {};
}

Promise<> VisitorsHolder::IsAllVisitorsLeft() const {
    std::vector<Promise<>> finished;
    for (const Ref<VisitorOrderController>& seat : _seats) finished.push_back(seat->FinishedOrder());
    return Engine::All(finished).Catch(
        [](const std::exception& failure) { Log::TraceException(failure, true); });
}

void VisitorsHolder::SpawnVisitor(Ref<VisitorOrderController> seat, const OrderModel& order, bool force,
                                  bool pauseTimer) {
    if (order.IsEmpty()) return;
    Ref<VisitorsHolder> self = this;
    seat->SpawnVisitor(order, *_pool, force)
        .Then([self, seat, pauseTimer](const VisitorOrderController::Items& items) {
            if (!self || !seat) return;
            for (const Ref<OrderItemController>& item : items) self->_orders.push_back({item, seat});
            if (pauseTimer) seat->PauseTimer();
            EventManager::Fire(Visitor_Spawned{seat});
        })
        .Catch([](const std::exception& failure) { Log::TracePromiseException(failure); });
}

// ---- Serving

bool VisitorsHolder::TryCompleteOrderItem(const FoodsItem& item, Ref<IOrderItemCompleter> orderSender) {
    const OrderStruct* best = nullptr;
    // The most impatient guest gets the food, or among equals one whose order it completes.
    std::pair<float, bool> most;
    const auto isHisLast = [this](const OrderStruct& order) {
        return std::ranges::count(_orders, order.VisitorController, &OrderStruct::VisitorController) == 1;
    };
    const auto waited = [isHeld = AnyInLevelBoostActive()](const CallbackTimer& patience) {
        return isHeld && patience.IsPaused() ? 0 : patience.TimerState().NormalizedTime();
    };
    const bool fitsAll = _tastyTimeActive && item.IsDish();
    for (const OrderStruct& order : _orders) {
        if (!order.OrderController || !order.VisitorController) continue;
        Ref<CallbackTimer> patience = order.VisitorController->Timer();
        if (!patience || !patience->IsActive()) continue;  // the guest takes nothing now
        if (fitsAll ? !order.OrderController->IsOpen() : !order.OrderController->Equals(item)) continue;
        const std::pair need{waited(*patience), isHisLast(order)};
        if (best && need <= most) continue;
        best = &order;
        most = need;
    }
    return best && CompleteOrderStruct(orderSender, OrderStruct(*best), item);
}

bool VisitorsHolder::CompleteOrderStruct(Ref<IOrderItemCompleter> orderSender,
                                         const OrderStruct& orderToComplete, const FoodsItem& foods) {
    if (!orderToComplete.OrderController ||
        !orderToComplete.VisitorController->CompleteItem(orderToComplete.OrderController, orderSender, foods))
        return false;
    auto served = std::find(_orders.begin(), _orders.end(), orderToComplete);
    if (served != _orders.end()) _orders.erase(served);
    return true;
}

void VisitorsHolder::Cheat_CompleteNextOrderItem() {
    if (!_orders.empty()) CompleteOrderStruct({}, OrderStruct(_orders[0]), {});
}

void VisitorsHolder::OnFailedOrderItem(const Order_FailedOrderItem& e) {
    auto failed = std::find_if(_orders.begin(), _orders.end(),
                               [&](const OrderStruct& order) { return order.OrderController == e.Item; });
    if (failed != _orders.end()) _orders.erase(failed);
}

void VisitorsHolder::CloseAllOrders() {
    for (const Ref<VisitorOrderController>& seat : _seats) seat->CloseOrder();
}

// ---- Boosters

bool VisitorsHolder::AnyInLevelBoostActive() {
    const LevelController& level = GameState::Instance().Get<LevelController>();
    return level.BoosterActive(BoosterType::Waiter) || level.BoosterActive(BoosterType::TastyTime);
}

void VisitorsHolder::OnWaiter() {
    const bool active = AnyInLevelBoostActive();
    for (const Ref<VisitorOrderController>& seat : _seats) seat->BoostInLevelActive(active);
}

void VisitorsHolder::OnTastyTime(const Booster_TastyTime& e) {
    _tastyTimeActive = e.Active;
    OnWaiter();
}

void VisitorsHolder::OnSecondChance(const Booster_SecondChance& e) {
    if (e.Type != LevelLimitType::visitor) return;
    for (const Ref<VisitorOrderController>& seat : _seats) seat->FixLoseByLimit(e.Type);
}

}  // namespace Zadodir
