// A picture, or a part of one, ready to be drawn.
#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"

namespace Engine {

class Texture;

// Widths of the edges that keep their size when a sprite is stretched.
struct Borders {
    float Left = 0, Bottom = 0, Right = 0, Top = 0;
    bool operator==(const Borders&) const = default;
    bool IsEmpty() const { return *this == Borders(); }
};

class Sprite final : public Asset {
public:
    // The visible spans of one pixel row, each from start to end as fractions of the width.
    using Row = std::vector<Vec2>;

    std::shared_ptr<const Texture> Picture;
    Rect Pixels;             // the sprite's place in the texture, from the bottom left
    Vec2 Size;               // in pixels, with the transparent edges that the atlas cut away
    Vec2 Offset;             // place of `Pixels` within `Size`, from the bottom left
    Vec2 Pivot{0.5f, 0.5f};  // as a fraction of the size
    float PixelsPerUnit = 1;
    Borders Slices;         // in pixels
    bool IsOpaque = false;  // nothing within `Pixels` is transparent; false if that was never checked
    // Some rows at equal distances, from the bottom up. Empty for many sprites, such as small or opaque ones.
    std::vector<Row> Rows;

    static std::shared_ptr<Sprite> Whole(std::shared_ptr<const Texture> picture, Vec2 pivot = {0.5f, 0.5f},
                                         float pixelsPerUnit = 1);

    Vec2 UnitSize() const { return Size / PixelsPerUnit; }
};

}  // namespace Engine
