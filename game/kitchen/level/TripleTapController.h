// Whether the player knows that three taps throw food away.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class TripleTapControllerState final : public BaseState {};

class TripleTapController final : public StateControllerOf<TripleTapControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
