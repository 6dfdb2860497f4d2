/*
 * Places children in cells whose positions follow from an entry's number alone, so that CellAt can
 * tell the place of an entry that has no child. The setters mark the grid for layout through Set;
 * Arrange then runs once for the widths and once for the heights. The number of columns comes from
 * the grid's width, so that must be settled before a height is worked out. Sizes and alignment
 * count the whole list, while the children may stand for a part of it.
 */
#include "engine/ui/Grid.h"

namespace Engine {

void Grid::Describe(Fields<Grid>& f) {
    f.Value("cell", &Grid::_cell);
    f.Value("spacing", &Grid::_spacing);
    f.Value("padding", &Grid::_padding);
    f.Value("align", &Grid::_alignment);
    f.Value("columns", &Grid::_columns);
}

void Grid::ShowPart(int first, int total) {
    Set(_first, first);
    Set(_total, total);
}

int Grid::Total() const {
    return _total < 0 ? static_cast<int>(Members().size()) : _total;
}

// Without the spacing after the last cell: 3 cells of 180 with spacing 20 take 3 * 200 - 20 = 580.
static float LengthOf(int cells, float cell, float spacing) {
    return cells > 0 ? static_cast<float>(cells) * (cell + spacing) - spacing : 0;
}

int Grid::ColumnsIn(float width) const {
    if (_columns > 0) return _columns;
    // One spacing is added to the room because the last cell needs none after it: a width of 580
    // gives (580 + 20) / 200 = 3 columns.
    float room = width - _padding.Left - _padding.Right + _spacing.X, step = _cell.X + _spacing.X;
    // A whole number of cells must not lose one to rounding.
    return step > 0 ? std::max(1, static_cast<int>(room / step + 0.001f)) : 1;
}

int Grid::PresentColumns() const {
    return ColumnsIn(Owner().Size().X);
}

float Grid::PreferredWidth() {
    // Without a fixed number of columns the grid wishes for a single line that holds the whole
    // list.
    return LengthOf(_columns > 0 ? _columns : Total(), _cell.X, _spacing.X) + _padding.Left + _padding.Right;
}

float Grid::PreferredHeight(float width) {
    // Rounds up, so 7 entries in 3 columns need (7 + 2) / 3 = 3 lines.
    int columns = ColumnsIn(width), lines = (Total() + columns - 1) / columns;
    return LengthOf(lines, _cell.Y, _spacing.Y) + _padding.Top + _padding.Bottom;
}

float Grid::Start(Axis axis) const {
    int columns = PresentColumns(), total = Total();
    Vec2 size = Owner().Size(), share = AlignmentFractions(_alignment);
    if (axis == Axis::Width) {
        // A list shorter than one line is aligned by its own length, not by that of a full line.
        float free =
            size.X - _padding.Left - _padding.Right - LengthOf(std::min(columns, total), _cell.X, _spacing.X);
        return _padding.Left + free * share.X;
    }
    float free = size.Y - _padding.Top - _padding.Bottom -
                 LengthOf((total + columns - 1) / columns, _cell.Y, _spacing.Y);
    return _padding.Top + free * (1 - share.Y);
}

Rect Grid::CellAt(int entry) const {
    int columns = PresentColumns();
    Rect all = Owner().LocalRect();
    float left = Start(Axis::Width) + static_cast<float>(entry % columns) * (_cell.X + _spacing.X);
    float top = Start(Axis::Height) + static_cast<float>(entry / columns) * (_cell.Y + _spacing.Y);
    // The Y axis points up and a Rect starts at its lower edge, hence the cell's height is taken
    // off too.
    return {all.Left() + left, all.Top() - top - _cell.Y, _cell.X, _cell.Y};
}

void Grid::Arrange(Axis axis) {
    int columns = PresentColumns(), entry = _first;
    float start = Start(axis);
    for (Object* member : Members()) {
        int place = axis == Axis::Width ? entry % columns : entry / columns;
        ++entry;
        if (axis == Axis::Width)
            Place(*member, axis, start + static_cast<float>(place) * (_cell.X + _spacing.X), _cell.X);
        else
            Place(*member, axis, start + static_cast<float>(place) * (_cell.Y + _spacing.Y), _cell.Y);
    }
}

}  // namespace Engine
