// A machine that cooks for all its `ReadyPlaces` at once, such as an ice machine with several cups.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class UnitedCookingMechanic final : public BatchMechanic {
public:
    Engine::Ref<PlaceGroup> ReadyPlaces;
    bool AutoPlace = true;  // batches move to the ready places by themselves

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
