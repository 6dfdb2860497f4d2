// The things that adorn the player, owned and worn.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class VanityItemsControllerState final : public BaseState {};

class VanityItemsController final : public StateControllerOf<VanityItemsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
