// Draws the difficulty curves of a restaurant.
#pragma once

#include <string>
#include <vector>

#include "tests/balance/People.h"

struct CurvePoint {
    bool IsHard = false;
    // The fraction of each skill's people who win the level at the first try.
    std::array<float, Skills> Won{};
};

// Draws a line for each skill, and a bar behind each hard level.
void DrawCurves(const std::vector<CurvePoint>& levels, const std::string& png);
