// Food views that show a sprite, which depends on the food's upgrade level.
#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodViewBase.h"

namespace Zadodir {

using LevelSprites = std::vector<std::shared_ptr<const Engine::Sprite>>;
using SpriteFoodViewBase = FoodViewBase<SpriteWrapper, Engine::SpriteRenderer>;
using SpriteDishViewBase = DishViewBase<SpriteWrapper, Engine::SpriteRenderer>;
using SpriteOrderViewBase = OrderViewBase<SpriteWrapper, Engine::SpriteRenderer>;

// The sprites for one level of the food's own upgrade. The level of `Upgrade` chooses one of them.
struct SpriteFoodViewInfo {
    UpgradeModel Upgrade;
    Zadodir::LevelSprites LevelSprites;
    static void Describe(Engine::Fields<SpriteFoodViewInfo>& f);
};
using SpriteOrderViewInfo = SpriteFoodViewInfo;

// ---- Foods -------------------------------------------------------------------------------------------

class SpriteFoodView : public SpriteFoodViewBase {
public:
    Zadodir::LevelSprites LevelSprites;
    Engine::Vec3 Offset;
    bool NeedMidLayer = false;  // drawn behind other foods

    std::string_view ComponentName() const override { return "SpriteFoodView"; }
    void ShowFood(FoodController& food) override;
    void ShowFoodInOrder(FoodController& food, float maxWidth, float maxHeight) override;

    static void Describe(Engine::Fields<SpriteFoodView>& f);

protected:
    virtual std::shared_ptr<const Engine::Sprite> LevelSprite() const;
};

// Pulses red while it is shown.
class SpriteFoodViewGlowing final : public SpriteFoodView {
public:
    void ShowFood(FoodController& food) override;
    void Hide() override;

private:
    KitchenMotion _motion;
};

class DependentSpriteFoodView final : public SpriteFoodView {
public:
    std::vector<SpriteFoodViewInfo> Levels;

    std::string_view ComponentName() const override { return "DependentSpriteFoodView"; }
    static void Describe(Engine::Fields<DependentSpriteFoodView>& f);

protected:
    std::shared_ptr<const Engine::Sprite> LevelSprite() const override;
};

// ---- Dishes ------------------------------------------------------------------------------------------

// A sprite that doesn't depend on the other foods of the dish.
class SpriteDishView final : public SpriteDishViewBase {
public:
    Zadodir::LevelSprites LevelSprites;

    std::string_view ComponentName() const override { return "SpriteDishView"; }
    void ShowDish(FoodController& food, const std::vector<FoodModel>& foods) override;
    void ShowDishOrder(FoodController& food, const std::vector<FoodModel>& foods, float maxWidth,
                       float maxHeight) override;

    static void Describe(Engine::Fields<SpriteDishView>& f);
};

struct FoodDependedSpriteView {
    std::vector<FoodModel> Foods;  // the dish must contain all of these foods; if empty, any dish fits
    Zadodir::LevelSprites LevelSprites;
    static void Describe(Engine::Fields<FoodDependedSpriteView>& f);
};

// Uses the first entry whose foods the dish contains. If there is none, the sprite doesn't change.
class SpriteDishDependView final : public SpriteDishViewBase {
public:
    std::vector<FoodDependedSpriteView> DependedSpriteViews;

    std::string_view ComponentName() const override { return "SpriteDishDependView"; }
    void ShowDish(FoodController& food, const std::vector<FoodModel>& foods) override;
    void ShowDishOrder(FoodController& food, const std::vector<FoodModel>& foods, float maxWidth,
                       float maxHeight) override;

    static void Describe(Engine::Fields<SpriteDishDependView>& f);
};

// ---- Wishes ------------------------------------------------------------------------------------------

class SpriteOrderView : public SpriteOrderViewBase {
public:
    Zadodir::LevelSprites LevelSprites;
    Engine::Vec3 Offset;
    float Scale = 1;
    float Rotation = 0;  // in degrees

    std::string_view ComponentName() const override { return "SpriteOrderView"; }
    void ShowOrder(FoodController& food, const std::vector<FoodModel>& foods) override;

    static void Describe(Engine::Fields<SpriteOrderView>& f);

protected:
    virtual std::shared_ptr<const Engine::Sprite> LevelSprite() const;
};

class DependentSpriteOrderView final : public SpriteOrderView {
public:
    std::vector<SpriteOrderViewInfo> Levels;

    std::string_view ComponentName() const override { return "DependentSpriteOrderView"; }
    static void Describe(Engine::Fields<DependentSpriteOrderView>& f);

protected:
    std::shared_ptr<const Engine::Sprite> LevelSprite() const override;
};

}  // namespace Zadodir
