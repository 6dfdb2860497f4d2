// The cloud on the player's own machine learns from the game's configs when tournaments run, and how good others are in them.
// Whoever runs a real one enters that there.
#pragma once

namespace Zadodir {

struct StarTournamentConfig;
struct TournamentsConfig;

struct CloudCalendars {
    static void Enter(const TournamentsConfig& config);
    static void Enter(const StarTournamentConfig& config);
};

}  // namespace Zadodir
