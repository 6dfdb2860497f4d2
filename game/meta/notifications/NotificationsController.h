// The notes that the device shows while the game is closed.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class NotificationsControllerState final : public BaseState {};

class NotificationsController final : public StateControllerOf<BaseState, NotificationsControllerState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
