// Reads and sets positions in the parent's space, for rectangles and other objects.
#pragma once

#include "engine/object/Object.h"

namespace Zadodir {

class RectUtils {
public:
    // For a rectangle, this is the position of its origin, not the anchored position. Without a parent, it is the
    // position in the world.
    static Engine::Vec3 GetLocalPosition(Engine::Ref<Engine::Object> object);

    // Sets a rectangle's anchored position. With `useWorldDelta`, the rectangle goes to this point in its
    // parent's space instead, whatever its anchors are.
    static void UpdateLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 position,
                                    bool useWorldDelta = false);
    static void AddToLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 delta);
};

}  // namespace Zadodir
