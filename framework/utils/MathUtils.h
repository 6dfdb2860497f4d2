// Small sums that the engine has no use for.
#pragma once

namespace Tarvik {

struct MathUtils {
    // From one range to another; what lies outside stays outside.
    static constexpr float Remap(float value, float from1, float to1, float from2, float to2) {
        return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
    }
};

}  // namespace Tarvik
