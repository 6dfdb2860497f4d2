// Places its children in cells of one size, line after line from the top.
//
//     Avatars  + Grid cell=180,200 spacing=20,20
#pragma once

#include "engine/ui/Layout.h"

namespace Engine {

class Grid : public LayoutRule, public LayoutElement {
public:
    Vec2 Cell() const { return _cell; }
    void SetCell(Vec2 size) { Set(_cell, size); }
    Vec2 Spacing() const { return _spacing; }
    void SetSpacing(Vec2 spacing) { Set(_spacing, spacing); }
    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { Set(_padding, padding); }
    Alignment GetAlignment() const { return _alignment; }  // aligns all cells together
    void SetAlignment(Alignment alignment) { Set(_alignment, alignment); }
    int Columns() const { return _columns; }  // 0: as many as there is room for
    void SetColumns(int columns) { Set(_columns, columns); }

    // The children show the entries of a longer list from `first` on. The grid keeps room for all `total` entries.
    void ShowPart(int first, int total);
    int PresentColumns() const;
    Rect CellAt(int entry) const;  // in the grid's own space

    float PreferredWidth() override;
    float PreferredHeight(float width) override;

    static void Describe(Fields<Grid>& f);

private:
    void Arrange(Axis axis) override;
    int Total() const;
    int ColumnsIn(float width) const;
    // The distance from the grid's left or top edge to the first cell.
    float Start(Axis axis) const;

    Vec2 _cell{100, 100}, _spacing;
    Padding _padding;
    Alignment _alignment = Alignment::Top;
    int32_t _columns = 0;
    int _first = 0, _total = -1;  // see ShowPart; -1: as many entries as children
};

}  // namespace Engine
