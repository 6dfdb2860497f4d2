/*
 * Builds tweens for colour, opacity, image fill and volume by naming the getter and setter that
 * TweenTo works through.
 */
#include "engine/tween/LookTargets.h"

#include "engine/audio/AudioSource.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {

// Reads the opacity out of the whole colour, to serve as the getter beside SetAlpha in the FadeTo
// of graphics and sprites.
template <class T>
static float AlphaOf(const T& seen) {
    return seen.GetColor().A;
}

// The colour includes A, so this drives the opacity as well; a FadeTo on the same graphic at the
// same time would write it too.
Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
    return TweenTo(graphic, &Graphic::GetColor, &Graphic::SetColor, color, seconds);
}
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds) {
    return TweenTo(graphic, &AlphaOf<Graphic>, &Graphic::SetAlpha, alpha, seconds);
}
Tween ColorTo(Ref<SpriteRenderer> sprite, Color color, float seconds) {
    return TweenTo(sprite, &SpriteRenderer::GetColor, &SpriteRenderer::SetColor, color, seconds);
}
Tween FadeTo(Ref<SpriteRenderer> sprite, float alpha, float seconds) {
    return TweenTo(sprite, &AlphaOf<SpriteRenderer>, &SpriteRenderer::SetAlpha, alpha, seconds);
}
Tween FillTo(Ref<Image> image, float fill, float seconds) {
    return TweenTo(image, &Image::Fill, &Image::SetFill, fill, seconds);
}
Tween FadeTo(Ref<CanvasGroup> group, float alpha, float seconds) {
    return TweenTo(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha, seconds);
}
Tween VolumeTo(Ref<AudioSource> source, float volume, float seconds) {
    return TweenTo(source, &AudioSource::Volume, &AudioSource::SetVolume, volume, seconds);
}

}  // namespace Engine
