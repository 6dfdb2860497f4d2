#include "game/meta/events/tournaments/TournamentsController.h"

#include "game/core/state/GameState.h"

namespace Zadodir {

void TournamentsController::SetVanityRank(int32_t rank) {
    State->VanityRank = rank;
    Owner().Save(false);
}

}  // namespace Zadodir
