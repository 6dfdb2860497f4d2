/*
 * Ties the look of letters to the keys by which files set it, so renaming a key affects every file
 * that uses it.
 */
#include "engine/text/FontMaterial.h"

namespace Engine {

void FontMaterial::Describe(Fields<FontMaterial>& f) {
    f.Value("outline", &FontMaterial::Outline);
    f.Value("outline_color", &FontMaterial::OutlineColor);
    f.Value("shadow", &FontMaterial::Shadow);
    f.Value("shadow_color", &FontMaterial::ShadowColor);
    f.Value("shadow_softness", &FontMaterial::ShadowSoftness);
    f.Value("thickness", &FontMaterial::Thickness);
}

}  // namespace Engine
