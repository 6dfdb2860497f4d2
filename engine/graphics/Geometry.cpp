#include "engine/graphics/Geometry.h"

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/SpritePages.h"

namespace Engine {

uint32_t PackColor(Color c) {
    auto byte = [](float channel) { return static_cast<uint32_t>(Clamp01(channel) * 255 + 0.5f); };
    return byte(c.R) | byte(c.G) << 8 | byte(c.B) << 16 | byte(c.A) << 24;
}

void Geometry::Clear() {
    Vertices.clear();
    Indices.clear();
    Parts.clear();
}

void Geometry::Use(const std::shared_ptr<const Texture>& picture,
                   const std::shared_ptr<const Material>& look) {
    if (!Parts.empty()) {
        GeometryPart& last = Parts.back();
        if (last.Picture == picture && last.Look == look) return;
        if (last.IndexCount == 0) {
            last.Picture = picture, last.Look = look;
            return;
        }
    }
    Parts.push_back({picture, look, static_cast<uint32_t>(Indices.size()), 0});
}

// How many pixels of the picture lie along a unit of the world, squared. The denser direction counts.
static float DetailOf(const Texture& picture, const Vec2 (&corners)[4], const Vec2 (&texture)[4]) {
    const auto width = static_cast<float>(picture.Width()), height = static_cast<float>(picture.Height());
    auto squared = [](Vec2 v) { return v.X * v.X + v.Y * v.Y; };
    auto along = [&](int end) {
        const Vec2 pixels{(texture[end].X - texture[0].X) * width, (texture[end].Y - texture[0].Y) * height};
        return squared(pixels) / std::max(squared(corners[end] - corners[0]), 1e-12f);
    };
    return std::max(along(1), along(3));
}

void Geometry::AddQuad(const Vec2 (&corners)[4], const Vec2 (&texture)[4], uint32_t color, uint8_t edge,
                       uint8_t softness) {
    if (Parts.empty()) Use(nullptr);
    auto first = static_cast<uint32_t>(Vertices.size());
    auto vertex = [&](int i) { return Vertex{corners[i], texture[i], color, 0, edge, softness}; };
    Vertices.insert(Vertices.end(), {vertex(0), vertex(1), vertex(2), vertex(3)});
    Indices.insert(Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    GeometryPart& part = Parts.back();
    part.IndexCount += 6;
    part.IsOpaque = false;
    if (part.Picture && edge == 0)
        part.Detail = std::max(part.Detail, DetailOf(*part.Picture, corners, texture));
}

namespace {

// Along one axis: where the pieces of a sprite begin and end on the texture and in the rectangle.
struct Cuts {
    float Texture[4], Place[4];
    int Count = 0;

    void Add(float texture, float place) { Texture[Count] = texture, Place[Count++] = place; }
};

// `size`, `offset` and `pixels` as in Sprite. `low` and `high` are the widths in pixels of the edges that
// keep their size, `unit` is the length of a pixel. A margin that the atlas cut away stays empty.
Cuts CutAxis(float size, float offset, float start, float pixels, float textureSize, float low, float high,
             float unit, float from, float length) {
    // Edges that together are longer than the rectangle shrink to its length.
    float edges = (low + high) * unit, shrink = edges > std::abs(length) ? std::abs(length) / edges : 1;
    float lowLength = low * unit * shrink, highLength = high * unit * shrink;
    auto place = [&](float pixel) {
        if (pixel <= low && low > 0) return from + lowLength * pixel / low;
        if (pixel >= size - high && high > 0) return from + length - highLength * (size - pixel) / high;
        float middle = size - low - high;
        return from + lowLength +
               (length - lowLength - highLength) * (middle > 0 ? (pixel - low) / middle : 0);
    };
    Cuts cuts;
    auto add = [&](float pixel) { cuts.Add((start + pixel - offset) / textureSize, place(pixel)); };
    add(offset);
    if (low > offset && low < offset + pixels) add(low);
    if (high > 0 && size - high > std::max(offset, low) && size - high < offset + pixels) add(size - high);
    add(offset + pixels);
    return cuts;
}

}  // namespace

// The place of a sprite's pixels in the world: their corner, and their sides.
struct Spread {
    Vec2 Corner, Across, Up;
};
static Spread SpreadOf(const Sprite& sprite, const Matrix& toWorld, const Rect& rect) {
    Vec2 pixel{rect.Width / sprite.Size.X, rect.Height / sprite.Size.Y};
    float left = rect.X + sprite.Offset.X * pixel.X, bottom = rect.Y + sprite.Offset.Y * pixel.Y;
    return {toWorld.Origin.XY() + toWorld.AxisX.XY() * left + toWorld.AxisY.XY() * bottom,
            toWorld.AxisX.XY() * (sprite.Pixels.Width * pixel.X),
            toWorld.AxisY.XY() * (sprite.Pixels.Height * pixel.Y)};
}

void Geometry::AddSprite(const Sprite& sprite, const Matrix& toWorld, const Rect& rect, Color color,
                         const std::shared_ptr<const Material>& look) {
    if (!sprite.Picture || sprite.Size.X <= 0 || sprite.Size.Y <= 0) return;
    if (rect.Width == 0 || rect.Height == 0) return;
    const auto [corner, across, up] = SpreadOf(sprite, toWorld, rect);
    const SpritePages::Place place = SpritePages::Of(sprite);
    const Vec2 low = place.OnTexture({}), high = place.OnTexture(sprite.Pixels.Size());
    Use(place.Picture, look);
    AddQuad({corner, corner + across, corner + across + up, corner + up},
            {low, {high.X, low.Y}, high, {low.X, high.Y}}, PackColor(color));
    Parts.back().IsOpaque = sprite.IsOpaque && !look && Parts.back().IndexCount == 6;
}

void Geometry::MoveSprite(const Sprite& sprite, const Matrix& toWorld, const Rect& rect) {
    const auto [corner, across, up] = SpreadOf(sprite, toWorld, rect);
    const Vec2 corners[4] = {corner, corner + across, corner + across + up, corner + up};
    Vec2 texture[4];
    for (int i = 0; i < 4; ++i) {
        Vertices[i].Position = corners[i];
        texture[i] = Vertices[i].TexCoord;
    }
    Parts[0].Detail = DetailOf(*Parts[0].Picture, corners, texture);
}

void Geometry::AddBent(const Sprite& sprite, const Rect& rect, int columns, int rows,
                       const std::function<Vec2(Vec2)>& place, Color color) {
    if (!sprite.Picture || sprite.Size.X <= 0 || sprite.Size.Y <= 0) return;
    const Vec2 unit{rect.Width / sprite.Size.X, rect.Height / sprite.Size.Y};
    const Vec2 corner = Vec2{rect.X, rect.Y} + sprite.Offset * unit, size = sprite.Pixels.Size() * unit;
    const SpritePages::Place page = SpritePages::Of(sprite);
    const Vec2 low = page.OnTexture({}), high = page.OnTexture(sprite.Pixels.Size());
    Use(page.Picture);

    static std::vector<Vec2> points;  // static to save allocations
    points.clear();
    const Vec2 cell{1.f / columns, 1.f / rows};
    const auto cornerOf = [&](int column, int row) {
        return Vec2{static_cast<float>(column), static_cast<float>(row)} * cell;
    };
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column)
            points.push_back(place(corner + size * cornerOf(column, row)));
    const uint32_t packed = PackColor(color);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const Vec2* point = &points[row * (columns + 1) + column];
            const Vec2* above = point + columns + 1;
            const Vec2 from = low + (high - low) * cornerOf(column, row), to = from + (high - low) * cell;
            AddQuad({point[0], point[1], above[1], above[0]}, {from, {to.X, from.Y}, to, {from.X, to.Y}},
                    packed);
        }
}

