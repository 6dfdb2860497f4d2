// The atlas textures that the glyphs of all fonts share, which saves draw calls.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Texture.h"

namespace Engine {

class GlyphPages {
public:
    // Width and height of every page, in pixels. DistancesPerTexture in Geometry.h is calculated from the
    // same number.
    static constexpr int Size = 2048;

    // The one instance, which lives as long as anybody holds it.
    static std::shared_ptr<GlyphPages> Shared();

    struct Place {
        std::shared_ptr<const Texture> Page;
        int X = 0, Y = 0;
    };
    // Adds a glyph's picture: one byte a pixel, row by row from the bottom.
    Place Add(int width, int height, const uint8_t* pixels);

private:
    // A row of glyphs of about the same height.
    struct Shelf {
        size_t Page;
        int Y, Height, Used;
    };
    Shelf& FindShelf(int width, int height);

    std::vector<std::shared_ptr<Texture>> _pages;
    int _filled = Size;  // how much of the last page's height is taken
    std::vector<Shelf> _shelves;
};

}  // namespace Engine
