// Base of what can be drawn in a canvas, such as images, texts and skeletons. Outside a canvas they are drawn
// in the world like any other Drawable.
// A derived class overrides Paint and calls MarkChanged when there is something new to paint. Graphic itself
// applies the alpha of the canvas groups and the edges of the masks above.
#pragma once

#include "engine/graphics/Drawable.h"

namespace Engine {

class Canvas;
class RectMask;

class Graphic : public Drawable {
public:
    Color GetColor() const { return _color; }
    void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    // Whether touches can meet the graphic, whatever its alpha. By default they can if its own object has a
    // component that handles touches, such as a Button or a ScrollView.
    bool TakesTouches() const;
    void SetTakesTouches(bool takes) { _takesTouches = takes; }
    // Whether a point of the object's own space lies on the graphic.
    virtual bool Covers(Vec2 local) const;
    // Whether a finger at this point of the screen would meet the graphic if nothing were in front of it.
    bool IsUnder(Vec2 pixel) const;

    // A factor on top of the colour, for widgets that tint what they are made of.
    Color Tint() const { return _tint; }
    void SetTint(Color tint);
    // Draws the graphic this far from its place, in its own units; touches still meet it at its place.
    void SetShift(Vec2 shift);

    Ref<Canvas> GetCanvas() const;
    Sorting GetSorting() const override;

    static void Describe(Fields<Graphic>& f);

    void Enabled() override;
    void ParentChanged() override;

    // To be called when a canvas, group or mask has changed, because that concerns all graphics below.
    static void MarkAllBelow(Object& object);

protected:
    // Fills the empty geometry in world coordinates, with PaintColor().
    virtual void Paint(Geometry& geometry) = 0;
    // True when nothing is painted outside the object's rectangle. Such a graphic isn't painted while a mask
    // hides that rectangle.
    virtual bool StaysInRect() const { return false; }
    Color PaintColor() const { return _color * _tint; }

private:
    // What Above() finds on the way from this object up to the root.
    struct Surroundings {
        Ref<Canvas> Nearest;
        std::vector<Ref<RectMask>> Masks;
        float Alpha = 1;
    };

    void Build(Geometry& geometry) final;
    const Surroundings& Above() const;

    Color _color;
    Color _tint;
    Vec2 _shift;
    std::optional<bool> _takesTouches;
    mutable bool _aboveIsKnown = false;
    mutable Surroundings _above;
};

}  // namespace Engine
