// The league tournaments and the player's place in them.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class TournamentsControllerState final : public BaseState {};
class TournamentsControllerLocalState final : public BaseState {};

class TournamentsController final
    : public StateControllerOf<TournamentsControllerState, TournamentsControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;

    int32_t LastPlayerScoreChange = 0;  // by the last level
};

}  // namespace Zadodir
