/*
 * Builds the tween sequence with which a reward's image scales up and its optional group fades in,
 * from two lists of key frames. `Hide` sets the start state and `ShowAtOnce` the full state, both
 * without a tween. `CreateAnimation` sets no start values itself, so call `Hide` before its
 * sequence plays.
 */
#include "game/meta/rewards/views/ShowRewardAnimation.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using namespace Engine;

void ShowRewardAnimation::Describe(Fields<ShowRewardAnimation>& f) {
    f.Value("AlphaItem", &ShowRewardAnimation::AlphaItem);
    PARTS(f, RewardImageTransform);
    f.List("fades", &ShowRewardAnimation::FadeAnimations);
    f.List("scales", &ShowRewardAnimation::RewardImageScaleAnimations);
    f.Value("ease", &ShowRewardAnimation::Ease);
    f.Value("fps", &ShowRewardAnimation::Fps);
}

void ShowRewardAnimation::Hide() {
    if (AlphaItem) AlphaItem->SetAlpha(0);
    RewardImageTransform->SetLocalScale({0, 0, 1});
}

void ShowRewardAnimation::ShowAtOnce() {
    if (AlphaItem) AlphaItem->SetAlpha(1);
    RewardImageTransform->SetLocalScale({1, 1, 1});
}

Sequence ShowRewardAnimation::CreateAnimation(Ref<Component> owner) {
    Sequence all = TweenHelper::CreateSequence(owner);
    const auto join = [&](std::vector<FloatAnimationFrames>& keys, const auto& tween) {
        for (FloatAnimationFrames& key : keys) {
            // The frame rate is set first, because the delay and the duration are read from the
            // same key right after it.
            key.SetFps(Fps);
            all.Insert(key.StartDelay(), tween(key.EndValue, key.Duration()));
        }
    };
    if (AlphaItem)
        join(FadeAnimations, [&](float alpha, float seconds) { return FadeTo(AlphaItem, alpha, seconds); });
    join(RewardImageScaleAnimations,
         [&](float scale, float seconds) { return ScaleTo(RewardImageTransform, scale, seconds); });
    // The curve is set on the whole sequence, not on the single tweens.
    all.Ease(Ease);
    if (_onCompleteAction) all.Call(_onCompleteAction);
    return all;
}

}  // namespace Zadodir
