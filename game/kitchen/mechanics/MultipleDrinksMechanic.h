// A bar with several drinks: a tap on a drink's jar fills one glass.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class MultipleDrinksMechanic final : public KitchenMechanic {
public:
    struct CookingVariant {
        FoodModel RawFood;
        Engine::Ref<Zadodir::FoodProvider> FoodProvider;
        UpgradeModel BaseCookingFoodUpgrade;  // the upgrade of FoodProvider; by default that of the drink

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
