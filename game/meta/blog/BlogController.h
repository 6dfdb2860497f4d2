// The player's blog: its tasks, followers and level.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class BlogControllerState final : public BaseState {};

class BlogController final : public StateControllerOf<BlogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
