// The curves of a restaurant as a picture.
#pragma once

#include <string>
#include <vector>

#include "tests/balance/People.h"

struct CurvePoint {
    bool IsHard = false;
    std::array<float, Skills> Won{};  // the part of people who win this level at the first try
};

// A line for each skill; bars stand behind hard levels.
void DrawCurves(const std::vector<CurvePoint>& levels, const std::string& png);
