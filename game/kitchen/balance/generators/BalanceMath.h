// A tolerant comparison of floats, and the curve for the seconds per tap and the dishes per order in
// generated levels.
#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace Zadodir {

inline bool NearlyEqual(float a, float b) {
    float larger = std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(0.000001f * larger, 8 * std::numeric_limits<float>::denorm_min());
}

// As `x` grows, the result goes smoothly from a - b to a + b.
inline float BalanceCurve(float a, float b, float x) {
    return a + b * static_cast<float>(std::tanh(static_cast<double>(x) / std::numbers::pi));
}

}  // namespace Zadodir
