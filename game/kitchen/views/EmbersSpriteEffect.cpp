#include "game/kitchen/views/EmbersSpriteEffect.h"

#include "engine/tween/LookTargets.h"

namespace Zadodir {

void EmbersSpriteEffect::Describe(Engine::Fields<EmbersSpriteEffect>& f) {
    PARTS(f, Sprite);
    f.Value("ease", &EmbersSpriteEffect::Ease);
    f.Value("interval", &EmbersSpriteEffect::FlashingInterval);
}

void EmbersSpriteEffect::Created() {
    if (!Sprite) return;
    Sprite->SetAlpha(1);
    _glow = Engine::FadeTo(Sprite, 0, FlashingInterval).Ease(Ease).Loops(Engine::Endless);
    _motion.Hold(_glow);
}

}  // namespace Zadodir
