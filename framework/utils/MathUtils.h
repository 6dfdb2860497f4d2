// Converts numbers from one range to another.
#pragma once

namespace Tarvik {

struct MathUtils {
    // The result is not clamped to the second range.
    static constexpr float Remap(float value, float from1, float to1, float from2, float to2) {
        return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
    }
};

}  // namespace Tarvik
