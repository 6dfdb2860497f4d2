// The look of letters beyond their colour: outline, shadow, thickness and shades. Written as data:
//
//     FontMaterial  outline=12 outline_color=#5b3a29 shadow=0,-6 shadow_color=#00000060
//
// Lengths are hundredths of the text's size, so that a large text looks like a small one.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Math.h"

namespace Engine {

class FontMaterial final : public DataAsset {
public:
    float Outline = 0;  // width of the outline; the glyphs' textures have room for about 20
    Color OutlineColor = Color::Black();

    Vec2 Shadow;  // offset of the shadow, which includes the outline
    Color ShadowColor = Color::Clear();
    float ShadowSoftness = 0;

    float Thickness = 0;  // added to every side of the strokes
    // Factors of the text's colour at the top and the foot of capital letters.
    Color TopColor, BottomColor;

    static void Describe(Fields<FontMaterial>& f);
};

}  // namespace Engine
