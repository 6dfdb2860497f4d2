// The subscribers event and how far the player is in it.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class SubscribersEventControllerState final : public BaseState {};

class SubscribersEventController final
    : public StateControllerOf<SubscribersEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
