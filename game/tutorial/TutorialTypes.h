// Enumerations for tutorials.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(TutorialSceneType, .AnyCase(), All = 0, Kitchen = 1, Room = 2)
// What a hole's position is measured from: the middle of the screen, or an edge.
NAMED_ENUM(HoleAnchor, Center = 0, Left = 1, Right = 2)

}  // namespace Zadodir
