// Whether music and sounds are on, and which there are.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class SoundControllerState final : public BaseState {};

class SoundController final : public StateControllerOf<BaseState, SoundControllerState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
