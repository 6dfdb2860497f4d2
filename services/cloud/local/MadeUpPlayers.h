// Others who play, so that nobody is alone on a board. They are always the same on the same board, and their scores grow
// while it runs.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

// As entries of a board, the best first. The best one has `bestScore` when `progress` has come from 0 to 1.
std::vector<Engine::Json> MadeUpPlayers(const std::string& board, int64_t count, double bestScore,
                                        double progress);

}  // namespace Services
