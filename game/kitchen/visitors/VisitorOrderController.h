// A seat at the counter: its guest, his order and his patience.
#pragma once

#include "game/kitchen/orders/OrderModel.h"
#include "game/kitchen/orders/OrderView.h"
#include "game/kitchen/places/IPlace.h"
#include "game/kitchen/visitors/VisitorController.h"

namespace Zadodir {

class TipsView;

class VisitorOrderController final : public BaseKitchenComponent, public ILoseByLimitFixable {
public:
    using Items = OrderView::Items;

    bool IsFreeOrder() const { return _orderController->IsFree(); }
    // True even while the previous guest is still walking out.
    bool IsFree() const { return IsFreeOrder() && !_finishedOrder.IsPending(); }
    bool IsComing() const { return _visitorController->SpawnPromise.IsPending(); }
    bool IsSpecial() const { return _order.IsSpecial; }
    // Measures the guest's patience; absent until the first guest has come.
    Engine::Ref<CallbackTimer> Timer() const { return _timer.get(); }
    // Resolves when the seat is free for the next guest.
    const Engine::Promise<>& FinishedOrder() const { return _finishedOrder; }
    Engine::Ref<OrderController> Order() const { return _orderController; }

    void InitialSetup(bool left);
    // Resolves when the order is shown. With `force`, the guest appears at the seat without walking in.
    Engine::Promise<Items> SpawnVisitor(const OrderModel& model, PoolVisitorView& pool, bool force);
    bool CompleteItem(Engine::Ref<OrderItemController> item, Engine::Ref<IOrderItemCompleter> orderSender,
                      const FoodsItem& servedFoods);
    void CloseOrder();  // sends the guest away
    void FixLoseByLimit(LevelLimitType limitType) override;

    void BoostInLevelActive(bool active);
    void PauseTimer();  // also restores the guest's full patience
    void PlayTimer();
    void ShowMood();
    void PauseWalkAnimation() { _visitorController->PauseWalkAnimation(); }
    void ResumeWalkAnimation() { _visitorController->ResumeWalkAnimation(); }

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    Items SetupOrder(const OrderModel& model);
    void StartTimer(float seconds);
    void OnOrderTimerProgress();
    Engine::Task Rejoice();
    void OnTimerEnded() { OnOrderFinished(true); }
    void OnOrderFinished(bool timerFinished);
    void OnFinishedOrder();

    OrderModel _order;
    Engine::Ref<OrderController> _orderController;
    Engine::Ref<TipsView> _tipsView;
    Engine::Ref<VisitorController> _visitorController;
    VisitorEmotionType _mood = VisitorEmotionType::idle;
    Tarvik::TimeDelta _waitDuration;  // the guest's patience before it is adapted to the difficulty
    Engine::Owned<CallbackTimer> _timer;
    Engine::Promise<> _finishedOrder = Engine::Promise<>::Resolved();
};

}  // namespace Zadodir
