// Levels that can be played again for prestige.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PrestigeLevelControllerState final : public BaseState {};

class PrestigeLevelController final : public StateControllerOf<BaseState, PrestigeLevelControllerState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
