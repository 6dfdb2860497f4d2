// When to ask the player for a rating.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class RateDialogControllerState final : public BaseState {};

class RateDialogController final : public StateControllerOf<RateDialogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
