// Finds what lies under a point of the screen, and where a finger would have to tap to reach a thing.
#pragma once

#include <string>

#include "engine/object/Object.h"

namespace Engine {

// The frontmost object that takes touches there, absent when none does: widgets first, then colliders through
// the cameras with a ColliderHitTester.
Ref<Object> FrontmostAt(Vec2 screenPoint);

struct TapPlace {
    bool Arrives = false;
    Vec2 Point;          // on the screen, when it arrives
    std::string WhyNot;  // "is covered by Window/Panel" …
};
// Where a finger would tap the object. It arrives when a tap there reaches the object, something on it or
// what the object itself is a part of, such as a label's button, and when that is ready to be used.
TapPlace FindTapPlace(const Object& object);

}  // namespace Engine
