#include "engine/tween/Ease.h"

#include <cmath>

#include "engine/core/Math.h"
#include "engine/data/Value.h"

namespace Engine {

const EnumTable& NamesOf(Ease*) {
    static const EnumTable table = [] {
        EnumTable names;
        const char* kinds[] = {"Sine", "Quad", "Cubic", "Back", "Elastic", "Bounce"};
        names.Rows.push_back({"Linear", 0});
        for (const char* kind : kinds)
            for (const char* side : {"In", "Out", "InOut"})
                names.Rows.push_back({std::string(side) + kind, static_cast<int64_t>(names.Rows.size())});
        names.Default = static_cast<int64_t>(Ease::OutQuad);
        return names;
    }();
    return table;
}

namespace {

float BounceOut(float t) {
    // Four parabolas: each bounce reaches a quarter of the height of the one before.
    constexpr float Steepness = 7.5625f, Part = 2.75f;
    if (t < 1 / Part) return Steepness * t * t;
    if (t < 2 / Part) return t -= 1.5f / Part, Steepness * t * t + 0.75f;
    if (t < 2.5f / Part) return t -= 2.25f / Part, Steepness * t * t + 0.9375f;
    return t -= 2.625f / Part, Steepness * t * t + 0.984375f;
}

// The "In" form of each easing function: `kind` 0 is Sine, 5 is Bounce. Evaluate makes the "Out" and "InOut"
// forms from the "In" form.
float In(int kind, float t) {
    constexpr float Overshoot = 1.70158f, Swing = 0.3f;
    switch (kind) {
        case 0:
            return 1 - std::cos(t * Pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * ((Overshoot + 1) * t - Overshoot);
        case 4:
            return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - Swing / 4) * 2 * Pi / Swing);
        default:
            return 1 - BounceOut(1 - t);
    }
}

}  // namespace

float Evaluate(Ease ease, float t) {
    if (ease == Ease::Linear || t <= 0 || t >= 1) return Clamp01(t);
    const int kind = (static_cast<int>(ease) - 1) / 3;
    switch ((static_cast<int>(ease) - 1) % 3) {
        case 0:
            return In(kind, t);
        case 1:
            return 1 - In(kind, 1 - t);
        default:
            return t < 0.5f ? In(kind, 2 * t) / 2 : 1 - In(kind, 2 - 2 * t) / 2;
    }
}

}  // namespace Engine
