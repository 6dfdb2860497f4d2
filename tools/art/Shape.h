// Distances to the edges of shapes: negative inside. Smooth edges, rims and glows all come from them.
#pragma once

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

using Distances = Grid<float>;

// The layer's shape inside the box from `low` to `high`, turned about the box's middle.
// Shapes made of points ignore the box and lie where their points are.
Distances DistancesTo(const Layer& layer, Vec2 low, Vec2 high, int margin);

// The distances to a finished picture, exact up to `reach` pixels outside.
Distances DistancesTo(const Mask& cover, float reach);

// The pixels within `offset` of the shape; `soft` widens the edge.
Mask Within(const Distances& distances, float offset, float soft = 0);

}  // namespace Tools
