#include "game/kitchen/level/LevelTargetHandler.h"

#include "framework/events/EventManager.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/orders/TipsView.h"
#include "game/kitchen/places/PlaceBase.h"
#include "game/kitchen/visitors/VisitorOrderController.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

static int32_t MoneyFor(const Order_CompleteOrderItem& e) {
    auto level = LevelProcessManager::Instance();
    return level ? level->CalculateMoneyForFoods(e.OrderItemModel.Foods) : 0;
}

// ---- The goal

static int32_t Goal() {
    auto level = KitchenLevelManager::Instance();
    auto target = level ? level->TargetInfo() : nullptr;
    return target ? DifficultyDataUtil::GetDiffEffGoalNum(*target) : 0;
}

BaseLevelTargetHandler::BaseLevelTargetHandler(IsActive isLevelActive)
    : LevelCounter(std::move(isLevelActive)), _curLevelTarget(Goal()) {}

void BaseLevelTargetHandler::SetProgress(int32_t progress) {
    _curLevelTargetProgress = progress;
    EventManager::Fire(LevelTargetProgressChanged{progress});
}

DishLevelTargetHandler::DishLevelTargetHandler(IsActive isLevelActive)
    : BaseLevelTargetHandler(std::move(isLevelActive)) {
    _subscriptions.When<Order_CompleteOrderItem>(this, &DishLevelTargetHandler::OnServed);
}

LikeLevelTargetHandler::LikeLevelTargetHandler(IsActive isLevelActive)
    : BaseLevelTargetHandler(std::move(isLevelActive)) {
    _subscriptions.When<Visitor_LikeReceived>(this, &LikeLevelTargetHandler::OnLiked);
}

MoneyTargetHandler::MoneyTargetHandler(IsActive isLevelActive)
    : BaseLevelTargetHandler(std::move(isLevelActive)) {
    _subscriptions.When<Order_CompleteOrderItem>(this, &MoneyTargetHandler::OnServed);
    _subscriptions.When<Combo_StepChanged>(this, &MoneyTargetHandler::OnCombo);
}
void MoneyTargetHandler::OnServed(const Order_CompleteOrderItem& e) {
    if (!LevelProcessManager::Instance()) return;
    Add(GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect().AddExtraFoodPrice(
        MoneyFor(e)));
}
void MoneyTargetHandler::OnCombo(const Combo_StepChanged& e) {
    Add(e.Money);
}

// ---- The limits

template <class T>
void BaseLevelLimitHandler::Violated(Ref<T> fixable, Ref<Engine::Object> where) {
    // A limit that is broken after the level's end no longer counts.
    const auto level = LevelProcessManager::Instance();
    if (level && !level->IsLevelActive()) return;
    _isLost = true;
    EventManager::Fire(LevelAttempt_LimitViolated{LimitType(), fixable, where});
}

BurnLevelLimitHandler::BurnLevelLimitHandler() {
    _subscriptions.When<Kitchen_BurnFood>(this, &BurnLevelLimitHandler::OnBurnt);
}
void BurnLevelLimitHandler::OnBurnt(const Kitchen_BurnFood& e) {
    Violated(e.PlaceBase, &e.PlaceBase->Owner());
}

TrashLevelLimitHandler::TrashLevelLimitHandler() {
    _subscriptions.When<Kitchen_TrashFood>(this, &TrashLevelLimitHandler::OnTrashed);
}
void TrashLevelLimitHandler::OnTrashed(const Kitchen_TrashFood& e) {
    Violated(e.PlaceBase, &e.PlaceBase->Owner());
}

VisitorLevelLimitHandler::VisitorLevelLimitHandler() {
    _subscriptions.When<Visitor_LeavingLimit>(this, &VisitorLevelLimitHandler::OnLeaving);
}
void VisitorLevelLimitHandler::OnLeaving(const Visitor_LeavingLimit& e) {
    Ref<OrderSlider> patience = e.VisitorOrderController->Order()->Slider();
    Violated(e.VisitorOrderController, patience ? &patience->Owner() : &e.VisitorOrderController->Owner());
}

// ---- The reward

SoftCurrencyHandler::SoftCurrencyHandler(IsActive isLevelActive)
    : LevelCounter(std::move(isLevelActive)),
      SoftCurrencyReward{.Name = Engine::EnumName(CurrencyType::Soft), .Type = RewardItemType::Currency} {
    _subscriptions.When<Order_CompleteOrderItem>(this, &SoftCurrencyHandler::OnServed);
    _subscriptions.When<Combo_StepChanged>(this, &SoftCurrencyHandler::OnCombo);
}
void SoftCurrencyHandler::OnServed(const Order_CompleteOrderItem& e) {
    if (CurLevelActive()) SoftCurrencyReward.Value += MoneyFor(e);
}
void SoftCurrencyHandler::OnCombo(const Combo_StepChanged& e) {
    if (!CurLevelActive()) return;
    SoftCurrencyReward.Value += e.Money;
    TotalComboMoney += e.Money;
    TipsView::ComboStepIndex = e.Step;
}

ServedDishHandler::ServedDishHandler(IsActive isLevelActive) : LevelCounter(std::move(isLevelActive)) {
    _subscriptions.When<Order_CompleteOrderItem>(this, &ServedDishHandler::OnServed);
}

ServedVisitorsHandler::ServedVisitorsHandler(IsActive isLevelActive)
    : LevelCounter(std::move(isLevelActive)) {
    _subscriptions.When<Visitor_ItemCompleted>(this, &ServedVisitorsHandler::OnItemCompleted);
}
void ServedVisitorsHandler::OnItemCompleted(const Visitor_ItemCompleted& e) {
    if (!e.IsLastDish || !CurLevelActive()) return;
    ++ServedVisitors;
    std::erase(Names, e.VisitorName);
    Names.insert(Names.begin(), e.VisitorName);
}

}  // namespace Zadodir
