// Kinds of tasks in a room, places of characters in a dialog, and conditions for showing an item of the room.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(TaskType, .LowerCase(), None = 0, Improvement = 1)

// Where a character stands during a dialog.
NAMED_ENUM_AS(CharacterPosition, .AnyCase().Unreadable(None).Empty(Left), Left = 0, Right = 1, LeftSecond = 2,
              RightSecond = 3, CenterLeft = 4, CenterRight = 5, None = -1)

// For `OtherImprovementsSetModifier`: how many of its improvements must be set up. `Negative` inverts the
// result.
namespace Room {
NAMED_ENUM(ConditionType, All = 0, Any = 1, OnlyOne = 2)
NAMED_ENUM(ConditionDirection, Positive = 0, Negative = 1)
}  // namespace Room

}  // namespace Zadodir
