// Makes the levels of a restaurant as hard as they shall be, by playing them.
#pragma once

#include <string>

#include "game/kitchen/KitchenTypes.h"
#include "tests/balance/Curves.h"

// How many people of each skill shall win a level at the first try. The last one of a restaurant is its hardest.
std::array<float, 3> WantedWins(Zadodir::DifficultyGrade grade, bool isLast);

// Plays all levels again and again, and writes into the kitchen's config what it has found: how fast the guests of
// a level come, where it says that at all, and otherwise how hard the orders are that are made up for it.
void TuneLevels(const std::string& restaurant, const std::string& configFile, int rounds);
