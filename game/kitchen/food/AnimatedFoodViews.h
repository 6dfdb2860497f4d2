// Foods that move when they come, when they go, or as dishes.
#pragma once

#include "engine/skeleton/Skeleton.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodViewBase.h"
#include "game/kitchen/food/LayerOrderAnimationTimeDepended.h"

namespace Zadodir {

using AnimationFoodViewBase = FoodViewBase<SceneSkeletonWrapper, Engine::Skeleton>;

// What both kinds of animated foods have. One animation, skin and place for each level.
class CommonAnimationFoodView : public AnimationFoodViewBase {
public:
    std::shared_ptr<const Engine::SkeletonData> SkeletonData;
    std::vector<std::string> Animations, Skins;
    std::vector<Engine::Vec2> Offsets;
    float TimeScale = 1;
    float Scale = 1;
    bool CompleteIfCooking = true;  // in a place that cooks it is seen as it is in the end

    std::string_view ComponentName() const override { return "AnimationFoodView"; }
    void ShowFoodInOrder(FoodController&, float, float) override {}

    static void Describe(Engine::Fields<CommonAnimationFoodView>& f);

protected:
    virtual int AnimationLevel() const { return CurUpgradeLevel(); }
    virtual int SkinLevel() const { return CurUpgradeLevel(); }
    bool Play();  // false when there is nothing to play

    bool _wasShown = false;

private:
    bool _isInitialized = false;
};

// Plays when the food is shown, and stays at its end.
class AnimationFoodView final : public CommonAnimationFoodView {
public:
    bool UseCustomUpgrades = false;  // these two choose, instead of the food's own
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

// Plays when the food is taken away, and is gone at its end. The game's pause doesn't stop it.
class AnimationHideFoodView final : public CommonAnimationFoodView {
public:
    void ShowFood(FoodController& food) override { Fc = &food; }
    void Hide() override;

private:
    void OnComplete();
};

// ---- Dishes ------------------------------------------------------------------------------------------

struct FoodDependedAnimationView {
    std::vector<FoodModel> Foods;         // a dish that has all of them; none: any dish
    std::vector<std::string> Animations;  // a level beyond the last one has none
    static void Describe(Engine::Fields<FoodDependedAnimationView>& f);
};

// Plays what the dish was when it appeared; what is added later changes nothing. It isn't seen in orders.
class AnimationDishDependView final : public DishViewBase<SceneSkeletonWrapper, Engine::Skeleton> {
public:
    std::vector<FoodDependedAnimationView> DependedAnimationView;  // the first that fits counts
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
