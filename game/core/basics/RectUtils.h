// Reads and changes an object's position relative to its parent.
#pragma once

#include "engine/object/Object.h"

namespace Zadodir {

class RectUtils {
public:
    // For a rectangle, this is the position of its pivot, not the anchored position. Without a parent, it is
    // the position in the world.
    static Engine::Vec3 GetLocalPosition(Engine::Ref<Engine::Object> object);

    // For a rectangle with a parent, `position` is the anchored position, or with `useWorldDelta` the
    // position of the pivot, as `GetLocalPosition` returns it.
    static void UpdateLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 position,
                                    bool useWorldDelta = false);
    static void AddToLocalPosition(Engine::Ref<Engine::Object> object, Engine::Vec2 delta);
};

}  // namespace Zadodir
