// Textures that store how far each pixel lies inside or outside of a glyph. One texture gives smooth edges at any size,
// and outlines and shadows as well.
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

    // Returns one byte for each pixel, row by row from the bottom. Contours may overlap; one that winds the
    // other way makes a hole.
    static std::vector<uint8_t> Draw(const std::vector<Contour>& shape, int width, int height);
};

}  // namespace Engine
