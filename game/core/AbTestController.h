// The tests that the player takes part in, and their groups.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class AbTestControllerState final : public BaseState {};

class AbTestController final : public StateControllerOf<AbTestControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
