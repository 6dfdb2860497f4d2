// Tweens for what is seen and heard: colours, fading and volumes.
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
