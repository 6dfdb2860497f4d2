// Distances to the edges of shapes: negative inside. Smooth edges, rims and glows all come from them.
#pragma once

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

using Distances = Grid<float>;

// The layer's shape inside the box from `low` to `high`, turned about the box's middle. Shapes made of points
// lie where their points are, and not in the box.
Distances DistancesTo(const Layer& layer, Vec2 low, Vec2 high, int margin);

// The distances to the edge of a finished picture, measured up to `reach` pixels outside of it.
Distances DistancesTo(const Mask& cover, float reach);

// The pixels within `offset` of the shape; `soft` widens the edge.
Mask Within(const Distances& distances, float offset, float soft = 0);

}  // namespace Tools
