// Knows who has paused the kitchen.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class PauseController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    void Clear() {}  // lets everything run, without telling anybody
};

}  // namespace Zadodir
