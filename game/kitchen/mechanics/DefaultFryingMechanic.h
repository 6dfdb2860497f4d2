// Raw food from a box into the pans, fried food onto the plates, and extra ingredients on top.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class DefaultFryingMechanic final : public KitchenMechanic {
public:
    FoodModel BaseCookingFoodName;        // raw, from the box
    UpgradeModel BaseCookingFoodUpgrade;  // of the box; none: that of the food
    Engine::Ref<FoodProvider> CookingFoodProvider;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    Engine::Ref<PlaceGroup> ReadyPlaces;
    FoodModel PlateFoodName;  // always there on the ready places
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<DefaultFryingMechanic>& f);

protected:
    void Connect() override;
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
