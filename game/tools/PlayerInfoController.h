// The player's name and looks.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoState final : public BaseState {};

class PlayerInfoController final : public StateControllerOf<PlayerInfoState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
