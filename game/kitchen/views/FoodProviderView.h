// The look of a box with ingredients, by its upgrade level and its content.
#pragma once

#include <memory>

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/time/KitchenMotion.h"

namespace Engine {
class Sprite;
class SpriteRenderer;
}  // namespace Engine

namespace Zadodir {

class BaseAnimationWrapper;
class FoodProvider;

class FoodProviderView : public GameComponent {
public:
    // Played when `FoodProvider::GetFood` returns food.
    ProviderAnimationType AnimationType = ProviderAnimationType::None;
    Engine::Ref<FoodProviderView> ChildView;

    // `enable` is false if the provider's upgrade is still locked.
    virtual void Setup(bool enable, FoodProvider& provider);

    static void Describe(Engine::Fields<FoodProviderView>& f);

protected:
    virtual void FindTarget() = 0;
    virtual void UpdateAppearance() = 0;
    virtual void OnFoodProvideAttempted(Engine::Ref<FoodProvider> provider);
    void SetupChildView(bool enable, FoodProvider& provider);

    int UpgradeLevel = 0;
    Engine::Ref<FoodProvider> Provider;
    KitchenMotion Motion;

private:
    Engine::OwnedSequence _sequence;
};

class SpriteFoodProviderView final : public FoodProviderView {
public:
    Engine::Ref<Engine::SpriteRenderer> TargetSprite;  // by default the renderer on the same object
    std::vector<std::shared_ptr<const Engine::Sprite>> LevelSprites;

    static void Describe(Engine::Fields<SpriteFoodProviderView>& f);

protected:
    void FindTarget() override;
    void UpdateAppearance() override;
};

class BaseAnimationFoodProviderView : public FoodProviderView {
public:
    Engine::Ref<BaseAnimationWrapper> TargetAnimation;  // by default the animation on the same object
    std::vector<std::string> LevelSkins;

protected:
    void FindTarget() override;
    void SetupSkin();
};

// Plays its animation when `FoodProvider::GetFood` returns food.
class AnimationFoodProviderView final : public BaseAnimationFoodProviderView {
public:
    std::vector<std::string> LevelAnimations;

    static void Describe(Engine::Fields<AnimationFoodProviderView>& f);

protected:
    void UpdateAppearance() override;
    void OnFoodProvideAttempted(Engine::Ref<FoodProvider> provider) override;
};

struct PortionsAnimsInfo {
    std::vector<std::string> PortionsAnimations;  // animations by the number of portions, from 0
    static void Describe(Engine::Fields<PortionsAnimsInfo>& f);
};

class AnimationFoodProviderPortionsView final : public BaseAnimationFoodProviderView {
public:
    std::vector<PortionsAnimsInfo> LevelAnimations;

    void Setup(bool enable, FoodProvider& provider) override;
    static void Describe(Engine::Fields<AnimationFoodProviderPortionsView>& f);

protected:
    void UpdateAppearance() override;

private:
    void UpdatePortionAnim(bool startPaused);

    int _portionsAmount = -1;
};

}  // namespace Zadodir
