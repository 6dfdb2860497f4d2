// A drinks machine, such as for coffee. It brews by itself when a cup is empty, and then fills all empty cups.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class DefaultDrinkMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;

    int CookingCapacity() const override { return ReadyPlaces->Count(); }
    float MinimumCookingTime() const override { return CookingPlace->CookingTime().Sec(); }

    static void Describe(Engine::Fields<DefaultDrinkMechanic>& f);

protected:
    void Connect() override;
    void Begin() override { Brew(); }
    bool HandOut(const Foods& batch) override { return ReadyPlaces->TryFillEmpty(batch, CookingCapacity()); }
    void AutoServe() override { ReadyPlaces->TryServe(); }

private:
    void Brew();
};

}  // namespace Zadodir
