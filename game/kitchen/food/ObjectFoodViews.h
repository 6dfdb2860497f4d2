// Food views made of objects, which are activated, copied or moved by the food's upgrade level.
#pragma once

#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodViewBase.h"

namespace Zadodir {

// Shows the object that belongs to the food's upgrade level. Not shown in orders.
class ObjectFoodView final : public Engine::Component, public IFoodViewBase {
public:
    std::vector<Engine::Ref<Engine::Object>> LevelObjects;

    void ShowFood(FoodController& food) override;
    void ShowFoodInOrder(FoodController&, float, float) override {}
    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}

    static void Describe(Engine::Fields<ObjectFoodView>& f);
    void Created() override;

private:
    KitchenMotion _motion;
};

struct ObjectLevelInfo {
    std::vector<Engine::Ref<Engine::Object>> Objects;
    static void Describe(Engine::Fields<ObjectLevelInfo>& f);
};

// Shows several objects for each upgrade level; levels can share them.
class MultipleObjectsFoodView final : public Engine::Component, public IFoodViewBase {
public:
    std::vector<ObjectLevelInfo> Levels;

    void ShowFood(FoodController& food) override;
    void ShowFoodInOrder(FoodController& food, float, float) override { ShowFood(food); }
    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}

    static void Describe(Engine::Fields<MultipleObjectsFoodView>& f);
};

// Shows a copy of a template. The food's upgrade level selects the template when the food is first shown, and
// the copy is kept. Not shown in orders.
class TemplateFoodView final : public Engine::Component, public IFoodViewBase {
public:
    std::vector<Engine::Ref<Engine::Object>> LevelTemplates;

    void ShowFood(FoodController& food) override;
    void ShowFoodInOrder(FoodController&, float, float) override {}
    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}

    static void Describe(Engine::Fields<TemplateFoodView>& f);

private:
    Engine::Ref<Engine::Object> _viewComponent;
};

// The view of a food that is drawn by another object, such as its machine.
class EmptyFoodView final : public Engine::Component, public IFoodViewBase {
public:
    void ShowFood(FoodController&) override {}
    void ShowFoodInOrder(FoodController&, float, float) override {}
    void Hide() override {}
    void SetupOrderInLayer(std::string_view, int) override {}
    static void Describe(Engine::Fields<EmptyFoodView>&) {}
};

// ---- Places ------------------------------------------------------------------------------------------

struct TransformInfo {
    Engine::Vec3 Position;
    float Rotation = 0;  // in degrees
    float Scale = 1;
    static void Describe(Engine::Fields<TransformInfo>& f);
};

// Moves, turns and scales its object by an entry of LevelTransforms while the food is shown.
class TransformViewBase : public Engine::Component, public virtual IViewBase {
public:
    std::vector<TransformInfo> LevelTransforms;

    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}
    static void Describe(Engine::Fields<TransformViewBase>& f);

protected:
    void Apply(FoodController& food);

private:
    const TransformInfo* _currentTransformInfo = nullptr;
};

class TransformFoodView final : public TransformViewBase, public IFoodViewBase {
public:
    void ShowFood(FoodController& food) override { Apply(food); }
    void ShowFoodInOrder(FoodController& food, float, float) override { Apply(food); }
};
class TransformDishView final : public TransformViewBase, public IDishViewBase {
public:
    void ShowDish(FoodController& food, const std::vector<FoodModel>&) override { Apply(food); }
    void ShowDishOrder(FoodController& food, const std::vector<FoodModel>&, float, float) override {
        Apply(food);
    }
};
class TransformOrderView final : public TransformViewBase, public IOrderViewBase {
public:
    void ShowOrder(FoodController& food, const std::vector<FoodModel>&) override { Apply(food); }
};

}  // namespace Zadodir
