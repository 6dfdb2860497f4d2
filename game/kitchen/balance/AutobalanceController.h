// Makes levels easier or harder by what the player has shown.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AutobalanceControllerState final : public BaseState {};

class AutobalanceController final : public StateControllerOf<AutobalanceControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
