// The rewards for coming back every day.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class DailyRewardControllerState final : public BaseState {};

class DailyRewardController final : public StateControllerOf<DailyRewardControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
