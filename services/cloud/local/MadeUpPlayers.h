// Makes up players for the cloud's boards.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

struct Contest {
    std::string Board;
    int64_t Start, End;  // milliseconds since 1970
    int64_t BestScore;   // about the final score of the best made-up player
    int64_t LeastScore;  // made-up players with a lower score aren't listed
    int64_t Places;
    int64_t Taken = 0;  // places that belong to real players
};

// The players as entries of a board, not yet sorted by score.
std::vector<Engine::Json> MadeUpPlayers(const Contest& contest, int64_t now);

}  // namespace Services
