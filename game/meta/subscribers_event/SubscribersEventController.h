// The subscribers event and how far the player is in it.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class SubscribersEventControllerState final : public BaseState {};

class SubscribersEventController final
    : public StateControllerOf<SubscribersEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t LastShownWinWindowStep = -1;  // whose reward a window has shown
    int32_t StepsAmount = 0;
    int32_t CurrentStep = 0;
};

}  // namespace Zadodir
