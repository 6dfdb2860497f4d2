// The mechanic of dishes that are assembled first and then baked, as on a pizza table with an oven.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class AssembledCookingMechanic final : public KitchenMechanic {
public:
    FoodModel BaseFoodName;      // put on every empty assembly place
    FoodModel RequiredFoodName;  // a dish without it can't be baked
    Engine::Ref<PlaceGroup> AssemblyPlaces;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    Engine::Ref<PlaceGroup> ReadyPlaces;
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<AssembledCookingMechanic>& f);

protected:
    void Connect() override;
    void AutoServe() override;
};

}  // namespace Zadodir
