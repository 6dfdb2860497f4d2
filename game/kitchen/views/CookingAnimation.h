// Animations that machines play while they cook, or when food is put on them or taken away.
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

// Base of the machines' animations. A pause of the game stops the animation and the delay before it.
class MachineAnimation : public BaseKitchenComponent {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // by default the first animation on this object or below it
    LayerOrderAnimationTimeDepended LayerSettings;
    float DelayBeforePlayingAnim = 0;

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}
    void Step() override;

protected:
    void TriggerAnimationStart();
    virtual void StartAnimation();
    void StopAnimation();  // also goes back to the first frame

    bool _isPlaying = false;

private:
    float _remainingTime = 0;
    KitchenMotion _motion;
};

struct AnimationVariant {
    std::vector<FoodModel> Foods;
    std::vector<std::string> LevelAnimations, LevelSkins;

    bool IsEmpty() const { return Foods.empty(); }
    void Apply(BaseAnimationWrapper& animation, const UpgradeModel& upgrade) const;
    static void Describe(Engine::Fields<AnimationVariant>& f);
};

// Plays while any of the places cooks. Doesn't start while the booster for instant cooking is active.
class CookingAnimation : public MachineAnimation {
public:
    CookingPlaceList CookingPlaces;       // by default the nearest place on this object or above it
    bool AdaptiveAnimationSpeed = false;  // sets the speed so that the animation ends with the cooking
    // Stops when the food of one place is ready or taken, even if others still cook.
    bool RewindToStartAfterStateChanged = false;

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

class CookingAnimationDependingFoods final : public CookingAnimation {
public:
    UpgradeModel Upgrade;
    std::vector<AnimationVariant> AnimationVariants;

    static void Describe(Engine::Fields<CookingAnimationDependingFoods>& f);

protected:
    void OnStartCooking(Engine::Ref<BaseCookingPlace> place) override;
};

// Plays the first variant when a place starts to cook, and the second one when it is freed.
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
