// The picture of the room as the player left it, for the way into the kitchen.
#pragma once

#include <memory>

namespace Engine {
class Camera;
class Sprite;
}  // namespace Engine

namespace Zadodir {

struct Snapshot {
    static inline std::shared_ptr<const Engine::Sprite> CurrentSprite;  // none until somebody takes one

    static void TakeScreenshot(Engine::Camera& camera);
};

}  // namespace Zadodir
