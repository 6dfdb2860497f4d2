// The look of letters: outline, shadow and thickness. In a `.data` file:
//
//     FontMaterial  outline=12 outline_color=#5b3a29 shadow=0,-6 shadow_color=#00000060
//
// Lengths are hundredths of the text's size.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Math.h"

namespace Engine {

class FontMaterial final : public DataAsset {
public:
    float Outline = 0;  // in hundredths of the text's size; the glyphs' textures have room for about 20
    Color OutlineColor = Color::Black();

    Vec2 Shadow;  // offset of the shadow, which the outline casts, too
    Color ShadowColor = Color::Clear();
    float ShadowSoftness = 0;

    float Thickness = 0;  // added to every side of the strokes

    static void Describe(Fields<FontMaterial>& f);
};

}  // namespace Engine
