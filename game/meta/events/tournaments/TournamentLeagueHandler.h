// Decides whether the player is promoted or relegated after a tournament.
#pragma once

#include "engine/data/Enum.h"
#include "game/meta/events/tournaments/TournamentWrapper.h"

namespace Zadodir {

NAMED_ENUM(LeagueMoveDirection, Down = -1, None = 0, Up = 1)

class TournamentLeagueHandler {
public:
    static constexpr int32_t LastRankThatCounts = 998;

    TournamentLeagueHandler(TournamentsControllerState& state, const TournamentsConfig& config)
        : _state(state), _config(config) {}

    void TrySetDefaultLeagueForNewPlayer();
    void UpdateLeague(TournamentWrapper& tournament);
    // `league` is the player's league when the tournament began, `players` the count of players in the
    // division.
    LeagueMoveDirection GetPlayerLeagueMoveDirection(int32_t league, int32_t rank, size_t players) const;
    // 100 for the first rank, 50 for an unknown one.
    static float GetRatingPercent(int32_t rank, size_t players);

private:
    TournamentsControllerState& _state;
    const TournamentsConfig& _config;
};

}  // namespace Zadodir
