// The shake of a place or box, for example when food is added.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class KitchenMotion;

struct AnimationKitchenUtils {
    // Does nothing if the object is already shaking. `motion` pauses the animation with the game.
    static void PlayShakeAnim(Engine::Ref<Engine::Component> owner, Engine::Sequence& seq,
                              KitchenMotion& motion, Engine::Ref<Engine::Object> object);
};

}  // namespace Zadodir
