// Distances to the edges of shapes, negative inside. Outlines and glows are made from them.
#pragma once

#include "tools/art/Picture.h"
#include "tools/art/Recipe.h"

namespace Tools {

using Distances = Grid<float>;

// The distances to the layer's shape, which is turned about the middle of the box from `low` to `high`. Boxes
// and ellipses fill that box; other shapes lie where their points are.
Distances DistancesTo(const Layer& layer, Vec2 low, Vec2 high, int margin);

// The distances to the edge of a finished picture, measured up to `reach` pixels outside of it.
Distances DistancesTo(const Mask& cover, float reach);

// The pixels within `offset` of the shape; `soft` widens the edge.
Mask Within(const Distances& distances, float offset, float soft = 0);

}  // namespace Tools
