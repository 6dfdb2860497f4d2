// The level that is played or comes next.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class LevelController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
