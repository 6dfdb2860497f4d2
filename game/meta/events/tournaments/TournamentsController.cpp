#include "game/meta/events/tournaments/TournamentsController.h"

#include "game/core/state/GameState.h"

namespace Zadodir {

void TournamentsControllerState::Describe(Engine::Fields<TournamentsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("VanityRank", &TournamentsControllerState::VanityRank);
}

void TournamentsController::SetVanityRank(int32_t rank) {
    State->VanityRank = rank;
    Owner().Save(false);
}

}  // namespace Zadodir
