// The energy that levels cost and time brings back.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class EnergyControllerState final : public BaseState {};

class EnergyController final : public StateControllerOf<EnergyControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t EnergyAmount() const { return 0; }
};

}  // namespace Zadodir
