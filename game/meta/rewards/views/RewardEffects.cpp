/*
 * Plays skeleton animations as reward flashes. `Play` switches the animation's object on, starts
 * the named animation and subscribes to its end; the virtual `OnCompleteAnimation` then decides
 * how the flash leaves. The base hides the object at once, `RewardEffect` fades it out, and
 * `UiRewardCollectEffect` also punches an object and can cut the animation short from `Step`.
 */
#include "game/meta/rewards/views/RewardEffects.h"

#include "engine/object/Object.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/TweenHelper.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

// ---- BaseRewardEffect

void BaseRewardEffect::Describe(Engine::Fields<BaseRewardEffect>& f) {
    f.Value("Animation", &BaseRewardEffect::Animation);
    f.Value("animation_name", &BaseRewardEffect::AnimationName);
}

void BaseRewardEffect::Created() {
    // The search comes before `Hide`, which does nothing while `Animation` is empty. It includes
    // inactive objects, so an animation that starts switched off is found too.
    if (!Animation) Animation = Owner().GetBelow<UiSkeletonWrapper>(Engine::Inactive::Include);
    Hide();
}

void BaseRewardEffect::Hide() {
    if (Animation) Animation->Owner().SetActive(false);
}

void BaseRewardEffect::Play() {
    if (!Animation) return;
    // A flash may be played again before it has ended. Without this, the handler would be
    // subscribed twice.
    Animation->OnCompleteAnimation.Unsubscribe(this, &BaseRewardEffect::OnCompleteAnimation);
    Animation->Owner().SetActive(true);
    Animation->Initialize(true);
    Animation->SetupAnimation(AnimationName, false);
    Animation->SetupTimeScale(1);
    Animation->OnCompleteAnimation.Subscribe(this, &BaseRewardEffect::OnCompleteAnimation);
}

// ---- RewardEffect

static constexpr float FadeDuration = 0.4f;

void RewardEffect::FadeTo(float alpha) {
    // A `Play` during a fade-out would otherwise leave two tweens changing the same alpha.
    _fade.Kill();
    if (Animation)
        _fade = Engine::FadeTo(Animation->Owner().GetOrAdd<Engine::CanvasGroup>(), alpha, FadeDuration);
}

void RewardEffect::Play() {
    FadeTo(1);
    BaseRewardEffect::Play();
}

// Leaves out the base method, which would switch the object off before the fade could be seen.
void RewardEffect::OnCompleteAnimation() {
    FadeTo(0);
}

// ---- UiRewardCollectEffect

void UiRewardCollectEffect::Describe(Engine::Fields<UiRewardCollectEffect>& f) {
    f.Base<BaseRewardEffect>();
    f.Value("UiRoot", &UiRewardCollectEffect::UiRoot);
    f.Value("punch_duration", &UiRewardCollectEffect::PunchDuration);
    f.Value("play_punch_position", &UiRewardCollectEffect::PlayPunchPosition);
    f.Value("play_punch_scale", &UiRewardCollectEffect::PlayPunchScale);
    f.Value("punch_direction", &UiRewardCollectEffect::PunchDirection);
    f.Value("punch_vibrato", &UiRewardCollectEffect::PunchVibrato);
    f.Value("scale_punch_vibrato", &UiRewardCollectEffect::ScalePunchVibrato);
    f.Value("scale_punch_offset", &UiRewardCollectEffect::ScalePunchOffset);
}

void UiRewardCollectEffect::Created() {
    BaseRewardEffect::Created();
    if (!UiRoot) UiRoot = &Owner();
}

void UiRewardCollectEffect::Play() {
    BaseRewardEffect::Play();
    _isPlaying = true;
    if (!PlayPunchPosition && !PlayPunchScale) return;
    // Both punches are joined, so they run at the same time, and a new `Play` replaces those still
    // running.
    TweenHelper::ReplaceSequence(this, _sequence);
    if (PlayPunchPosition)
        _sequence.Join(Engine::PunchMove(UiRoot, PunchDirection, PunchDuration, {.Swings = PunchVibrato}));
    if (PlayPunchScale)
        _sequence.Join(Engine::PunchScale(UiRoot, {ScalePunchOffset, ScalePunchOffset}, PunchDuration,
                                          {.Swings = ScalePunchVibrato}));
}

void UiRewardCollectEffect::Step() {
    // With a duration of 0.8, the first step at which the animation's time is 0.8 or more ends it.
    // At -1 only the animation's own end does.
    if (_isPlaying && _duration >= 0 && Animation && Animation->GetCurrentTime() >= _duration)
        OnCompleteAnimation();
}

void UiRewardCollectEffect::OnCompleteAnimation() {
    BaseRewardEffect::OnCompleteAnimation();
    // The limit holds for one run: the next one plays in full unless `SetupDuration` is called
    // again.
    _duration = -1;
    _isPlaying = false;
}

}  // namespace Zadodir
