// Draws a diagram of a restaurant's levels: how many people of each skill win them at the first try.
#pragma once

#include <string>
#include <vector>

#include "tests/balance/People.h"

struct CurvePoint {
    bool IsHard = false;
    // The fraction of each skill's people who win the level at the first try.
    std::array<float, Skills> Won{};
};

void DrawCurves(const std::vector<CurvePoint>& levels, const std::string& png);
