// The energy that levels cost and time brings back.
#pragma once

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
};

}  // namespace Zadodir
