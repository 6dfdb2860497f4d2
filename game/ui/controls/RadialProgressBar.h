// Shows a progress as a sector of its sprite, clockwise from the top.
#pragma once

#include <memory>

#include "engine/object/Component.h"

namespace Engine {
class Sprite;
class SpriteRenderer;
}  // namespace Engine

namespace Zadodir {

class RadialProgressBar : public Engine::Component {
public:
    float FillAmount() const { return _fillAmount; }
    // Also sets the sector's centre, so call this again after the bar has moved.
    void SetFillAmount(float fill);

    const std::shared_ptr<const Engine::Sprite>& Sprite() const;
    void SetSprite(std::shared_ptr<const Engine::Sprite> sprite);  // null hides the picture

    void SetPictureEnabled(bool enabled);

private:
    Engine::Ref<Engine::SpriteRenderer> SpriteView() const;

    float _fillAmount = 0;
    mutable Engine::Ref<Engine::SpriteRenderer> _spriteView;
};

}  // namespace Zadodir
