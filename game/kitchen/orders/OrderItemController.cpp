#include "game/kitchen/orders/OrderItemController.h"

#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/orders/OrderItemView.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::EventManager;

void OrderItemController::Init(KitchenStarter& starter) {
    FoodPoolGetterBase::Init(starter);
    _view = Get<OrderItemView>();
    EventManager::Subscribe<Booster_TastyTime>(this, &OrderItemController::OnTastyTimeActive);
}

bool OrderItemController::IsTastyTimeActive() {
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType::TastyTime);
}

void OrderItemController::Setup(const OrderItemModel& model) {
    FreeOrderItem();
    _foodsItem.Foods = GetFoods(model.Foods, &Owner());
    _orderItemModel = model;
    if (_view) _view->Show(_foodsItem.Foods);
    if (IsTastyTimeActive()) ShowTastyTimeIcon(true);
    _completing = Promise<>::Resolved();
    Show();
}

void OrderItemController::OnTastyTimeActive(const Booster_TastyTime& e) {
    ShowTastyTimeIcon(e.Active);
}

// Replaces the dish by a sign for "any dish", or shows the dish again.
void OrderItemController::ShowTastyTimeIcon(bool active) {
    if (IsFree() || !_view) return;
    if (active) {
        _view->ShowTastyTimeIcon();
        for (const Ref<FoodController>& food : _foodsItem.Foods)
            if (food) food->HideAll();
        return;
    }
    _view->HideTastyTimeIcon({this, [this] {
                                  const std::vector<FoodModel> models = _foodsItem.FoodModels();
                                  for (const Ref<FoodController>& food : _foodsItem.Foods)
                                      if (food) food->ShowOrder(models);
                              }});
}

bool OrderItemController::CompleteOrderItem(Ref<IOrderItemCompleter> orderSender,
                                            const FoodsItem& servedFoods) {
    if (!IsOpen()) return false;
    const Promise<> completing = _completing = Promise<>();
    const FoodsItem served = servedFoods;
    const OrderItemModel servedModel{served.FoodModels(), served.GetFoodsAlias()};
    if (orderSender) orderSender->OnOrderComplete(&Owner());
    Ref<OrderItemController> self = this;
    CompleteOrder(servedModel)
        .Then([self, completing] {
            if (self) self->OnCompletedOrderItem(completing);
        })
        .Catch([](const std::exception& failure) { Tarvik::Log::TracePromiseException(failure); });
    return true;
}

Promise<> OrderItemController::CompleteOrder(const OrderItemModel& served) {
    const OrderItemModel ordered = _orderItemModel;
    Promise<> celebrated = _view ? _view->CompleteOrder() : Promise<>::Resolved();
    FreeOrderItem();
    EventManager::Fire(Order_CompleteOrderItem{served, ordered});
    return celebrated;
}

void OrderItemController::OnCompletedOrderItem(const Promise<>& completing) {
    if (IsFree()) Hide();
    completing.Resolve();
}

Promise<> OrderItemController::FinishOrder() {
    EventManager::Fire(Order_FailedOrderItem{this});
    if (_view) _view->FinishOrder();
    FreeOrderItem();
    return _completing;
}

void OrderItemController::FreeOrderItem() {
    ReturnToPool(_foodsItem.Foods);
    _foodsItem.Clear();
    _orderItemModel = {};
}

}  // namespace Zadodir
