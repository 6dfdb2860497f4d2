// The energy that levels cost and time brings back.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class EnergyControllerState final : public BaseState {};

class EnergyController final : public StateControllerOf<EnergyControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // There is enough for everything yet.
    int32_t EnergyAmount() const { return 0; }
    int32_t MaxEnergy() const { return 0; }
    bool CanStartLevel() const { return true; }
    bool TrySpendEnergy() { return true; }
    // False when it can't be given.
    bool AddEnergyAmount(int32_t, bool /*isPurchase*/, bool /*checkMaxValue*/, int32_t /*priceHard*/) {
        return false;
    }
    bool AddEndlessEnergy(Tarvik::TimeDelta) { return false; }
};

}  // namespace Zadodir
