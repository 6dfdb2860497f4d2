// The star tournament and the player's place in it.
#pragma once

#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class StarTournamentControllerState final : public BaseState {};
class StarTournamentControllerLocalState final : public BaseState {};

class StarTournamentController final
    : public StateControllerOf<StarTournamentControllerState, StarTournamentControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;
};

}  // namespace Zadodir
