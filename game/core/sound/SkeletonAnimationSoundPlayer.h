// Plays a sound at set times after an animation has begun or ended: each stroke of a broom, for instance.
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
    AnimSoundSequenceType SequenceType = AnimSoundSequenceType::Custom;  // all others bring their times
    std::vector<float> PlaySoundSequence;  // seconds after the trigger, ascending

    void PlaySound();  // what is still to come of the last trigger is dropped

    static void Describe(Engine::Fields<SkeletonAnimationSoundPlayer>& f);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    Engine::Sequence _seq;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
