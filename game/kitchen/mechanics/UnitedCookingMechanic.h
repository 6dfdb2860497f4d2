// Cooks for all its ready places together. The machine itself is the only thing to tap: it serves, cooks or hands
// out, whatever comes next.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class UnitedCookingMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;
    bool AutoPlace = true;  // the batch goes there by itself

    static void Describe(Engine::Fields<UnitedCookingMechanic>& f);

protected:
    void Connect() override;
    void Tapped() override;
    bool CanStart() const override { return ReadyPlaces->AllPlacesEmpty(); }
    bool HandOut(const Foods& batch) override {
        return ReadyPlaces->TryFillEmpty(batch, ReadyPlaces->Count());
    }
    void AutoServe() override { ReadyPlaces->TryServe(); }
};

}  // namespace Zadodir
