// The boosters that the player owns and has chosen.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class BoostersControllerState final : public BaseState {};

class BoostersController final : public StateControllerOf<BoostersControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
