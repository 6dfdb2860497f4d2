// Enumerations for characters, conditions and tasks in a room.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(TaskType, .LowerCase(), None = 0, Improvement = 1)

// Where a speaking character stands.
NAMED_ENUM_AS(CharacterPosition, .AnyCase().Unreadable(None).Empty(Left), Left = 0, Right = 1, LeftSecond = 2,
              RightSecond = 3, CenterLeft = 4, CenterRight = 5, None = -1)

// Whether all, any or only one of an item's conditions must hold, and whether the improvements must be set up
// or not.
namespace Room {
NAMED_ENUM(ConditionType, All = 0, Any = 1, OnlyOne = 2)
NAMED_ENUM(ConditionDirection, Positive = 0, Negative = 1)
}  // namespace Room

}  // namespace Zadodir
