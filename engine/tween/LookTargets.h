// Tweens for colours, opacity, the fill of images and the volume of sounds.
#pragma once

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"

namespace Engine {

class AudioSource;
class CanvasGroup;
class Graphic;
class Image;
class SpriteRenderer;

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds);
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds);
Tween ColorTo(Ref<SpriteRenderer> sprite, Color color, float seconds);
Tween FadeTo(Ref<SpriteRenderer> sprite, float alpha, float seconds);
Tween FillTo(Ref<Image> image, float fill, float seconds);
Tween FadeTo(Ref<CanvasGroup> group, float alpha, float seconds);
Tween VolumeTo(Ref<AudioSource> source, float volume, float seconds);

}  // namespace Engine
