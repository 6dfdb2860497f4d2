// Views of boosters on a cooking place. They are shown when the booster is activated, and some also when food
// is ready.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/core/sound/SoundId.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class CookingTimerHolder;
class SceneSkeletonWrapper;
struct Booster_Activated;
struct FoodPlaceState;
struct OnPauseChanged;

// Belongs on or below the object of the place's CookingTimerHolder.
class BaseBoosterView : public BaseKitchenComponent {
public:
    Engine::Ref<SceneSkeletonWrapper> AnimationWrapper;
    std::string ActivationAnimationName = "activation", ActionAnimationName = "action";
    bool LoopActionAnimation = false;
    SoundId ActivationSound;

    virtual bool ShowActivationOnlyOnce() const { return true; }
    virtual Zadodir::BoosterType BoosterType() const = 0;
    bool IsAnimationActive() const { return _isAnimationActive; }

    static void Describe(Engine::Fields<BaseBoosterView>& f);
    // PostInit reads `Cooking` of the CookingTimerHolder, which must therefore be set up first.
    int RunOrder() const override { return 1; }
    void Created() override { DisplayBoost(false); }
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter& starter) override;

protected:
    enum class Moment { Activation, Action };

    virtual void DisplayBoost(bool active);
    virtual void OnFoodChangedState(const FoodPlaceState&) {}
    void ShowBoost(Moment moment);
    bool IsBoostActive() const;
    Engine::Ref<CookingTimerHolder> TimerHolder() const;

    bool _isAnimationActive = false;

private:
    void OnActivated(const Booster_Activated& e);
    void OnAnimationEnd();
    void OnPause(const OnPauseChanged& e);
    void OnCleared();  // called when PauseController::Clear has ended all pauses

    bool _isLoopActionScheduled = false;
    mutable Engine::Ref<CookingTimerHolder> _timerHolder;
};

class InstantCookingBoostView final : public BaseBoosterView {
public:
    Zadodir::BoosterType BoosterType() const override { return Zadodir::BoosterType::InstantCooking; }

protected:
    void DisplayBoost(bool active) override;
    void OnFoodChangedState(const FoodPlaceState& e) override;
};

// Shows that ready food can't burn. If instant cooking is active, too, its animation is shown first.
class NoOvercookBoostView final : public BaseBoosterView {
public:
    Zadodir::BoosterType BoosterType() const override { return Zadodir::BoosterType::NoOvercook; }

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter& starter) override;

protected:
    void OnFoodChangedState(const FoodPlaceState& e) override;

private:
    void WaitForInstantCooking();
    void OnInstantCooking();
    void OnInstantCookingSeen();
    void OnLevelFinished();

    Engine::Ref<InstantCookingBoostView> _instantCooking;
    bool _isFoodReady = false;
};

class WaiterBoostView final : public BaseBoosterView {
public:
    Zadodir::BoosterType BoosterType() const override { return Zadodir::BoosterType::Waiter; }
    bool ShowActivationOnlyOnce() const override { return false; }
};

class DoubleCoinBoostView final : public BaseBoosterView {
public:
    Zadodir::BoosterType BoosterType() const override { return Zadodir::BoosterType::DoubleIncome; }
};

}  // namespace Zadodir
