// Every place cooks by itself and, once its food is served, begins again: a juice press with its glasses.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class SeparatePlacesAutoCooker final : public KitchenMechanic {
public:
    FoodModel RawFoodName;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    bool ThrowFoodWithoutAddings = false;  // else only what has an extra ingredient
    bool IsFillAlways = false;             // however a place became free
    bool IsPlateRequired = false;          // one comes with the food
    FoodModel PlateFoodName;
    // Without any, a tap anywhere on the machine serves; else one on the very place.
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<SeparatePlacesAutoCooker>& f);

protected:
    void Connect() override;
    void Begin() override { Refill(); }
    void AutoServe() override { ServeFirst(); }

private:
    void Refill();
    bool ServeFirst();
    void Serve(Engine::Ref<FoodPlace> place);
    void ThrowAway(Engine::Ref<FoodPlace> place);
    void OnFoodPlaced(Engine::Ref<FoodPlace> place);
};

}  // namespace Zadodir
