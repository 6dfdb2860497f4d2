// Sends the player's questions to the support.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class HelpshiftController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
