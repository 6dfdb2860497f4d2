/*
 * Cooks the foods of a place with a timer, and can go on to burn them if they are left there. Food
 * arriving leads to OnPlacePopulated, where each kind of place picks the recipe and the result;
 * TryStartCooking then sets the timer, and FinishCooking swaps the result into the place, which
 * may start the next round. Subscribers can empty or refill the place in the middle of this, so
 * `_timesFreed` is compared around calls that may reach them. Boosters and the end of the level
 * act on the running timer.
 */
#include "game/kitchen/places/CookingPlace.h"

#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void BaseCookingPlace::Describe(Engine::Fields<BaseCookingPlace>& f) {
    f.Value("sounds", &BaseCookingPlace::CookingSounds);
}

Ref<FoodPlace> BaseCookingPlace::Place() const {
    if (!_place) _place = Get<FoodPlace>();
    return _place;
}

const StateModel* BaseCookingPlace::CookingStateModel() const {
    return CombinationInfo ? CombinationInfo->GetNextStateModel(Place()->FoodModels()) : nullptr;
}

Tarvik::TimeDelta BaseCookingPlace::CookingTime() const {
    return _upgradeLevelInfo ? _upgradeLevelInfo->CookingTime : Tarvik::TimeDelta();
}

void BaseCookingPlace::Init(KitchenStarter& starter) {
    CookingSounds.Init(this);
    CombinationInfo = starter.CombinationInfo;
    EventManager::Subscribe<PlaceBase_PlaceFreed>(this, &BaseCookingPlace::OnPlaceFreed);
    EventManager::Subscribe<Booster_Activated>(this, &BaseCookingPlace::OnBoosterActivated);
    EventManager::Subscribe<Booster_SecondChance>(this, &BaseCookingPlace::OnSecondChance);
    EventManager::Subscribe<PlaceBase_PlaceReceivedFood>(this, &BaseCookingPlace::OnPlaceReceivedFood);
    EventManager::Subscribe<LevelFinished>(this, &BaseCookingPlace::OnLevelFinished);
}

void BaseCookingPlace::Setup(const MachineModel& machine) {
    _machine = machine;
    auto upgrades = UpgradeManager::Instance();
    // Without an upgrade manager this stays null, CookingTime is zero, and the first
    // TryStartCooking starts nothing.
    _upgradeLevelInfo =
        upgrades ? upgrades->GetCurrentUpgradeLevelInfo(upgrades->GetUpgradeInfo(machine)) : nullptr;
}

void BaseCookingPlace::Disabled() {
    BaseKitchenComponent::Disabled();
    RemoveTimer();
}

void BaseCookingPlace::Destroyed() {
    CookingSounds.Deinit();
}

// ---- Cooking

void BaseCookingPlace::TryStartCooking(const Foods& foods, const StateModel* nextStateModel,
                                       bool restartTimer) {
    if (foods.empty() || !nextStateModel || !_upgradeLevelInfo) return;
    // `foods` holds the result of the round, not what lies in the place now, so a burnt food here
    // means that this round is the burning.
    _isOvercooking = std::any_of(foods.begin(), foods.end(),
                                 [](const FoodModel& food) { return food.State() == CookingState::Burnt; });
    auto boosters = BoosterManager::Instance();
    auto isActive = [&](BoosterType type) { return boosters && boosters->IsBoosterActive(type); };
    // InstantCooking sets only ordinary cooking to 0. Burning gets its own time below, so the
    // booster doesn't burn ready food at once.
    float length = isActive(BoosterType::InstantCooking) ? 0 : _upgradeLevelInfo->CookingTime.Sec();
    if (_isOvercooking) {
        if (isActive(BoosterType::NoOvercook)) return;
        length = _upgradeLevelInfo->OvercookTime.Sec();
    }
    TryStartCooking(foods, nextStateModel, length, restartTimer);
}

void BaseCookingPlace::TryStartCooking(const Foods& foods, const StateModel* nextStateModel,
                                       float cookingTime, bool restartTimer) {
    if (Place()->IsEmpty() || !nextStateModel) return;
    _nextStateModel = nextStateModel;
    _isCooking = true;
    // The events below may lead a subscriber to take the food. OnPlaceFreed then raises the
    // counter, and a timer started after that would cook foods that are gone.
    const int timesFreed = _timesFreed;
    OnCookingStarted.Fire(this);
    auto isTaken = [&] { return _timesFreed != timesFreed; };  // true if a subscriber has emptied the place
    // Only a round that ends in ready food reports Raw; a round of burning doesn't.
    if (!isTaken() && FoodModelUtils::FoodsCookingState(foods) == CookingState::Ready)
        OnStateChanged.Fire({this, CookingState::Raw});
    if (isTaken()) return;

    Engine::Callback<> onEnd{this, [this, foods] { FinishCooking(foods); }};
    Engine::Callback<> onTick{this, &BaseCookingPlace::Tick};
    const bool canGoOn = _timer && _timer->IsActive() && !_timer->IsEnding();
    // A timer that is still running can be kept, so that added food doesn't set the cooking back.
    // Only its callbacks change, and the end then delivers the new foods.
    if (restartTimer || !canGoOn) {
        RemoveTimer();
        _timer = Engine::MakeOwned<CallbackTimer>(this, cookingTime, onEnd, onTick);
    } else {
        _timer->SetupCallbackAction(onEnd, onTick);
        _timer->PauseTimer();  // PauseTimer also advances the timer, which may finish the cooking now
        if (_timer && _timer->IsActive()) _timer->PlayTimer();
    }
}

