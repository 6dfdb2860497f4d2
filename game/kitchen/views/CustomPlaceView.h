// Shows some foods of a place with special objects instead of the usual ones.
#pragma once

#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodController.h"

namespace Zadodir {

class CustomPlaceView : public BaseKitchenComponent {
public:
    void Init(KitchenStarter&) override;
    void PostInit(KitchenStarter&) override {}

    virtual Engine::Ref<FoodController> FindCustomView(const FoodController& food);
    virtual void Hide(const FoodController& food);
    using BaseKitchenComponent::Hide;

private:
    std::vector<Engine::Ref<FoodController>> _foodControllers;
};

// Combines several views. FindCustomView removes those that aren't active from the list.
class CustomPlaceViewGroup final : public CustomPlaceView {
public:
    std::vector<Engine::Ref<CustomPlaceView>> CustomPlaceViews;

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter& starter) override;
    Engine::Ref<FoodController> FindCustomView(const FoodController& food) override;
    void Hide(const FoodController& food) override;

    static void Describe(Engine::Fields<CustomPlaceViewGroup>& f);
};

}  // namespace Zadodir
