// Makes a food place cook: raw food gets ready after some time, and may burn when it stays there.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/core/time/CallbackTimer.h"
#include "game/kitchen/food/CombinationInfo.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/kitchen/views/CookingPlaceSounds.h"

namespace Zadodir {

struct Booster_Activated;
struct Booster_SecondChance;
struct PlaceBase_PlaceFreed;
struct PlaceBase_PlaceReceivedFood;
struct UpgradeLevelInfo;

struct CookingStoppedEvent {
    Engine::Ref<BaseCookingPlace> CookingPlace;
    bool IsTimerEnded;
};
struct CookingTimerState {
    Engine::Ref<BaseCookingPlace> Place;
    Zadodir::TimerState TimerState;
};
struct FoodPlaceState {
    Engine::Ref<BaseCookingPlace> Place;
    CookingState State;
};

class BaseCookingPlace : public BaseKitchenComponent {
public:
    Tarvik::EventBus<Engine::Ref<BaseCookingPlace>> OnCookingStarted;
    Tarvik::EventBus<CookingStoppedEvent> OnCookingStopped;
    Tarvik::EventBus<CookingTimerState> OnCookingUpdate;
    Tarvik::EventBus<FoodPlaceState> OnStateChanged;

    CookingPlaceSounds CookingSounds;

    Engine::Ref<FoodPlace> Place() const;  // the food place on the same object
    const MachineModel& Machine() const { return _machine; }
    // False while the food is ready but may still burn.
    bool IsCooking() const { return _isCooking; }
    const StateModel* NextStateModel() const { return _nextStateModel; }
    const StateModel* CookingStateModel() const;  // the recipe for the foods that lie here now
    Tarvik::TimeDelta CookingTime() const;
    Engine::Ref<CallbackTimer> Timer() const { return _timer.get(); }

    void Setup(const MachineModel& machine);

    static void Describe(Engine::Fields<BaseCookingPlace>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}
    void Disabled() override;
    void Destroyed() override;

protected:
    using Foods = std::vector<FoodModel>;

    virtual void OnPlacePopulated() = 0;
    // Without `cookingTime`, the machine's upgrade and the boosters set the time. Without `restartTimer`, a running
    // timer goes on and then finishes these foods.
    void TryStartCooking(const Foods& foods, const StateModel* nextStateModel, bool restartTimer);
    void TryStartCooking(const Foods& foods, const StateModel* nextStateModel, float cookingTime,
                         bool restartTimer);
    void FinishCooking(const Foods& foods);

    std::shared_ptr<const Zadodir::CombinationInfo> CombinationInfo;

private:
    void OnPlaceReceivedFood(const PlaceBase_PlaceReceivedFood& e);
    void OnPlaceFreed(const PlaceBase_PlaceFreed& e);
    void OnBoosterActivated(const Booster_Activated& e);
    void OnSecondChance(const Booster_SecondChance& e);
    void OnLevelFinished();
    void Tick();
    void RemoveTimer();

    mutable Engine::Ref<FoodPlace> _place;
    MachineModel _machine;
    std::shared_ptr<const UpgradeLevelInfo> _upgradeLevelInfo;
    Engine::Owned<CallbackTimer> _timer;
    const StateModel* _nextStateModel = nullptr;
    bool _isCooking = false;
    bool _isOvercooking = false;
    int _timesFreed = 0;
};

// Cooks all foods on the place together, by one recipe.
class DefaultCookingPlace final : public BaseCookingPlace {
protected:
    void OnPlacePopulated() override;
};

// Cooks each food on the place by its own recipe, but all at the same time.
class SeparatedCookingPlace final : public BaseCookingPlace {
public:
    // If true, food added during the cooking joins the running timer. Otherwise the timer begins anew.
    bool AllowAdditivesDuringCooking = false;

    static void Describe(Engine::Fields<SeparatedCookingPlace>& f);

protected:
    void OnPlacePopulated() override;
};

}  // namespace Zadodir
