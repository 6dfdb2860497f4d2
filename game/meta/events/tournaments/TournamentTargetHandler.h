// What a league tournament can be about. After each level that the player wins, its row says what that brings.
#pragma once

#include <string>

#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Zadodir {

class GameState;

struct TournamentTargetHandler {
    TournamentTarget Target;
    const char* ContentBundle;  // its pictures; empty for none
    bool (*CanStartTournament)(const GameState& game);
    int32_t (*OnLevelWon)();  // called while the level's scene is still there

    // For what nobody knows there is one, too: it never starts and brings nothing.
    static const TournamentTargetHandler& Of(TournamentTarget target);
};

}  // namespace Zadodir
