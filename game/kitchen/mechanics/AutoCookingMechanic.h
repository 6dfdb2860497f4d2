// Cooks a batch when it is tapped, and then moves it to the ready places by itself, such as an ice-cream machine.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class AutoCookingMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;
    FoodModel PlateFoodName;                        // always lies on the ready places; optional
    Engine::Ref<FoodProvider> CookingFoodProvider;  // a box that also starts the cooking; optional
    UpgradeModel BaseCookingFoodUpgrade;  // the upgrade of CookingFoodProvider; by default that of the food
    bool AutoPlace = true;                // if false, a tap moves the batch
    bool StartCookingIfFilled = true;     // cooks even if no ready place is free
    // Without addings, a tap on any ready place serves the first dish. With addings, it serves the tapped dish.
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<AutoCookingMechanic>& f);

protected:
    void Connect() override;
    bool CanStart() const override;
    bool HandOut(const Foods& batch) override;  // fills each place with a portion
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
