// One seat at the counter: a guest comes, orders, waits as long as his patience lasts, and goes.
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
    // Also while the guest before still walks out.
    bool IsFree() const { return IsFreeOrder() && !_finishedOrder.IsPending(); }
    bool IsComing() const { return _visitorController->SpawnPromise.IsPending(); }  // has not ordered yet
    bool IsSpecial() const { return _order.IsSpecial; }
    // Of his patience; none before the first guest.
    Engine::Ref<CallbackTimer> Timer() const { return _timer.get(); }
    const Engine::Promise<>& FinishedOrder() const { return _finishedOrder; }  // the present guest is done
    Engine::Ref<OrderController> Order() const { return _orderController; }

    void InitialSetup(bool left);
    // Until the order is shown. Forced: he is there at once.
    Engine::Promise<Items> SpawnVisitor(const OrderModel& model, PoolVisitorView& pool, bool force);
    bool CompleteItem(Engine::Ref<OrderItemController> item, Engine::Ref<IOrderItemCompleter> orderSender,
                      const FoodsItem& servedFoods);
    void CloseOrder();  // he goes as things stand
    void FixLoseByLimit(LevelLimitType limitType) override;

    void BoostInLevelActive(bool active);
    void PauseTimer();  // and fills it up again
    void PlayTimer();
    void ShowMood();  // as long as he has waited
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
    Tarvik::TimeDelta _waitDuration;  // before the difficulty counts
    Engine::Owned<CallbackTimer> _timer;
    Engine::Promise<> _finishedOrder = Engine::Promise<>::Resolved();
};

}  // namespace Zadodir
