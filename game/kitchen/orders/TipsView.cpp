/*
 * Shows a tip as one to three skeleton animations in a row. ShowTips uses up the combo step, lets
 * the wrapper grow with its first frame frozen, and then calls Play, which queues the animations.
 * OnCompleteAnimation counts them down and shrinks the wrapper after the last one.
 */
#include "game/kitchen/orders/TipsView.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/KitchenEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::ScaleTo;

// Gives the number of animations for combo steps 0 to 4. ShowTips clamps to this range, so its
// limits must change with the table.
static constexpr int ComboStepAnimations[] = {1, 2, 2, 3, 3};

void TipsView::Describe(Engine::Fields<TipsView>& f) {
    f.Value("animation", &TipsView::AnimationWrapper);
}

void TipsView::DisplayTips(bool isActive) {
    Zadodir::SetActive(AnimationWrapper, isActive);
}

void TipsView::ShowTips() {
    // The step is reset even if there is no wrapper, so a combo counts for one tip only. A step of
    // 7 is clamped to 4 and plays three animations.
    const int step = std::clamp(std::exchange(ComboStepIndex, 0), 0, 4);
    if (!AnimationWrapper) return;
    Engine::Ref<Engine::Object> tips = &AnimationWrapper->Owner();
    tips->SetLocalScale({});
    DisplayTips(true);
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence.Call({this, &TipsView::ShowFirstFrame})
        .Append(ScaleTo(tips, 1, 0.1f))
        .Call([] { Tarvik::EventManager::Fire(Kitchen_TipsReceived{}); })
        .Call({this, [this, step] { Play(ComboStepAnimations[step]); }});
    _motion.Hold(_sequence);
}

void TipsView::ShowFirstFrame() {
    AnimationWrapper->SetupAnimation("1", false);
    AnimationWrapper->RewindToStartFrame();
    // Holds the frame still while the wrapper grows; Play sets the time scale back to 1.
    AnimationWrapper->SetupTimeScale(0);
}

void TipsView::Play(int count) {
    _leftToPlay = count;
    AnimationWrapper->SetupTimeScale(1);
    AnimationWrapper->SetupAnimation("1", false);
    AnimationWrapper->RewindToStartFrame();
    for (int next = 2; next <= count; ++next) AnimationWrapper->AddAnimation(std::to_string(next), false);
    AnimationWrapper->OnCompleteAnimation.Subscribe(this, &TipsView::OnCompleteAnimation);
    _motion.Hold(AnimationWrapper->Animation());
}

// With a count of 3, the first two calls leave 2 and 1 and go on, and the third leaves 0 and
// starts the shrinking.
void TipsView::OnCompleteAnimation() {
    // Initialize makes OnCompleteAnimation fire again at the end of the next animation.
    if (--_leftToPlay > 0) return AnimationWrapper->Initialize(false);
    AnimationWrapper->OnCompleteAnimation.Unsubscribe(this, &TipsView::OnCompleteAnimation);
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence.Wait(1).Append(ScaleTo(&AnimationWrapper->Owner(), 0, 0.1f)).Call({this, [this] {
                                                                                     DisplayTips(false);
                                                                                 }});
    _motion.Hold(_sequence);
}

}  // namespace Zadodir
