// Moves raw food from a box into pans, fried food onto plates, and adds extra ingredients.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class DefaultFryingMechanic final : public KitchenMechanic {
public:
    FoodModel BaseCookingFoodName;        // raw food in the box
    UpgradeModel BaseCookingFoodUpgrade;  // the box's upgrade; by default that of its food
    Engine::Ref<FoodProvider> CookingFoodProvider;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    Engine::Ref<PlaceGroup> ReadyPlaces;
    FoodModel PlateFoodName;  // put on every empty ready place
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<DefaultFryingMechanic>& f);

protected:
    void Connect() override;
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
