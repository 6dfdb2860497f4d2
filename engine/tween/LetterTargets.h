// Tweens for single characters of a text, by their index in it.
#pragma once

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"

namespace Engine {

class TextAnimator;

Tween FadeLetterTo(Ref<TextAnimator> text, int character, float alpha, float seconds);
Tween MoveLetterTo(Ref<TextAnimator> text, int character, Vec2 offset, float seconds);
Tween ScaleLetterTo(Ref<TextAnimator> text, int character, float scale, float seconds);

}  // namespace Engine
