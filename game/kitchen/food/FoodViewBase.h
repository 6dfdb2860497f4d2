// The looks of a food: lying on a place, as a part of a dish, and as a wish in a guest's bubble. A FoodController shows
// itself through all views that it finds below its object. What they list by level has an entry for each level of the
// food's upgrade.
#pragma once

#include "engine/object/Object.h"
#include "game/kitchen/food/FoodController.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"

namespace Zadodir {

// What a food is drawn with lies in front of the machines. Foods are numbered from here, so that they also lie in
// front of a guest's bubble.
inline constexpr std::string_view FoodLayer = "Kitchen/Front";

// Whether a dish has all these in it, whatever else there is.
inline bool HasFoods(const std::vector<FoodModel>& dish, const std::vector<FoodModel>& foods) {
    return std::all_of(foods.begin(), foods.end(),
                       [&](const FoodModel& food) { return FoodModelUtils::FoodsContains(dish, food); });
}

class IViewBase {
public:
    virtual ~IViewBase() = default;
    virtual void Hide() = 0;
    virtual void SetupOrderInLayer(std::string_view layer, int start) = 0;  // its own order counts from there
};

// The food that is shown is one of `foods`, which lie together.
class IFoodViewBase : public virtual IViewBase {
public:
    virtual void ShowFood(FoodController& food) = 0;
    virtual void ShowFoodInOrder(FoodController& food, float maxWidth, float maxHeight) = 0;
};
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

// Draws by one component, which is TC with the wrapper T round it. It lies below, and is made when it is first needed.
template <class T, class TC>
class CommonViewBase : public Engine::Component, public virtual IViewBase {
public:
    int SortingOrder = 0;

    virtual std::string_view ComponentName() const = 0;  // of the object that carries it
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

    Engine::Ref<FoodController> Fc;  // that is shown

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
