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
    using Row = std::vector<Vec2>;  // from where to where something can be seen, as fractions of its width

    std::shared_ptr<const Texture> Picture;
    Rect Pixels;             // where it lies in the texture, from the bottom left
    Vec2 Size;               // in pixels, with the clear edges that the atlas cut away
    Vec2 Offset;             // of `Pixels` inside that size, from the bottom left
    Vec2 Pivot{0.5f, 0.5f};  // as a fraction of the size
    float PixelsPerUnit = 1;
    Borders Slices;         // in pixels
    bool IsOpaque = false;  // hides all that lies behind; not worked out for small ones
    // The part of each row of `Pixels` that can be seen, from the bottom up; none for a picture that fills its box, or a
    // small one.
    std::vector<Row> Rows;

    // A sprite of the whole texture.
    static std::shared_ptr<Sprite> Whole(std::shared_ptr<const Texture> picture, Vec2 pivot = {0.5f, 0.5f},
                                         float pixelsPerUnit = 1);

    Vec2 UnitSize() const { return Size / PixelsPerUnit; }
};

}  // namespace Engine
