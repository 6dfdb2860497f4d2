// Cuts and fades triangles on the CPU, so that masked and half-transparent widgets go out in the same draw call as all
// others.
#pragma once

#include "engine/graphics/Geometry.h"

namespace Engine {

// Converts points of the world, as seen from the front, into an object's own plane. Unlike a full inverse it also works for
// a depth of 0.
class PlaneOf {
public:
    explicit PlaneOf(const Matrix& toWorld);
    bool IsVisible() const { return _visible; }  // false when the plane is seen edge-on, as a line
    Vec2 Point(Vec2 world) const { return Direction(world - _origin); }
    Vec2 Direction(Vec2 world) const { return _x * world.X + _y * world.Y; }

private:
    Vec2 _origin, _x, _y;
    bool _visible;
};

void FadeGeometry(Geometry& geometry, float alpha);

// Cuts off what lies outside the rectangle of this plane.
// Inside its edges the picture fades in over the softness.
void ClipGeometry(Geometry& geometry, const PlaneOf& plane, const Rect& visible, Vec2 softness);

}  // namespace Engine
