// Draws a glyph as each pixel's distance from its edge, so that one picture serves all text sizes, outlines
// and shadows.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

using Contour = std::vector<Vec2>;  // closed: the last point joins the first

class DistanceField {
public:
    // The largest distances from the edge that the field can store, in pixels.
    static constexpr float Outside = 14, Inside = 6;

    // The value for a place at this distance from the edge; positive is inside.
    static constexpr float ValueAt(float distance) {
        return Clamp((distance + Outside) / (Outside + Inside), 0.f, 1.f);
    }

    // Returns one byte for each pixel, row by row from the bottom. Contours may overlap; a hole winds the
    // opposite way to the contour around it.
    static std::vector<uint8_t> Draw(const std::vector<Contour>& shape, int width, int height);
};

}  // namespace Engine
