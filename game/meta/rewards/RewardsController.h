// Rewards that the player has won and not yet been given.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class RewardsControllerState final : public BaseState {};

class RewardsController final : public StateControllerOf<RewardsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