void BaseCookingPlace::Tick() {
    if (_timer) OnCookingUpdate.Fire({this, _timer->TimerState()});
}

void BaseCookingPlace::RemoveTimer() {
    if (_timer) _timer->RemoveTimer();
}

void BaseCookingPlace::FinishCooking(const Foods& foods) {
    // `foods` belongs to the timer's callback, and freeing or refilling the place may remove or
    // replace that timer, so a copy is used from here on.
    const Foods result = foods;
    Ref<FoodPlace> place = Place();
    place->FreePlace(false);
    // ReceiveFoods calls OnPlacePopulated, which may start the timer for burning. `_isCooking` is reset after that, as
    // food that may burn doesn't count as cooking.
    const int timesFreed = _timesFreed;
    // The counter was read after FreePlace, so the freeing done by this method isn't mistaken for
    // a subscriber's.
    place->ReceiveFoods(result, false);
    // A subscriber may have served the food at once, and the next food may already be cooking.
    if (_timesFreed != timesFreed) return;
    _isCooking = false;
    _nextStateModel = nullptr;
    OnCookingStopped.Fire({this, true});
    OnStateChanged.Fire({this, FoodModelUtils::FoodsCookingState(result)});
}

// ---- Events of the place

void BaseCookingPlace::OnPlaceReceivedFood(const PlaceBase_PlaceReceivedFood& e) {
    if (e.Place == Place()) OnPlacePopulated();
}

void BaseCookingPlace::OnPlaceFreed(const PlaceBase_PlaceFreed& e) {
    // If the place has been filled again by the time the event arrives, the state belongs to the
    // new food and must not be reset.
    if (e.Place != Place() || !Place()->IsEmpty()) return;
    // Raised before the events are fired, so that a TryStartCooking or FinishCooking still on the
    // call stack notices that its food has gone.
    ++_timesFreed;
    _isCooking = false;
    RemoveTimer();
    _isOvercooking = false;
    _nextStateModel = nullptr;
    OnCookingStopped.Fire({this, false});
    OnStateChanged.Fire({this, CookingState::Free});
}

void BaseCookingPlace::OnBoosterActivated(const Booster_Activated& e) {
    if (!_timer || !_timer->IsActive()) return;
    if (e.BoosterType == BoosterType::InstantCooking) {
        // Only ordinary cooking is given zero times; for food that is burning, that would bring on
        // the burnt state at once.
        _isOvercooking ? _timer->Reset() : _timer->Reset(0, 0);
    } else if (e.BoosterType == BoosterType::NoOvercook && _isOvercooking) {
        RemoveTimer();
        OnCookingStopped.Fire({this, false});
        // The food is still in the place, so its own state is reported and not Free.
        OnStateChanged.Fire({this, FoodModelUtils::FoodsCookingState(Place()->FoodModels())});
    }
}

void BaseCookingPlace::OnSecondChance(const Booster_SecondChance& e) {
    if (!_isOvercooking) return;
    // Burnt food is removed, unless the event's type is visitor. In the other cases the timer, if
    // there is one, is reset.
    if (Place()->ContainsBurnt() && e.Type != LevelLimitType::visitor)
        Place()->FreePlace(true);
    else if (_timer)
        _timer->Reset();
}

void BaseCookingPlace::OnLevelFinished() {
    if (_timer) _timer->PauseTimer();
}

// ---- The two kinds of cooking places

void DefaultCookingPlace::OnPlacePopulated() {
    // One recipe covers all the foods present, and its After list is the result. Food that fits no
    // recipe leaves things as they are; food that does restarts the timer.
    if (const StateModel* recipe = CookingStateModel()) TryStartCooking(recipe->After, recipe, true);
}

void SeparatedCookingPlace::Describe(Engine::Fields<SeparatedCookingPlace>& f) {
    f.Base<BaseCookingPlace>();
    f.Value("allow_additives_during_cooking", &SeparatedCookingPlace::AllowAdditivesDuringCooking);
}

void SeparatedCookingPlace::OnPlacePopulated() {
    if (!CombinationInfo) return;
    const Foods present = Place()->FoodModels();
    const Foods next = CombinationInfo->TransitAllFoodsToNextState(present);
    const StateModel* recipe = CombinationInfo->GetStateModelOfFirstSuitableFood(present);
    // With additives allowed, one resulting food restarts the timer, but two or more let a running
    // timer go on, so a late addition is ready together with the rest. Without them, each addition
    // restarts it.
    if (!next.empty() && recipe)
        TryStartCooking(next, recipe, !AllowAdditivesDuringCooking || next.size() < 2);
}

}  // namespace Zadodir
