// A dish is put together first, then baked, and waits to be served: a pizza table with its oven.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class AssembledCookingMechanic final : public KitchenMechanic {
public:
    FoodModel BaseFoodName;      // always there on the assembly places
    FoodModel RequiredFoodName;  // without it nothing goes into the oven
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
