// Reads and writes where objects are in their parent's space, rectangles and others alike.
#pragma once

#include "engine/object/Object.h"

namespace Zadodir {

class RectUtils {
public:
    // A rectangle's own origin, not its anchored position; in the world when it has no parent.
    static Engine::Vec3 GetLocalPosition(Engine::Ref<Engine::Object> object);

    // Puts a rectangle at this anchored position. With `useWorldDelta` it moves to this point of its parent's
    // space instead, wherever its anchors are.
    static void UpdateLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 position,
                                    bool useWorldDelta = false);
    static void AddToLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 delta);
};

}  // namespace Zadodir
