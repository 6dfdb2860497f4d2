// Cuts and fades triangles on the CPU, so that masked and half-transparent widgets can share a draw call with
// others.
#pragma once

#include "engine/graphics/Geometry.h"

namespace Engine {

// Converts points of the world, as seen from the front, into an object's own plane. Unlike the inverse of
// `toWorld`, this also works when the object's depth is scaled to 0.
class PlaneOf {
public:
    explicit PlaneOf(const Matrix& toWorld);
    bool IsVisible() const { return _visible; }  // false when the plane is seen edge-on or scaled to 0
    Vec2 Point(Vec2 world) const { return Direction(world - _origin); }
    Vec2 Direction(Vec2 world) const { return _x * world.X + _y * world.Y; }

private:
    Vec2 _origin, _x, _y;
    bool _visible;
};

void FadeGeometry(Geometry& geometry, float alpha);

// Cuts off what lies outside `visible`, a rectangle in `plane`. Inside its edges the geometry fades in over a
// width of `softness`.
void ClipGeometry(Geometry& geometry, const PlaneOf& plane, const Rect& visible, Vec2 softness);

}  // namespace Engine
