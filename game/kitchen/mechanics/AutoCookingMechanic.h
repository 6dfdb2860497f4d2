// The player starts it, and the whole batch goes to the ready places by itself: an ice-cream machine.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class AutoCookingMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;
    FoodModel PlateFoodName;                        // always there on the ready places; optional
    Engine::Ref<FoodProvider> CookingFoodProvider;  // another way to start it; optional
    UpgradeModel BaseCookingFoodUpgrade;            // of that box; none: that of the food
    bool AutoPlace = true;                          // else by a tap
    bool StartCookingIfFilled = true;               // also while no ready place is free
    // Without any, a tap anywhere on the ready places serves; else one on the very place.
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<AutoCookingMechanic>& f);

protected:
    void Connect() override;
    bool CanStart() const override;
    bool HandOut(const Foods& batch) override;  // a portion for each place
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
