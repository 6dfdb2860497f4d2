// A picture in the world, as in the kitchen and the room.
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
    std::shared_ptr<const Engine::Sprite> CurrentSprite;  // the last one that was shown

    Engine::Ref<Engine::SpriteRenderer> SpriteComponent() const;

    // Shows the sprite, or hides the object when there is none. "Default" and 0 leave the place among the
    // others as it is.
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, std::string_view layer = "Default",
                     int sortOrder = 0);
    void SetupOrder(std::string_view layer, int sortOrder);
};

}  // namespace Zadodir
