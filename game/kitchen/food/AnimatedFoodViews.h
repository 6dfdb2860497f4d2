// Animated views of foods: played when a food appears, when it is taken away, or for a dish.
#pragma once

#include "engine/skeleton/Skeleton.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodViewBase.h"
#include "game/kitchen/food/LayerOrderAnimationTimeDepended.h"

namespace Zadodir {

using AnimationFoodViewBase = FoodViewBase<SceneSkeletonWrapper, Engine::Skeleton>;

// Animations, Skins and Offsets go by upgrade level.
class CommonAnimationFoodView : public AnimationFoodViewBase {
public:
    std::shared_ptr<const Engine::SkeletonData> SkeletonData;
    std::vector<std::string> Animations, Skins;
    std::vector<Engine::Vec2> Offsets;
    float TimeScale = 1;
    float Scale = 1;
    bool CompleteIfCooking = true;  // on a cooking place, shows the end of the animation at once

    std::string_view ComponentName() const override { return "AnimationFoodView"; }
    void ShowFoodInOrder(FoodController&, float, float) override {}

    static void Describe(Engine::Fields<CommonAnimationFoodView>& f);

protected:
    virtual int AnimationLevel() const { return CurUpgradeLevel(); }
    virtual int SkinLevel() const { return CurUpgradeLevel(); }
    bool Play();

    bool _wasShown = false;

private:
    bool _isInitialized = false;
};

// Plays its animation when the food appears, and stays at the end.
class AnimationFoodView final : public CommonAnimationFoodView {
public:
    bool UseCustomUpgrades = false;  // the two upgrades below select the animation and the skin
    UpgradeModel UpgradeAnimations, UpgradeSkins;

    void ShowFood(FoodController& food) override;
    void Hide() override;

    static void Describe(Engine::Fields<AnimationFoodView>& f);

protected:
    int AnimationLevel() const override;
    int SkinLevel() const override;

private:
    KitchenMotion _motion;
};

// For a CustomPlaceView: plays its animation when the food is taken away.
class AnimationHideFoodView final : public CommonAnimationFoodView {
public:
    void ShowFood(FoodController& food) override { Fc = &food; }
    void Hide() override;

private:
    void OnComplete();
};

// ---- Dishes ------------------------------------------------------------------------------------------

struct FoodDependedAnimationView {
    std::vector<FoodModel> Foods;         // the dish must contain all of these foods; if empty, any dish fits
    std::vector<std::string> Animations;  // animations by upgrade level; no animation beyond the last entry
    static void Describe(Engine::Fields<FoodDependedAnimationView>& f);
};

// Plays an animation that depends on the dish's foods, and keeps it when others are added. Not shown in
// orders.
class AnimationDishDependView final : public DishViewBase<SceneSkeletonWrapper, Engine::Skeleton> {
public:
    // The first entry that fits the dish is used.
    std::vector<FoodDependedAnimationView> DependedAnimationView;
    Zadodir::LayerOrderAnimationTimeDepended LayerOrderAnimationTimeDepended;
    Engine::Vec2 Offset;
    std::shared_ptr<const Engine::SkeletonData> SkeletonData;
    float TimeScale = 1;

    std::string_view ComponentName() const override { return "AnimationDishDependView"; }
    void ShowDish(FoodController& food, const std::vector<FoodModel>& foods) override;
    void ShowDishOrder(FoodController&, const std::vector<FoodModel>&, float, float) override {}
    void SetupOrderInLayer(std::string_view, int) override {}
    void Hide() override;

    static void Describe(Engine::Fields<AnimationDishDependView>& f);
    void Step() override;

private:
    std::string FindAnimation(const std::vector<FoodModel>& foods) const;
    bool IsPlaying(const std::string& animation);
    void Play(const std::string& animation, bool fromItsEnd);

    bool _isInitialized = false, _wasShown = false;
    KitchenMotion _motion;
};

}  // namespace Zadodir
