// The picture of the room that is taken before a level begins.
#pragma once

#include <memory>

namespace Engine {
class Sprite;
}

namespace Zadodir {

struct Snapshot {
    static inline std::shared_ptr<const Engine::Sprite> CurrentSprite;  // none until somebody takes one
};

}  // namespace Zadodir
