#include "game/core/sound/SkeletonAnimationSoundPlayer.h"

#include "game/core/sound/SoundHelper.h"
#include "game/ui/hud/TweenHelper.h"

namespace Zadodir {

void SkeletonAnimationSoundPlayer::Describe(Engine::Fields<SkeletonAnimationSoundPlayer>& f) {
    f.Value("animation", &SkeletonAnimationSoundPlayer::Animation).Required();
    f.Value("trigger", &SkeletonAnimationSoundPlayer::TriggerType);
    f.Value("sound", &SkeletonAnimationSoundPlayer::Sound);
    f.List("times", &SkeletonAnimationSoundPlayer::PlaySoundSequence);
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
