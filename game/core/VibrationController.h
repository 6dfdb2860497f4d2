// Whether the device may vibrate.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class VibrationControllerState final : public BaseState {};

class VibrationController final : public StateControllerOf<BaseState, VibrationControllerState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
