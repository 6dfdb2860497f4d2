// Distances from the four edges of a rectangle.
#pragma once

#include "engine/data/Value.h"

namespace Engine {

struct Padding {
    float Left = 0, Bottom = 0, Right = 0, Top = 0;
    bool operator==(const Padding&) const = default;
};
ENGINE_TEXT_FORM(Padding);  // "left,bottom,right,top"; one number counts for all

}  // namespace Engine
