// How far the player has come: episodes, levels, attempts and unlocks.
#pragma once

#include "game/core/BaseStateController.h"

namespace Zadodir {

class ProgressControllerState final : public BaseState {};
class LocalProgressControllerState final : public BaseState {};

class ProgressController final
    : public StateControllerOf<ProgressControllerState, LocalProgressControllerState> {
public:
    using StateControllerOf::StateControllerOf;

    int FinishedLevelsCount() const { return 0; }
};

}  // namespace Zadodir
