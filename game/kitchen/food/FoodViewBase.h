// Interfaces and bases of food views: for a food alone, as part of a dish, and in a guest's order.
#pragma once

#include "engine/object/Object.h"
#include "game/kitchen/food/FoodController.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"

namespace Zadodir {

inline constexpr std::string_view FoodLayer = "Kitchen/Front";

inline bool HasFoods(const std::vector<FoodModel>& dish, const std::vector<FoodModel>& foods) {
    return std::all_of(foods.begin(), foods.end(),
                       [&](const FoodModel& food) { return FoodModelUtils::FoodsContains(dish, food); });
}

class IViewBase {
public:
    virtual ~IViewBase() = default;
    virtual void Hide() = 0;
    virtual void SetupOrderInLayer(std::string_view layer, int start) = 0;
};

class IFoodViewBase : public virtual IViewBase {
public:
    virtual void ShowFood(FoodController& food) = 0;
    virtual void ShowFoodInOrder(FoodController& food, float maxWidth, float maxHeight) = 0;
};
// `foods` are all foods of the dish, including the food that the view shows.
class IDishViewBase : public virtual IViewBase {
public:
    virtual void ShowDish(FoodController& food, const std::vector<FoodModel>& foods) = 0;
    virtual void ShowDishOrder(FoodController& food, const std::vector<FoodModel>& foods, float maxWidth,
                               float maxHeight) = 0;
};
class IOrderViewBase : public virtual IViewBase {
public:
    virtual void ShowOrder(FoodController& food, const std::vector<FoodModel>& foods) = 0;
};

// Base of views that draw with one component TC and its wrapper T, on a child object that is created when needed.
template <class T, class TC>
class CommonViewBase : public Engine::Component, public virtual IViewBase {
public:
    int SortingOrder = 0;

    virtual std::string_view ComponentName() const = 0;  // the name of the child object
    void Hide() override {
        if (_viewComponent) _viewComponent->Hide();
    }
    void SetupOrderInLayer(std::string_view layer, int start) override {
        if constexpr (std::is_same_v<T, SpriteWrapper>)
            ViewComponent().SetupOrder(layer, start + SortingOrder);
        else
            ViewComponent().SetupSortingLayer(layer, start + SortingOrder);
    }

protected:
    T& ViewComponent() {
        if (!_viewComponent) {
            Engine::Ref<Engine::Object> child = Engine::Object::Create(ComponentName(), &Owner());
            child->Add<TC>();
            _viewComponent = &child->Add<T>();
        }
        return *_viewComponent;
    }
    int CurUpgradeLevel() const { return Fc ? Fc->CurUpgradeLevel() : -1; }

    Engine::Ref<FoodController> Fc;  // the food that is shown

private:
    Engine::Ref<T> _viewComponent;
};

template <class T, class TC>
class FoodViewBase : public CommonViewBase<T, TC>, public IFoodViewBase {};
template <class T, class TC>
class DishViewBase : public CommonViewBase<T, TC>, public IDishViewBase {};
template <class T, class TC>
class OrderViewBase : public CommonViewBase<T, TC>, public IOrderViewBase {};

}  // namespace Zadodir
