// Finds places for rectangles in the gaps of a page.
#pragma once

#include <algorithm>
#include <climits>
#include <optional>
#include <utility>
#include <vector>

#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

class FreeRoom {
public:
    FreeRoom(int width, int height) : _gaps{{0, 0, width, height}} {}

    // Takes room for the rectangle, and returns its lower left corner; none when there is no room.
    std::optional<std::pair<int, int>> Place(int width, int height) {
        const PixelRect* best = nullptr;
        int leastLeft = INT_MAX;
        for (const PixelRect& gap : _gaps) {
            const int left = std::min(gap.Width - width, gap.Height - height);
            if (left >= 0 && left < leastLeft) best = &gap, leastLeft = left;
        }
        if (!best) return {};
        const PixelRect taken{best->X, best->Y, width, height};
        Take(taken);
        return std::pair(taken.X, taken.Y);
    }

private:
    // Removes a rectangle from the gaps. Gaps may overlap: each is as large as it can be.
    void Take(const PixelRect& taken) {
        std::vector<PixelRect> gaps;
        const int right = taken.X + taken.Width, top = taken.Y + taken.Height;
        for (const PixelRect& gap : _gaps) {
            const int gapRight = gap.X + gap.Width, gapTop = gap.Y + gap.Height;
            if (taken.X >= gapRight || right <= gap.X || taken.Y >= gapTop || top <= gap.Y) {
                gaps.push_back(gap);
                continue;
            }
            if (taken.X > gap.X) gaps.push_back({gap.X, gap.Y, taken.X - gap.X, gap.Height});
            if (right < gapRight) gaps.push_back({right, gap.Y, gapRight - right, gap.Height});
            if (taken.Y > gap.Y) gaps.push_back({gap.X, gap.Y, gap.Width, taken.Y - gap.Y});
            if (top < gapTop) gaps.push_back({gap.X, top, gap.Width, gapTop - top});
        }
        _gaps.clear();
        for (size_t i = 0; i < gaps.size(); ++i) {
            const bool isWithinOther = std::ranges::any_of(gaps, [&](const PixelRect& other) {
                if (!IsWithin(gaps[i], other)) return false;
                return !IsWithin(other, gaps[i]) || &other < &gaps[i];  // of two equal gaps the first is kept
            });
            if (!isWithinOther) _gaps.push_back(gaps[i]);
        }
    }
    static bool IsWithin(const PixelRect& a, const PixelRect& b) {
        return a.X >= b.X && a.Y >= b.Y && a.X + a.Width <= b.X + b.Width && a.Y + a.Height <= b.Y + b.Height;
    }

    std::vector<PixelRect> _gaps;
};

}  // namespace Engine
