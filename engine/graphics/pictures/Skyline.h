// Finds places for rectangles on a page that fills up from y = 0.
#pragma once

#include <algorithm>
#include <climits>
#include <optional>
#include <utility>
#include <vector>

namespace Engine {

class Skyline {
public:
    Skyline(int width, int height) : _height(height), _taken(static_cast<size_t>(width)) {}

    int Filled() const { return *std::max_element(_taken.begin(), _taken.end()); }

    // Takes the lowest place that has no other rectangle above it, and returns its lower left corner; none
    // without room.
    std::optional<std::pair<int, int>> Place(int width, int height) {
        int bestY = INT_MAX, bestX = -1;
        for (int x = 0; x + width <= static_cast<int>(_taken.size());) {
            int y = 0, next = x + 1;
            for (int i = x; i < x + width; ++i)
                if (_taken[i] >= y) y = _taken[i], next = i + 1;
            if (y < bestY && y + height <= _height) bestY = y, bestX = x;
            // At each x before `next`, the rectangle would still cover the column that it rests on here, and
            // so lie no lower.
            x = y > 0 ? next : x + 1;
        }
        if (bestX < 0) return {};
        std::fill_n(_taken.begin() + bestX, width, bestY + height);
        return std::pair(bestX, bestY);
    }

private:
    int _height;
    std::vector<int> _taken;  // filled height of each column
};

}  // namespace Engine
