// The curves of a restaurant as a picture.
#pragma once

#include <string>

#include "tests/balance/Players.h"

// A line for each skill, over levels and the part of players who win them at the first try; bars stand behind hard
// levels.
void DrawCurves(const Restaurant& restaurant, const std::string& png);
