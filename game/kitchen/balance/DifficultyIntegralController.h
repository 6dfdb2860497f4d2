// How hard the levels have been for the player lately.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class DifficultyIntegralInfo final : public BaseState {};

class DifficultyIntegralController final : public StateControllerOf<DifficultyIntegralInfo, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
