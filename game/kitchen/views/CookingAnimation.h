// Machines that move while they cook, or when food is put on them.
#pragma once

#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/kitchen/food/LayerOrderAnimationTimeDepended.h"

namespace Zadodir {

class BaseAnimationWrapper;
class BaseCookingPlace;
class FoodPlace;
struct FoodPlaceState;

using CookingPlaceList = std::vector<Engine::Ref<BaseCookingPlace>>;

// An animation that rests at its first frame and begins some time after its cause. The game's pause stops both.
class MachineAnimation : public BaseKitchenComponent {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // else the first one below
    LayerOrderAnimationTimeDepended LayerSettings;
    float DelayBeforePlayingAnim = 0;

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}
    void Step() override;

protected:
    void TriggerAnimationStart();
    virtual void StartAnimation();
    void StopAnimation();  // back to the first frame

    bool _isPlaying = false;

private:
    float _remainingTime = 0;
    KitchenMotion _motion;
};

// One name for each level of an upgrade.
struct AnimationVariant {
    std::vector<FoodModel> Foods;  // for which it is
    std::vector<std::string> LevelAnimations, LevelSkins;

    bool IsEmpty() const { return Foods.empty(); }
    void Apply(BaseAnimationWrapper& animation, const UpgradeModel& upgrade) const;
    static void Describe(Engine::Fields<AnimationVariant>& f);
};

// Plays while any of the places cooks, and never while cooking takes no time.
class CookingAnimation : public MachineAnimation {
public:
    CookingPlaceList CookingPlaces;               // none: the one that it belongs to
    bool AdaptiveAnimationSpeed = false;          // it lasts as long as the cooking does
    bool RewindToStartAfterStateChanged = false;  // as soon as something is no longer raw

    float CalculateRateScale(const BaseCookingPlace& place) const;

    static void Describe(Engine::Fields<CookingAnimation>& f);
    void Init(KitchenStarter& starter) override;

protected:
    virtual void OnStartCooking(Engine::Ref<BaseCookingPlace> place);
    virtual void OnStopCooking();
    virtual void OnBoosterActivate() { IsInstaCookActive = true; }

    bool IsInstaCookActive = false;

private:
    void OnStateChanged(const FoodPlaceState& e);
};

// Another animation for other foods.
class CookingAnimationDependingFoods final : public CookingAnimation {
public:
    UpgradeModel Upgrade;
    std::vector<AnimationVariant> AnimationVariants;

    static void Describe(Engine::Fields<CookingAnimationDependingFoods>& f);

protected:
    void OnStartCooking(Engine::Ref<BaseCookingPlace> place) override;
};

// Plays once whenever something changes: the first variant when raw food comes, the second when the place is free.
class CookingSwitchAnimation final : public MachineAnimation {
public:
    UpgradeModel Upgrade;
    std::vector<AnimationVariant> Variants;
    CookingPlaceList CookingPlaces;

    static void Describe(Engine::Fields<CookingSwitchAnimation>& f);
    void Init(KitchenStarter& starter) override;

protected:
    void StartAnimation() override;

private:
    void OnStateChanged(const FoodPlaceState& e);
    void ApplyVariant(size_t index);
    void OnComplete();
};

// Plays once when food is put on one of the places.
class PlaceFillAnimation final : public MachineAnimation {
public:
    std::vector<Engine::Ref<FoodPlace>> Places;

    static void Describe(Engine::Fields<PlaceFillAnimation>& f);
    void Init(KitchenStarter& starter) override;

private:
    void OnFoodPlaced();
    void End();
};

}  // namespace Zadodir
