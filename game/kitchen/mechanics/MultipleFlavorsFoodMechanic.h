// Distributes a cooked base to several stations, each of which adds its own flavour.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class MultipleFlavorsFoodMechanic final : public BatchMechanic {
public:
    struct FlavorVariant {
        FoodModel Flavor;
        Engine::Ref<Zadodir::TapListener> TapListener;  // takes taps for the whole station
        Engine::Ref<PlaceGroup> Places;

        static void Describe(Engine::Fields<FlavorVariant>& f);
    };

    std::vector<FlavorVariant> FlavorVariants;
    Engine::Ref<PlaceGroup> ReadyPlaces;

    static void Describe(Engine::Fields<MultipleFlavorsFoodMechanic>& f);

protected:
    void Connect() override;
    bool HandOut(const Foods& batch) override;
    void AutoServe() override { ReadyPlaces->TryServe(); }

private:
    void TakeFrom(const PlaceGroup& station);
};

}  // namespace Zadodir
