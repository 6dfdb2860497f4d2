// Where a text, or the children of a layout, stand in a space that is larger than they are.
#pragma once

#include "engine/data/Value.h"

namespace Engine {

enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
const EnumTable& NamesOf(Alignment*);  // "top_left", "top" …

// The alignment as fractions of the free space, from the bottom left.
constexpr Vec2 AlignmentFractions(Alignment alignment) {
    int place = static_cast<int>(alignment);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

}  // namespace Engine
