// Several taps, each with a drink of its own, and glasses that are filled one at a time.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class MultipleDrinksMechanic final : public KitchenMechanic {
public:
    struct CookingVariant {
        FoodModel RawFood;
        Engine::Ref<Zadodir::FoodProvider> FoodProvider;
        UpgradeModel BaseCookingFoodUpgrade;  // of the tap; none: that of the drink

        static void Describe(Engine::Fields<CookingVariant>& f);
    };

    std::vector<CookingVariant> CookingVariants;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    Engine::Ref<PlaceGroup> ReadyPlaces;

    static void Describe(Engine::Fields<MultipleDrinksMechanic>& f);

protected:
    void Connect() override;
    void AutoServe() override;

private:
    void Pour(Engine::Ref<FoodProvider> drink);
};

}  // namespace Zadodir
