/*
 * Passes the fill and the sector's centre to the sprite's material as overrides on the renderer,
 * which is looked up at first use.
 */
#include "game/ui/controls/RadialProgressBar.h"

#include "engine/graphics/SpriteRenderer.h"

namespace Zadodir {

using namespace Engine;

Ref<SpriteRenderer> RadialProgressBar::SpriteView() const {
    if (!_spriteView) _spriteView = Get<SpriteRenderer>();
    return _spriteView;
}

void RadialProgressBar::SetFillAmount(float fill) {
    _fillAmount = fill;
    if (!SpriteView()->GetMaterial()) SpriteView()->SetMaterial(std::make_shared<Material>("radial fill"));
    const Vec3 position = Owner().Position();
    // Starts from the present overrides, so that values set elsewhere survive when the whole set
    // is applied again.
    MaterialValues properties = SpriteView()->Overrides();
    properties.SetVector("_CenterPos", {position.X, position.Y, position.Z});
    // Only the drawn value is clamped; FillAmount() returns what the caller passed.
    properties.SetFloat("_Fill", Clamp01(fill));
    SpriteView()->ApplyOverrides(properties);
}

const std::shared_ptr<const Engine::Sprite>& RadialProgressBar::Sprite() const {
    return SpriteView()->GetSprite();
}

void RadialProgressBar::SetSprite(std::shared_ptr<const Engine::Sprite> sprite) {
    // Has to come before the next line, which moves `sprite` away and leaves it null.
    SetPictureEnabled(sprite != nullptr);
    SpriteView()->SetSprite(std::move(sprite));
}

void RadialProgressBar::SetPictureEnabled(bool enabled) {
    SpriteView()->SetEnabled(enabled);
}

}  // namespace Zadodir
