// A picture's pixels in memory, for example from a file or from the screen.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

// Four bytes a pixel, red first, not premultiplied unless said otherwise. Row by row from the bottom, as y
// points up.
struct Picture {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    Picture() = default;
    Picture(int width, int height, Color fill = Color::Clear());

    bool IsEmpty() const { return Width <= 0 || Height <= 0; }
    Color At(int x, int y) const;  // outside: the nearest pixel inside
    void Set(int x, int y, Color color);

    // Reads PNG, JPEG, WebP and packed pictures. Throws an Error that says what is wrong.
    static Picture Decode(std::string_view file);
    std::string ToPng() const;
};

// Returns the pixels with red, green and blue multiplied by alpha, as the graphics device needs them.
std::vector<uint8_t> MultipliedByAlpha(std::span<const uint8_t> pixels);

}  // namespace Engine
