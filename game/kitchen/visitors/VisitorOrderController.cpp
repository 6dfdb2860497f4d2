#include "game/kitchen/visitors/VisitorOrderController.h"

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/orders/TipsView.h"
#include "game/kitchen/visitors/VisitorsHolder.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Promise;
using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;

static void LogPromise(const std::exception& failure) {
    Log::TracePromiseException(failure);
}

void VisitorOrderController::Init(KitchenStarter&) {
    _orderController = Owner().GetBelow<OrderController>(Inactive::Include);
    _tipsView = Owner().GetBelow<TipsView>(Inactive::Include);
}

void VisitorOrderController::InitialSetup(bool left) {
    _visitorController = Owner().GetBelow<VisitorController>(Inactive::Include);
    _visitorController->Left = left;
}

// ---- Arrival

Promise<VisitorOrderController::Items> VisitorOrderController::SpawnVisitor(const OrderModel& model,
                                                                            PoolVisitorView& pool,
                                                                            bool force) {
    _finishedOrder = Promise<>();
    _finishedOrder.Then([] { EventManager::Fire(Order_Free{}); }).Catch([](const std::exception& failure) {
        Log::TraceException(failure, true);
    });
    if (!force) SoundHelper::PlaySound(SoundId("Visitor_Comes"));
    Ref<VisitorOrderController> self = this;
    return _visitorController->SpawnVisitor(pool, force).Then([self, model] {
        if (!self) return Items();
        Items shown = self->SetupOrder(model);
        self->_visitorController->ShowEmotion(VisitorEmotionType::idle);
        return shown;
    });
}

VisitorOrderController::Items VisitorOrderController::SetupOrder(const OrderModel& model) {
    _order = model;
    if (_order.IsEmpty()) {
        _orderController->Hide();
        return {};
    }
    _waitDuration = _order.WaitTime;
    StartTimer(DifficultyDataUtil::GetDiffEffWaitSec(_order.WaitTime));
    if (VisitorsHolder::AnyInLevelBoostActive()) _timer->PauseTimer();
    return _orderController->Setup(_order);
}

// ---- Patience

void VisitorOrderController::StartTimer(float seconds) {
    if (_timer) _timer->RemoveTimer();
    Engine::Callback<> onEnd{this, &VisitorOrderController::OnTimerEnded};
    Engine::Callback<> onTick{this, &VisitorOrderController::OnOrderTimerProgress};
    _timer = Engine::MakeOwned<CallbackTimer>(this, seconds, onEnd, onTick);
}

void VisitorOrderController::OnOrderTimerProgress() {
    if (!_timer || !_timer->IsActive()) return;
    _orderController->SliderProgress(*_timer);
    ShowMood();
}

void VisitorOrderController::ShowMood() {
    const float waited = _timer ? _timer->TimerState().NormalizedTime() : 1;
    if (waited >= 1) return;
    const VisitorEmotionType mood = waited < 0.5f    ? VisitorEmotionType::idle
                                    : waited < 0.75f ? VisitorEmotionType::wait
                                                     : VisitorEmotionType::angry;
    if (mood == VisitorEmotionType::angry && _mood != mood)
        SoundHelper::PlaySound(SoundId("Visitor_Impatient"));
    _mood = mood;
    _visitorController->ShowEmotion(mood);
}

void VisitorOrderController::BoostInLevelActive(bool active) {
    active ? PauseTimer() : PlayTimer();
}
void VisitorOrderController::PauseTimer() {
    if (!_timer) return;
    _timer->Reset();
    _timer->PauseTimer();
}
void VisitorOrderController::PlayTimer() {
    if (_timer) _timer->PlayTimer();
}

void VisitorOrderController::FixLoseByLimit(LevelLimitType limitType) {
    if (limitType == LevelLimitType::visitor && _timer && !IsFreeOrder()) StartTimer(_waitDuration.Sec());
}

// ---- Serving

bool VisitorOrderController::CompleteItem(Ref<OrderItemController> item, Ref<IOrderItemCompleter> orderSender,
                                          const FoodsItem& servedFoods) {
    if (!_orderController->CompleteItem(item, orderSender, servedFoods)) return false;
    const BalanceInfo* balance = GameState::Instance().Get<DefsController>().BalanceInfo();
    const TimerState waited = _timer ? _timer->TimerState() : TimerState();
    const bool isLastDish = IsFreeOrder();
    const std::string visitor = _visitorController->VisitorName();
    if (isLastDish) {
        if (balance && waited.NormalizedTime() < balance->LikeThreshold)
            EventManager::Fire(Visitor_LikeReceived{});
        _visitorController->ShowEmotion(VisitorEmotionType::happy);
        Run(Rejoice());
        OnOrderFinished(false);
        if (_tipsView) _tipsView->ShowTips();
    } else if (_timer && balance) {
        const float restored = waited.Interval * balance->ServeWaitRestore;
        _timer->Reset(std::clamp(waited.Time - restored, 0.0f, waited.Interval), waited.Interval);
    }
    EventManager::Fire(Visitor_ItemCompleted{isLastDish, visitor});
    return true;
}

// Plays the happy sound while the dish is flying to the guest.
Engine::Task VisitorOrderController::Rejoice() {
    co_await KitchenSeconds(0.45f);
    SoundHelper::PlaySound(SoundId("Visitor_Happy"));
}

// ---- Departure

void VisitorOrderController::OnOrderFinished(bool timerFinished) {
    if (timerFinished) {
        auto level = KitchenLevelManager::Instance();
        const bool isLimit = level && level->IsLevelLimitActive(LevelLimitType::visitor);
        SoundHelper::PlaySound(SoundId(isLimit ? "Limit_Visitor" : "Visitor_Leaves"));
        // The guest stays, as a second chance would renew his patience.
        if (isLimit) return EventManager::Fire(Visitor_LeavingLimit{this});
        _visitorController->Sulk();
    }
    if (_timer) _timer->RemoveTimer();
    Ref<VisitorOrderController> self = this;
    _orderController->FinishOrder()
        .Then([self] {
            if (self) self->OnFinishedOrder();
        })
        .Catch(&LogPromise);
}

void VisitorOrderController::OnFinishedOrder() {
    _orderController->Hide();
    _visitorController->ReturnBack();
    _finishedOrder.Resolve();
}

void VisitorOrderController::CloseOrder() {
    if (_finishedOrder.IsPending() && !IsFreeOrder()) OnOrderFinished(false);
    if (!_visitorController->SpawnPromise.IsPending()) return;
    _visitorController->SpawnPromise.Resolve();  // shows the order at once
    OnOrderFinished(false);                      // ends the order unserved
}

}  // namespace Zadodir
