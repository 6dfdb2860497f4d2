// The ranking of the player's division in the league tournament.
#pragma once

#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/windows/TournamentBoardView.h"

namespace Zadodir {

class SimpleTournamentRatingView final : public TournamentBoardView<TournamentsManager> {
public:
    SimpleTournamentRatingView();

    bool UpdateStatusMessage() override;
};

}  // namespace Zadodir
