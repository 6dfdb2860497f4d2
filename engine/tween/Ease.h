// Easing functions: how a movement gathers and loses speed between its start and its end.
#pragma once

#include <cstdint>

namespace Engine {

struct EnumTable;

// "In" starts gently, "Out" ends gently. OutBack goes beyond the end and returns, OutElastic swings round the
// end, and OutBounce bounces off it. InBack, InElastic and InBounce do the same at the start.
enum class Ease : uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
};
const EnumTable& NamesOf(Ease*);

float Evaluate(Ease ease, float progress);

}  // namespace Engine
