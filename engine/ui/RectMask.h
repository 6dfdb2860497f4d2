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
    // How far inside the edges graphics are faded: X at the left and right, Y at the bottom and top.
    Vec2 Softness() const { return _softness; }
    void SetSoftness(Vec2 softness);

    Rect VisibleRect() const;
    // True only when the object's rectangle lies wholly outside the visible one.
    bool Hides(const Object& object) const;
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
