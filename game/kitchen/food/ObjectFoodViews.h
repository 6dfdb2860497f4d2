// Foods that are made of objects: the right ones are switched on, copied, or moved to where this level has them.
#pragma once

#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/food/FoodViewBase.h"

namespace Zadodir {

// One of several objects. It isn't seen in orders.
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

// Several objects at a time, which levels can share.
class MultipleObjectsFoodView final : public Engine::Component, public IFoodViewBase {
public:
    std::vector<ObjectLevelInfo> Levels;

    void ShowFood(FoodController& food) override;
    void ShowFoodInOrder(FoodController& food, float, float) override { ShowFood(food); }
    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}

    static void Describe(Engine::Fields<MultipleObjectsFoodView>& f);
};

// A copy of a template, made by the level of the first time and kept. It isn't seen in orders.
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

// For a food that something else draws, such as its machine.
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
    float Rotation = 0;  // degrees
    float Scale = 1;
    static void Describe(Engine::Fields<TransformInfo>& f);
};

// Moves, turns and resizes its own object while it is shown, on top of where that stands.
class TransformViewBase : public Engine::Component, public virtual IViewBase {
public:
    std::vector<TransformInfo> LevelTransforms;

    void Hide() override;
    void SetupOrderInLayer(std::string_view, int) override {}
    static void Describe(Engine::Fields<TransformViewBase>& f);

protected:
    void Apply(FoodController& food);

private:
    const TransformInfo* _currentTransformInfo = nullptr;  // that is applied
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
