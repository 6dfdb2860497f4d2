// A machine whose places cook by themselves, such as a juice press with glasses.
#pragma once

#include "game/kitchen/mechanics/KitchenMechanic.h"

namespace Zadodir {

class SeparatePlacesAutoCooker final : public KitchenMechanic {
public:
    FoodModel RawFoodName;
    Engine::Ref<CookingPlaceGroup> CookingPlaces;
    // If false, only burnt food and food with extra ingredients can be thrown away. If `Addings` is empty, no
    // food can be thrown away at all.
    bool ThrowFoodWithoutAddings = false;
    bool IsFillAlways = false;     // refills a place whenever it is emptied
    bool IsPlateRequired = false;  // PlateFoodName is added to the food
    FoodModel PlateFoodName;
    // Extra ingredients. If there are none, a tap on `CookingPlaces` serves the first dish that a guest
    // wants. Otherwise, the player taps the dish to serve.
    std::vector<FoodProviderDescription> Addings;

    static void Describe(Engine::Fields<SeparatePlacesAutoCooker>& f);

protected:
    void Connect() override;
    void Begin() override { Refill(); }
    void AutoServe() override { ServeFirst(); }

private:
    void Refill();
    bool ServeFirst();
    void Serve(Engine::Ref<FoodPlace> place);
    void ThrowAway(Engine::Ref<FoodPlace> place);
    void OnFoodPlaced(Engine::Ref<FoodPlace> place);
};

}  // namespace Zadodir