void Geometry::AddSliced(const Sprite& sprite, const Matrix& toWorld, const Rect& rect, Color color,
                         const std::shared_ptr<const Material>& look) {
    const Borders& slices = sprite.Slices;
    if (slices.IsEmpty()) return AddSprite(sprite, toWorld, rect, color, look);
    if (!sprite.Picture || sprite.Size.X <= 0 || sprite.Size.Y <= 0) return;
    const SpritePages::Place place = SpritePages::Of(sprite);
    Use(place.Picture, look);
    float unit = 1 / sprite.PixelsPerUnit;
    const float width = place.Size.X, height = place.Size.Y;
    Cuts x = CutAxis(sprite.Size.X, sprite.Offset.X, place.Corner.X, sprite.Pixels.Width, width, slices.Left,
                     slices.Right, unit, rect.X, rect.Width);
    Cuts y = CutAxis(sprite.Size.Y, sprite.Offset.Y, place.Corner.Y, sprite.Pixels.Height, height,
                     slices.Bottom, slices.Top, unit, rect.Y, rect.Height);

    uint32_t packed = PackColor(color);
    for (int row = 0; row + 1 < y.Count; ++row)
        for (int column = 0; column + 1 < x.Count; ++column) {
            float left = x.Place[column], right = x.Place[column + 1], bottom = y.Place[row],
                  top = y.Place[row + 1];
            if (left == right || bottom == top) continue;
            float u0 = x.Texture[column], u1 = x.Texture[column + 1], v0 = y.Texture[row],
                  v1 = y.Texture[row + 1];
            // A piece that is squeezed in one direction would be read from a far too small mipmap, which mixes in
            // neighbouring sprites.
            float pressed = std::max((u1 - u0) * width / std::abs(right - left),
                                     (v1 - v0) * height / std::abs(top - bottom)) *
                            unit;
            auto sharper =
                pressed > 1.1f ? static_cast<uint8_t>(std::min(std::log2(pressed) * 16, 255.f)) : uint8_t(0);
            auto corner = [&](float across, float up) { return toWorld.Point({across, up}).XY(); };
            AddQuad({corner(left, bottom), corner(right, bottom), corner(right, top), corner(left, top)},
                    {{u0, v0}, {u1, v0}, {u1, v1}, {u0, v1}}, packed, 0, sharper);
        }
}

bool Geometry::IsOpaque() const {
    return Parts.size() == 1 && Parts[0].IsOpaque && std::ranges::all_of(Vertices, [](const Vertex& vertex) {
               return vertex.Color >> 24 == 255 && vertex.Glow == 0;
           });
}

Rect Geometry::Extent() const {
    if (Vertices.empty()) return {};
    Vec2 low = Vertices[0].Position, high = low;
    for (const Vertex& vertex : Vertices) {
        low = {std::min(low.X, vertex.Position.X), std::min(low.Y, vertex.Position.Y)};
        high = {std::max(high.X, vertex.Position.X), std::max(high.Y, vertex.Position.Y)};
    }
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

}  // namespace Engine
