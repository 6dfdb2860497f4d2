// Plays a sound at set times after an animation has begun or ended, such as at each stroke of a broom.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

NAMED_ENUM(AnimSoundTriggerType, OnAnimationStarted = 0, OnAnimationEnded = 1)
NAMED_ENUM(AnimSoundSequenceType, PlayOnce = 0, Duster = 1, DusterWithoutFirstSound = 2, Sweeper = 3,
           Custom = 4)

class SkeletonAnimationSoundPlayer final : public Engine::Component {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;
    AnimSoundTriggerType TriggerType = AnimSoundTriggerType::OnAnimationStarted;
    SoundId Sound;
    // Custom uses the times in PlaySoundSequence; all other types have fixed ones.
    AnimSoundSequenceType SequenceType = AnimSoundSequenceType::Custom;
    std::vector<float> PlaySoundSequence;  // seconds after the trigger

    void PlaySound();  // drops the sounds that the last trigger still had to play

    static void Describe(Engine::Fields<SkeletonAnimationSoundPlayer>& f);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    Engine::OwnedSequence _seq;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
