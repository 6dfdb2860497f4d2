// The boosters that the player owns and has chosen.
#pragma once

#include "game/core/state/BaseStateController.h"
#include "game/kitchen/KitchenTypes.h"

namespace Zadodir {

class BoostersControllerState final : public BaseState {};

class BoostersController final : public StateControllerOf<BoostersControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool IsEndlessBoosterActive(BoosterType) const { return false; }  // there are none yet
};

}  // namespace Zadodir
