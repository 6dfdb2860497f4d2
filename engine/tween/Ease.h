// Easing functions: how a movement gathers and loses speed from 0 to 1.
#pragma once

#include <cstdint>

namespace Engine {

struct EnumTable;

// "In" starts gently, "Out" ends gently. Back swings beyond the end,
// Elastic swings round it, Bounce falls on it.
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
