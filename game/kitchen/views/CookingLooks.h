// What looks different while something cooks: a glowing ring, steam, a closed lid.
#pragma once

#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class BaseAnimationWrapper;
class BaseCookingPlace;

class CookingLook : public BaseKitchenComponent {
public:
    std::vector<Engine::Ref<BaseCookingPlace>> CookingPlaces;  // none: the one that it belongs to
    UpgradeModel Upgrade;                                // its level when the kitchen opens chooses the look
    bool SetupIdleIfFoodReady = false;                   // at rest as soon as all food is ready
    bool ChangeAfterCookingAnimation = false;            // only when this one has played:
    Engine::Ref<BaseAnimationWrapper> CookingAnimation;  // optional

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

// An object that is there while something cooks.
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
    std::shared_ptr<const Engine::Sprite> Cooking, Idle;  // the first can be left out
    static void Describe(Engine::Fields<LevelCookingSprite>& f);
};

// Two pictures for its own object.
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
