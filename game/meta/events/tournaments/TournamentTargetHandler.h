// The rules for each target of a league tournament: whether it can start, and the points of a won level.
#pragma once

#include <string>

#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Zadodir {

class GameState;

struct TournamentTargetHandler {
    TournamentTarget Target;
    const char* ContentBundle;  // the bundle with the target's pictures; "" if it has none
    bool (*CanStartTournament)(const GameState& game);
    int32_t (*OnLevelWon)();  // returns the points for the level that was just won

    // `Unknown` has a handler, too: its tournaments never start and bring no points.
    static const TournamentTargetHandler& Of(TournamentTarget target);
};

}  // namespace Zadodir
