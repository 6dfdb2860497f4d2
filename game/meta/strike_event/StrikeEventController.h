// The strike event and how far the player is in it.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class StrikeEventControllerState final : public BaseState {};

class StrikeEventController final : public StateControllerOf<StrikeEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
