#include "engine/ui/RectMask.h"

#include "engine/ui/Clip.h"
#include "engine/ui/Graphic.h"

namespace Engine {

void RectMask::Describe(Fields<RectMask>& f) {
    f.Value("padding", &RectMask::_padding);
    f.Value("softness", &RectMask::_softness);
}

void RectMask::SetPadding(Padding padding) {
    if (_padding == padding) return;
    _padding = padding;
    MarkBelow();
}

void RectMask::SetSoftness(Vec2 softness) {
    if (_softness == softness) return;
    _softness = softness;
    MarkBelow();
}

void RectMask::MarkBelow() {
    if (IsActive()) Graphic::MarkAllBelow(Owner());
}

void RectMask::Enabled() {
    Graphic::MarkAllBelow(Owner());
}
void RectMask::Disabled() {
    Graphic::MarkAllBelow(Owner());
}

Rect RectMask::VisibleRect() const {
    Rect all = Owner().LocalRect();
    return {all.X + _padding.Left, all.Y + _padding.Bottom, all.Width - _padding.Left - _padding.Right,
            all.Height - _padding.Bottom - _padding.Top};
}

bool RectMask::Hides(const Object& object) const {
    Rect rect = object.LocalRect(), visible = VisibleRect();
    PlaneOf plane(Owner().ToWorld());
    Vec2 low{INFINITY, INFINITY}, high = -low;
    for (Vec2 corner : {Vec2{rect.Left(), rect.Bottom()}, Vec2{rect.Right(), rect.Bottom()},
                        Vec2{rect.Left(), rect.Top()}, Vec2{rect.Right(), rect.Top()}}) {
        Vec2 p = plane.Point(object.PointToWorld(Vec3(corner)).XY());
        low = {std::min(low.X, p.X), std::min(low.Y, p.Y)};
        high = {std::max(high.X, p.X), std::max(high.Y, p.Y)};
    }
    return high.X <= visible.Left() || low.X >= visible.Right() || high.Y <= visible.Bottom() ||
           low.Y >= visible.Top();
}

void RectMask::Clip(Geometry& geometry) const {
    ClipGeometry(geometry, PlaneOf(Owner().ToWorld()), VisibleRect(), _softness);
}

}  // namespace Engine
