// Rows and columns that place their children, and the fitter that gives an object the size its content wants.
#pragma once

#include "engine/ui/Alignment.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Padding.h"

namespace Engine {

// Base of the components that move or resize rectangles by a rule. After a change a rule runs before the
// frame is drawn.
class LayoutRule : public Component {
public:
    void Enabled() override;
    void RectsChanged() override;

protected:
    friend class Layouts;
    // Runs for all widths first, from the top of the tree down, and then for all heights, because the height
    // of a text depends on its width.
    virtual void Arrange(Axis axis) = 0;
    void MarkForLayout();

    std::vector<Object*> Members() const;  // active children with a rectangle
    // Gives a member this size along `axis`, at the distance `start` from its parent's left or top edge.
    static void Place(Object& member, Axis axis, float start, float size);

    template <class V>
    void Set(V& field, const V& value) {
        if (field == value) return;
        field = value;
        MarkForLayout();
    }

private:
    bool _isMarked = false;
};

// Gives its object the preferred size of its text, picture or layout, on the axes for which Fits() is true.
class ContentSizeFitter : public LayoutRule {
public:
    bool Fits(Axis axis) const { return axis == Axis::Width ? _width : _height; }
    void SetFits(Axis axis, bool fits) { Set(axis == Axis::Width ? _width : _height, fits); }

    static void Describe(Fields<ContentSizeFitter>& f);

private:
    void Arrange(Axis axis) override;

    bool _width = false, _height = false;
};

class LayoutGroup : public LayoutRule, public LayoutElement {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }
    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { Set(_padding, padding); }
    Alignment GetAlignment() const { return _alignment; }
    void SetAlignment(Alignment alignment) { Set(_alignment, alignment); }

    // Whether children get their preferred size, as far as there is room; otherwise they keep their own.
    bool Controls(Axis axis) const { return axis == Axis::Width ? _controlsWidth : _controlsHeight; }
    void SetControls(Axis axis, bool controls) {
        Set(axis == Axis::Width ? _controlsWidth : _controlsHeight, controls);
    }
    // Whether children share the remaining space. They grow if Controls() is true for the axis; else they
    // move apart, in a row horizontally and in a column vertically.
    bool Expands(Axis axis) const { return axis == Axis::Width ? _expandsWidth : _expandsHeight; }
    void SetExpands(Axis axis, bool expands) {
        Set(axis == Axis::Width ? _expandsWidth : _expandsHeight, expands);
    }

    float PreferredWidth() override;
    float PreferredHeight(float width) override;

    static void Describe(Fields<LayoutGroup>& f);

protected:
    explicit LayoutGroup(Axis along) : _along(along) {}

private:
    using Sizes = std::vector<float>;

    void Arrange(Axis axis) override;
    float PaddingOf(Axis axis) const;
    // Each member's preferred size if Controls(axis) is true or the member has a ContentSizeFitter for this
    // axis; otherwise the member's present size. `widths` is only used for heights.
    Sizes Wishes(Axis axis, const std::vector<Object*>& members, const Sizes& widths) const;
    float Total(Axis axis, const Sizes& sizes) const;
    void FitInto(Axis axis, float room, Sizes& sizes) const;

    const Axis _along;
    float _spacing = 0;
    Padding _padding;
    Alignment _alignment = Alignment::Center;
    bool _controlsWidth = false, _controlsHeight = false;
    bool _expandsWidth = false, _expandsHeight = false;
};

// Places its children side by side, the first one at the left.
class Row : public LayoutGroup {
public:
    Row() : LayoutGroup(Axis::Width) {}
};

// Places its children one below the other, the first one at the top.
class Column : public LayoutGroup {
public:
    Column() : LayoutGroup(Axis::Height) {}
};

// Collects the rules that must run, and runs them before the frame is drawn.
class Layouts : public Service<Layouts> {
public:
    void Mark(LayoutRule& rule);
    void Settle();
    // Lays out the object and everything below immediately.
    void Rebuild(Object& object);

private:
    void Arrange(Object& object, Axis axis);

    std::vector<Ref<LayoutRule>> _marked;
    const Object* _rebuilding = nullptr;
};

}  // namespace Engine
