// Cooks one of several foods at a time, each in its own place. They share the ready places.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class MultipleFoodsMechanic final : public KitchenMechanic {
public:
    struct CookingVariant {
        FoodModel RawFood;
        Engine::Ref<BaseCookingPlace> CookingPlace;
        int Portions = 1;  // number of ready places that a batch fills

        static void Describe(Engine::Fields<CookingVariant>& f);
    };

    std::vector<CookingVariant> CookingVariants;
    Engine::Ref<PlaceGroup> ReadyPlaces;
    bool StartCookingIfFilled = true;  // cooks even if no ready place is free

    static void Describe(Engine::Fields<MultipleFoodsMechanic>& f);

protected:
    void Connect() override;
    void AutoServe() override { ReadyPlaces->TryServe(); }

private:
    void Tapped(const CookingVariant& food);
    bool HandOut(const CookingVariant& food, bool evenInVain);
};

}  // namespace Zadodir
