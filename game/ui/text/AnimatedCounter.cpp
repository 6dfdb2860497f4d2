/*
 * Puts a number into a label through a format, and can count from one number to another. A caller
 * sets the start, the end and, if wanted, a callback before StartAnimation, which reads them from
 * the fields. Each step of the count goes through SetupText, so Value and the label change
 * together.
 */
#include "game/ui/text/AnimatedCounter.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/tween/TweenNode.h"
#include "game/core/basics/TweenHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void BaseCountView::Describe(Engine::Fields<BaseCountView>& f) {
    f.Value("Value", &BaseCountView::Text);
    f.Value("count_format", &BaseCountView::CountFormat);
}

void BaseCountView::SetupText(int value) {
    Value = value;
    if (Text) Text->SetupText(Engine::Format(CountFormat, value));
}

void AnimatedCounter::Describe(Engine::Fields<AnimatedCounter>& f) {
    f.Base<BaseCountView>();
    f.Value("ease", &AnimatedCounter::Ease);
}

void AnimatedCounter::SetupStartCount(int value) {
    _startCount = value;
    SetupText(value);
}

void AnimatedCounter::StartAnimation(float duration, float timeScale) {
    const auto start = [](AnimatedCounter& counter) { return static_cast<float>(counter._startCount); };
    const auto show = [](AnimatedCounter& counter, float count) {
        // Rounds to the nearest whole number, so 2.6 shows as 3, where the cast alone would give
        // 2.
        counter.SetupText(static_cast<int>(std::nearbyint(count)));
    };
    TweenHelper::ReplaceSequence(this, Sequence)
        .TimeScale(timeScale)
        .Append(
            TweenTo(Engine::Ref<AnimatedCounter>(this), start, show, static_cast<float>(_endCount), duration)
                .Ease(Ease))
        .Call({this, &AnimatedCounter::ShowEnd});
    SetupText(_startCount);  // the label may still show the end of an earlier count
}

void AnimatedCounter::ShowEnd() {
    SetupText(_endCount);
    // The field is emptied before the call, so a callback that the called code sets up for its
    // next count is kept.
    Engine::Callback<> callback = std::exchange(_callback, {});
    callback();
}

void AnimatedCounter::ForceCompleteAnimation() {
    // Without a living sequence nothing happens, and a stored callback stays stored.
    if (Sequence.IsAlive()) TweenHelper::ReplaceSequence(this, Sequence, Engine::Callbacks::Run);
}

}  // namespace Zadodir
