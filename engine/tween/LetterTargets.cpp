/*
 * Builds tweens for single characters by binding the index into a getter and a setter of
 * TextAnimator and handing both to TweenTo.
 */
#include "engine/tween/LetterTargets.h"

#include "engine/text/TextAnimator.h"
#include "engine/tween/TweenNode.h"

namespace Engine {

namespace {

// V is deduced from the getter, the setter and `end`, so all three must agree on the type: float
// for alpha and scale, Vec2 for the offset.
template <class V>
Tween LetterTo(Ref<TextAnimator> text, int character, V (TextAnimator::*get)(int) const,
               void (TextAnimator::*set)(int, V), V end, float seconds) {
    // Everything is captured by value, since the tween uses it after this call has returned.
    auto read = [=](const TextAnimator& animator) { return (animator.*get)(character); };
    auto write = [=](TextAnimator& animator, V value) { (animator.*set)(character, value); };
    return TweenTo(std::move(text), read, write, end, seconds);
}

}  // namespace

Tween FadeLetterTo(Ref<TextAnimator> text, int character, float alpha, float seconds) {
    return LetterTo(std::move(text), character, &TextAnimator::Alpha, &TextAnimator::SetAlpha, alpha,
                    seconds);
}
Tween MoveLetterTo(Ref<TextAnimator> text, int character, Vec2 offset, float seconds) {
    return LetterTo(std::move(text), character, &TextAnimator::Offset, &TextAnimator::SetOffset, offset,
                    seconds);
}
Tween ScaleLetterTo(Ref<TextAnimator> text, int character, float scale, float seconds) {
    return LetterTo(std::move(text), character, &TextAnimator::Scale, &TextAnimator::SetScale, scale,
                    seconds);
}

}  // namespace Engine
