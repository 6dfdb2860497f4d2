// Shows the objects below its own only inside its rectangle, with soft edges if wanted.
#pragma once

#include "engine/graphics/Geometry.h"
#include "engine/object/Component.h"
#include "engine/ui/Padding.h"

namespace Engine {

class RectMask : public Component {
public:
    // Positive values move the edges inwards, negative ones outwards.
    Padding GetPadding() const { return _padding; }
    void SetPadding(Padding padding);
    // Widths of the fade inside the left and right, and the bottom and top edges.
    Vec2 Softness() const { return _softness; }
    void SetSoftness(Vec2 softness);

    // The part that shows, in the object's own space.
    Rect VisibleRect() const;
    // True when nothing of the object's rectangle can be seen.
    bool Hides(const Object& object) const;
    // Cuts off what lies outside and fades what lies in the soft edges.
    void Clip(Geometry& geometry) const;

    static void Describe(Fields<RectMask>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void MarkBelow();

    Padding _padding;
    Vec2 _softness;
};

}  // namespace Engine
