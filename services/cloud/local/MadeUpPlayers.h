// Made-up players, so that nobody is alone on a board. They play a few times a day, each in their own way: some begin late,
// some give up early, and a few hardly ever rest. A contest always has the same ones, and another contest others.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

struct Contest {
    std::string Board;
    int64_t Start, End;  // milliseconds since 1970
    int64_t BestScore;   // the best players' final score, which varies a little between contests
    int64_t LeastScore;  // players are listed from this score on
    int64_t Places;
    int64_t Taken = 0;  // places of real players, who replace the made-up ones that would end last
};

// The players as entries of a board, in the order of their final ranks.
std::vector<Engine::Json> MadeUpPlayers(const Contest& contest, int64_t now);

}  // namespace Services
