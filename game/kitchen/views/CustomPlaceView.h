// Shows some foods of a place by objects of its own, in the place of the usual ones.
#pragma once

#include "game/core/scenes/starters/KitchenStarter.h"
#include "game/kitchen/food/FoodController.h"

namespace Zadodir {

class CustomPlaceView : public BaseKitchenComponent {
public:
    void Init(KitchenStarter&) override {}
    void PostInit(KitchenStarter&) override {}

    virtual Engine::Ref<FoodController> FindCustomView(const FoodController& /*food*/) { return {}; }
    virtual void Hide(const FoodController& /*food*/) {}
};

}  // namespace Zadodir
