// Cooks a batch when it is tapped, and then fills the ready places, as an ice-cream machine does.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class AutoCookingMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;
    FoodModel PlateFoodName;                        // put on every empty ready place; optional
    Engine::Ref<FoodProvider> CookingFoodProvider;  // a tap on this box also starts the cooking; optional
    UpgradeModel BaseCookingFoodUpgrade;  // the upgrade of CookingFoodProvider; by default that of its food
    bool AutoPlace = true;                // if false, a batch stays in the machine until a tap
    bool StartCookingIfFilled = true;     // cooks even if no ready place is free
    // Without addings, a tap on the ready places serves the first dish that a guest wants. With addings, the player
    // taps the dish to serve.
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<AutoCookingMechanic>& f);

protected:
    void Connect() override;
    bool CanStart() const override;
    bool HandOut(const Foods& batch) override;
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
