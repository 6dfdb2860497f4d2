// Others who play, so that nobody is alone on a board. They play a few times a day, each in their own way: some begin late,
// some give up early, and a few hardly ever rest. They are the same whenever somebody looks, and others in every contest.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

struct Contest {
    std::string Board;
    int64_t Start, End;  // milliseconds since 1970
    int64_t BestScore;   // which the best have in the end, more in some contests than in others
    int64_t LeastScore;  // before that nobody is there
    int64_t Places;
    int64_t Taken = 0;  // by real players, in the place of those who would end last
};

// As entries of a board, those who end as the best first.
std::vector<Engine::Json> MadeUpPlayers(const Contest& contest, int64_t now);

}  // namespace Services
