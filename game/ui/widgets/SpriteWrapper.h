// Wrapper for a sprite in the world, as in kitchens and rooms.
#pragma once

#include <memory>

#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Sprite;
class SpriteRenderer;
}  // namespace Engine

namespace Zadodir {

class SpriteWrapper : public BaseWrapper<Engine::SpriteRenderer> {
public:
    std::shared_ptr<const Engine::Sprite> CurrentSprite;  // the last sprite that SetupSprite showed

    Engine::Ref<Engine::SpriteRenderer> SpriteComponent() const;

    // Shows the sprite, or hides the object if `sprite` is null. With the layer "Default" and the order 0,
    // the object keeps its layer and order.
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, std::string_view layer = "Default",
                     int sortOrder = 0);
    void SetupOrder(std::string_view layer, int sortOrder);
};

}  // namespace Zadodir
