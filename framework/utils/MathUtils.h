// Small calculations that the engine doesn't have.
#pragma once

namespace Tarvik {

struct MathUtils {
    // Converts a value from one range to another; a value outside of the first ends up outside of the second.
    static constexpr float Remap(float value, float from1, float to1, float from2, float to2) {
        return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
    }
};

}  // namespace Tarvik
