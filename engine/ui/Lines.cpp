/*
 * Splits the members into lines of nearly equal number and centres each line, and the block of
 * lines as a whole. Members keep their sizes; Arrange gives them new places. Split and SizeOf
 * serve both the preferred size and the placing, so the two agree.
 */
#include "engine/ui/Lines.h"

namespace Engine {

void Lines::Describe(Fields<Lines>& f) {
    f.Value("count", &Lines::_count);
    f.Value("spacing", &Lines::_spacing);
    f.Value("line_spacing", &Lines::_lineSpacing);
}

// Shares the members out among the lines. If there is a remainder, the upper lines get one more.
std::vector<Lines::Line> Lines::Split(int count) const {
    std::vector<Line> lines;
    const std::vector<Object*> members = Members();
    auto next = members.begin();
    for (int left = std::max(count, 1); left > 0 && next != members.end(); --left) {
        // Rounds up what is left per line: 7 members in 3 lines give 3, 2 and 2. With fewer
        // members than lines the loop ends early, so no line is empty.
        const auto share = (members.end() - next + left - 1) / left;
        lines.emplace_back(next, next + share);
        next += share;
    }
    return lines;
}

Vec2 Lines::SizeOf(const Line& line) const {
    // Relies on a line having at least one member; for an empty one, size() - 1 would wrap round.
    Vec2 size{_spacing * static_cast<float>(line.size() - 1), 0};
    for (const Object* member : line) {
        size.X += member->Size().X;
        size.Y = std::max(size.Y, member->Size().Y);
    }
    return size;
}

Vec2 Lines::SizeIn(int count) const {
    Vec2 all;
    for (const Line& line : Split(count)) {
        const Vec2 size = SizeOf(line);
        // The line spacing is added once there is some height above, so not before the first line.
        all.Y += size.Y + (all.Y > 0 ? _lineSpacing : 0);
        all.X = std::max(all.X, size.X);
    }
    return all;
}

void Lines::Arrange(Axis axis) {
    const Vec2 room = Owner().Size();
    // Negative if the lines are higher than the object; they then stick out equally at the top and
    // bottom.
    float top = (room.Y - SizeIn(_count).Y) / 2;
    for (const Line& line : Split(_count)) {
        const Vec2 size = SizeOf(line);
        float left = (room.X - size.X) / 2;
        for (Object* member : line) {
            const Vec2 own = member->Size();
            if (axis == Axis::Width)
                Place(*member, axis, left, own.X);
            else
                Place(*member, axis, top + (size.Y - own.Y) / 2, own.Y);
            left += own.X + _spacing;
        }
        top += size.Y + _lineSpacing;
    }
}

}  // namespace Engine
