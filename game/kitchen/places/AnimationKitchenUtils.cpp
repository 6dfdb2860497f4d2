/*
 * Punches an object's scale by a tenth of its present size, on a sequence that the caller keeps: a
 * scale of 2 gives a punch of 0.2.
 */
#include "game/kitchen/places/AnimationKitchenUtils.h"

#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

void AnimationKitchenUtils::PlayShakeAnim(Engine::Ref<Engine::Component> owner, Engine::Sequence& seq,
                                          KitchenMotion& motion, Engine::Ref<Engine::Object> object) {
    // A second punch begun midway would take a distorted scale as its base.
    if (!object || seq.IsPlaying()) return;
    TweenHelper::ReplaceSequence(owner, seq);
    const Engine::Vec3 scale = object->LocalScale();
    seq.Append(Engine::PunchScale(object, {scale.X * 0.1f, scale.Y * 0.1f}, 0.35f, {1, 1}));
    motion.Hold(seq);
}

}  // namespace Zadodir
