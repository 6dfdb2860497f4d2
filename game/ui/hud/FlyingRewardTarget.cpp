/*
 * Gives flying rewards a place to land, decides which rewards belong to this element, and plays
 * the sound and effect of their arrival.
 */
#include "game/ui/hud/FlyingRewardTarget.h"

#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/sound/SoundHelper.h"
#include "game/meta/rewards/RewardItemsHelper.h"
#include "game/meta/rewards/views/RewardEffects.h"

namespace Zadodir {

void FlyingRewardTarget::Describe(Engine::Fields<FlyingRewardTarget>& f) {
    f.Base<BaseUI>();
    f.Value("reward_target", &FlyingRewardTarget::RewardTarget);
    f.Value("reward_collect_sound", &FlyingRewardTarget::RewardCollectSound);
}

void FlyingRewardTarget::Created() {
    BaseUI::Created();
    // Runs only if no target was set, so RewardTarget can be used without a null check after
    // Created.
    if (!RewardTarget) RewardTarget = &Owner();
}

Engine::Vec3 FlyingRewardTarget::RewardTargetPosition() const {
    // Takes out the slide's offset in world units, so rewards can set off while the element is
    // still coming in: a target at y = -3 with an offset of -4 gives 1.
    return RewardTarget->Position() - CurrentHideOffset();
}

bool FlyingRewardTarget::IsOfType(const RewardItemInfo& info) const {
    return RewardItemsHelper::ConvertToFlyingRewardType(info.Type) == Type();
}

void FlyingRewardTarget::SetInteractable(bool enable) {
    Owner().GetOrAdd<Engine::CanvasGroup>()->SetInteractable(enable);
}

Engine::Ref<UiRewardCollectEffect> FlyingRewardTarget::RewardCollectEffect() const {
    if (!_rewardCollectEffect) _rewardCollectEffect = Get<UiRewardCollectEffect>();
    return _rewardCollectEffect;
}

void FlyingRewardTarget::PlayRewardCollectEffect() {
    // Plays even on an element without a collect effect.
    SoundHelper::PlaySound(RewardCollectSound);
    if (RewardCollectEffect()) RewardCollectEffect()->Play();
}

}  // namespace Zadodir
