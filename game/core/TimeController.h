// The game's clock, by which everything that takes real hours and days is measured.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class TimeControllerState final : public BaseState {};

class TimeController final : public StateControllerOf<TimeControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
