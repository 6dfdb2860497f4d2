#include "game/core/sound/SkeletonAnimationSoundPlayer.h"

#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"

namespace Zadodir {

void SkeletonAnimationSoundPlayer::Describe(Engine::Fields<SkeletonAnimationSoundPlayer>& f) {
    f.Value("animation", &SkeletonAnimationSoundPlayer::Animation).Required();
    f.Value("trigger", &SkeletonAnimationSoundPlayer::TriggerType);
    f.Value("sound", &SkeletonAnimationSoundPlayer::Sound);
    f.Value("sequence", &SkeletonAnimationSoundPlayer::SequenceType);
    f.List("times", &SkeletonAnimationSoundPlayer::PlaySoundSequence);
}

// The seconds after the trigger at which the sound is played. The strokes of the cleaning animations are
// given in frames of 1/30 s.
static std::vector<float> TimesOf(AnimSoundSequenceType type) {
    using enum AnimSoundSequenceType;
    switch (type) {
        case PlayOnce:
            return {0};
        case Duster:
            return {13 / 30.f, 31 / 30.f, 47 / 30.f};
        case DusterWithoutFirstSound:
            return {31 / 30.f, 47 / 30.f};
        case Sweeper:
            return {13 / 30.f, 35 / 30.f, 60 / 30.f};
        case Custom:
            break;
    }
    return {};
}

void SkeletonAnimationSoundPlayer::Created() {
    if (SequenceType != AnimSoundSequenceType::Custom) PlaySoundSequence = TimesOf(SequenceType);
}

void SkeletonAnimationSoundPlayer::Enabled() {
    auto& trigger = TriggerType == AnimSoundTriggerType::OnAnimationStarted ? Animation->OnStartAnimation
                                                                            : Animation->OnCompleteAnimation;
    _subscriptions.When(trigger, this, &SkeletonAnimationSoundPlayer::PlaySound);
}

void SkeletonAnimationSoundPlayer::Disabled() {
    if (!Animation) return;
    _subscriptions.End();
}

void SkeletonAnimationSoundPlayer::PlaySound() {
    TweenHelper::ReplaceSequence(this, _seq);
    auto play = [this] { SoundHelper::PlaySound(Sound); };
    for (float time : PlaySoundSequence) _seq.CallAt(time, {this, play});
}

}  // namespace Zadodir
