// Objects and pictures of machines that change with an upgrade's level, or while something is cooking.
#pragma once

#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class BaseAnimationWrapper;
class BaseCookingPlace;

class CookingLook : public BaseKitchenComponent {
public:
    // By default the nearest place on this object or above it.
    std::vector<Engine::Ref<BaseCookingPlace>> CookingPlaces;
    UpgradeModel Upgrade;  // the level of this upgrade selects the look when the kitchen opens
    // The idle look returns when no place cooks and, with SetupIdleIfFoodReady, also when no place holds raw
    // or burnt food.
    bool SetupIdleIfFoodReady = false;
    // Changes to the cooking look when CookingAnimation has ended, not when the cooking starts.
    bool ChangeAfterCookingAnimation = false;
    Engine::Ref<BaseAnimationWrapper> CookingAnimation;

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}
    void CheckDescription() override {}
    static void Describe(Engine::Fields<CookingLook>& f);

protected:
    virtual void Prepare(int level) = 0;
    virtual void Show(bool cooking) = 0;
    using BaseKitchenComponent::Show;

private:
    void OnStarted();
    void OnStopped();
    void OnStateChanged();
    void ShowCooking() { Show(true); }
};

// Shows an object while something is cooking.
class CookingObjectView final : public CookingLook {
public:
    std::vector<Engine::Ref<Engine::Object>> LevelObjects;
    static void Describe(Engine::Fields<CookingObjectView>& f);

protected:
    void Prepare(int level) override;
    void Show(bool cooking) override;

private:
    Engine::Ref<Engine::Object> _current;
    KitchenMotion _motion;
};

struct LevelCookingSprite {
    std::shared_ptr<const Engine::Sprite> Cooking, Idle;  // without Cooking, the picture doesn't change
    static void Describe(Engine::Fields<LevelCookingSprite>& f);
};

// Chooses the picture by the upgrade's level, and by whether something is cooking.
class CookingStageDependentView final : public CookingLook {
public:
    std::vector<LevelCookingSprite> LevelSprites;
    static void Describe(Engine::Fields<CookingStageDependentView>& f);

protected:
    void Prepare(int level) override;
    void Show(bool cooking) override;

private:
    LevelCookingSprite _current;
};

}  // namespace Zadodir
