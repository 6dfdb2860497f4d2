// The two rankings of a star tournament: the player's division in a short tournament, and all players.
#pragma once

#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/tournaments/windows/TournamentBoardView.h"

namespace Zadodir {

// The player's division in the present short tournament.
class SubTournamentRatingView final : public TournamentBoardView<StarTournamentManager> {
public:
    SubTournamentRatingView();

    bool ShowTop3Frames() const override { return false; }
    bool UpdateStatusMessage() override;
};

// The best of all players, and this player at any rank.
class LeaderboardRatingView final : public TournamentBoardView<StarTournamentManager> {
public:
    LeaderboardRatingView();

    bool ShowTop3Frames() const override { return false; }
};

}  // namespace Zadodir
