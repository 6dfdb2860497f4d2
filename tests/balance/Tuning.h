// Makes the levels of a restaurant as hard as they shall be, by playing them.
#pragma once

#include <string>

#include "game/core/basics/KitchenTypes.h"
#include "tests/balance/Curves.h"

constexpr size_t LevelsOfFirstHour = 14;

// A level's place on the player's way. Whoever has just begun gets through, and the last one of a restaurant is its
// hardest.
enum class Stretch { FirstHour, Middle, Last };
Stretch StretchOf(const std::string& restaurant, size_t level, size_t levels);

// How many people of each skill shall win a level at the first try.
std::array<float, 3> WantedWins(Zadodir::DifficultyGrade grade, Stretch stretch);

// Plays all levels again and again, and writes into the kitchen's config what it has found: how fast the guests of
// a level come, where it says that at all, and otherwise how hard the orders are that are made up for it.
void TuneLevels(const std::string& restaurant, const std::string& configFile, int rounds);
