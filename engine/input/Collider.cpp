/*
 * Tells whether a point in the world lies in a shape, and gives the box round the shape. Contains
 * brings the point into the object's own space and takes Offset off, so that each Covers can test
 * a shape given round its own origin; Extent adds Offset to the box from Shape instead.
 */
#include "engine/input/Collider.h"

#include "engine/object/Object.h"
#include "engine/ui/Clip.h"

namespace Engine {

void Collider::Describe(Fields<Collider>& f) {
    f.Value("offset", &Collider::Offset);
}

bool Collider::Contains(Vec3 world) const {
    PlaneOf plane(Owner().ToWorld());
    return IsActive() && plane.IsVisible() && Covers(plane.Point(world.XY()) - Offset);
}

Rect Collider::Extent() const {
    Rect shape = Shape();
    return {shape.X + Offset.X, shape.Y + Offset.Y, shape.Width, shape.Height};
}

static Rect Around(Vec2 size) {
    return {-size.X / 2, -size.Y / 2, size.X, size.Y};
}

void BoxCollider::Describe(Fields<BoxCollider>& f) {
    f.Base<Collider>();
    f.Value("size", &BoxCollider::Size);
}
bool BoxCollider::Covers(Vec2 p) const {
    return std::abs(p.X) <= Size.X / 2 && std::abs(p.Y) <= Size.Y / 2;
}
Rect BoxCollider::Shape() const {
    return Around(Size);
}

void CapsuleCollider::Describe(Fields<CapsuleCollider>& f) {
    f.Base<Collider>();
    f.Value("size", &CapsuleCollider::Size);
}
bool CapsuleCollider::Covers(Vec2 p) const {
    // The capsule is all that lies at most `radius` away from the line between the middles of its round ends.
    float radius = std::min(Size.X, Size.Y) / 2;
    // One side of this is 0, so the line lies along the longer side. A size of 1 by 2 gives radius
    // 0.5 and a line from y = -0.5 to 0.5; the point (0.3, 0.8) is 0.42 away from its end, so
    // inside.
    Vec2 line = {Size.X / 2 - radius, Size.Y / 2 - radius};
    Vec2 away = p - Vec2{Clamp(p.X, -line.X, line.X), Clamp(p.Y, -line.Y, line.Y)};
    return away.Length() <= radius;
}
Rect CapsuleCollider::Shape() const {
    return Around(Size);
}

void CircleCollider::Describe(Fields<CircleCollider>& f) {
    f.Base<Collider>();
    f.Value("radius", &CircleCollider::Radius);
}
bool CircleCollider::Covers(Vec2 p) const {
    return p.Length() <= Radius;
}
Rect CircleCollider::Shape() const {
    return Around({Radius * 2, Radius * 2});
}

void PolygonCollider::Describe(Fields<PolygonCollider>& f) {
    f.Base<Collider>();
    f.List("points", &PolygonCollider::Points);
}
bool PolygonCollider::Covers(Vec2 p) const {
    bool inside = false;
    // `before` starts at the last corner, which closes the outline. Without points it wraps round,
    // but the loop then never runs.
    for (size_t i = 0, before = Points.size() - 1; i < Points.size(); before = i++) {
        Vec2 a = Points[i], b = Points[before];
        // Counts the edges to the right of p; an odd number means inside. The first test also
        // skips level edges, for which the division would be by zero.
        if ((a.Y > p.Y) != (b.Y > p.Y) && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X)
            inside = !inside;
    }
    return inside;
}
Rect PolygonCollider::Shape() const {
    if (Points.empty()) return {};
    Vec2 low = Points[0], high = low;
    for (Vec2 p : Points) {
        low = {std::min(low.X, p.X), std::min(low.Y, p.Y)};
        high = {std::max(high.X, p.X), std::max(high.Y, p.Y)};
    }
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

}  // namespace Engine
