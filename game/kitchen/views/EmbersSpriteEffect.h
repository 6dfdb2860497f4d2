// Lets a sprite flicker.
#pragma once

#include "engine/core/Curve.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/core/time/KitchenMotion.h"

namespace Zadodir {

class EmbersSpriteEffect final : public Engine::Component {
public:
    Engine::Ref<Engine::SpriteRenderer> Sprite;
    Engine::Curve Ease = Engine::Curve::Line();
    float FlashingInterval = 1;  // in seconds

    static void Describe(Engine::Fields<EmbersSpriteEffect>& f);
    void Created() override;

private:
    KitchenMotion _motion;
    Engine::OwnedTween _glow;
};

}  // namespace Zadodir
