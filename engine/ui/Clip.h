// Cuts and fades triangles on the CPU, so that masked and half-clear widgets go out in the same draw call as
// all others.
#pragma once

#include "engine/graphics/Geometry.h"

namespace Engine {

void FadeGeometry(Geometry& geometry, float alpha);

// Cuts off what lies outside the rectangle, given in the space that `fromWorld` leads to. Inside its edges
// the picture fades in over the softness.
void ClipGeometry(Geometry& geometry, const Matrix& fromWorld, const Rect& visible, Vec2 softness);

}  // namespace Engine
