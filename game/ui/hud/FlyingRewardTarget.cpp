#include "game/ui/hud/FlyingRewardTarget.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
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
    if (!RewardTarget) RewardTarget = &Owner();
}

Engine::Vec3 FlyingRewardTarget::RewardTargetPosition() const {
    return RewardTarget->Position() - CurrentHideOffset();
}

bool FlyingRewardTarget::IsOfType(const RewardItemInfo& info) const {
    return RewardItemsHelper::ConvertToFlyingRewardType(info.Type) == Type();
}

Engine::Ref<UiRewardCollectEffect> FlyingRewardTarget::RewardCollectEffect() const {
    if (!_rewardCollectEffect) _rewardCollectEffect = Get<UiRewardCollectEffect>();
    return _rewardCollectEffect;
}

void FlyingRewardTarget::PlayRewardCollectEffect() {
    SoundHelper::PlaySound(RewardCollectSound);
    if (RewardCollectEffect()) RewardCollectEffect()->Play();
}

void FlyingRewardTarget::Attract(const Engine::Sequence& seq, Engine::Ref<Engine::Object> item,
                                 Engine::Ref<Engine::Object> from) {
    if (!seq.IsAlive() || !item || !from) return;
    const Engine::Vec3 start = Engine::Canvas::PlaceOver(from->Position(), *from, *item);
    const Engine::Vec3 end = Engine::Canvas::PlaceOver(RewardTargetPosition(), Owner(), *item);
    const Engine::Vec2 way = end.XY() - start.XY();
    const Engine::Vec3 bow = (start + end) * 0.5f + Engine::Vec3(-way.Y, way.X) * 0.15f;
    item->SetPosition(start);
    seq.Append(Engine::MoveAlong(item, {bow, end}, 0.5f).Ease(Engine::Ease::InOutQuad));
    seq.Call({this, [this, item] {
                  if (item) item->SetActive(false);
                  OnFlyingItemAcquired();
                  PlayRewardCollectEffect();
              }});
}

}  // namespace Zadodir
