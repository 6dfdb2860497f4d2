// The subscribers event and how far the player is in it.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class SubscribersEventControllerState final : public BaseState {};

class SubscribersEventController final
    : public StateControllerOf<SubscribersEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
