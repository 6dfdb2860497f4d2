// The short jolt with which places and boxes answer.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class KitchenMotion;

struct AnimationKitchenUtils {
    // One that is under way goes on. `seq` is the caller's own; its movement stands still with the game.
    static void PlayShakeAnim(Engine::Ref<Engine::Component> owner, Engine::Sequence& seq,
                              KitchenMotion& motion, Engine::Ref<Engine::Object> object);
};

}  // namespace Zadodir
