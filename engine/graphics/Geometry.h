// Triangles in the world, with their textures and materials.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

class Material;
class Sprite;
class Texture;

// The vertex format of all that a Geometry holds, sprites and glyphs alike.
struct Vertex {
    Vec2 Position;  // in the world
    Vec2 TexCoord;  // 0 to 1, from the bottom left
    uint32_t Color = 0;
    uint8_t Slot = 0;  // set by DrawList: 255 in parts without a texture, 0 in all others
    uint8_t Edge = 0;  // 0 for a sprite; in a distance field, the value at the drawn edge
    // For a distance field: how soft the edge is, beyond the one pixel that smooths it. For a sprite: how much sharper
    // a mipmap to read, in sixteenths of a level.
    uint8_t Softness = 0;
    uint8_t Glow = 0;  // 0 covers what lies behind, 255 only adds light to it
};

uint32_t PackColor(Color color);

// A glyph texture is 2048 pixels wide, and 20 pixels lie between the values 0 and 255 of its distance field.
// The same for all glyph textures, so that the shader can turn distances into pixels.
inline constexpr float DistancesPerTexture = 2048 / 20.f;

// Triangles that share a texture and a material. No vertex belongs to two parts.
struct GeometryPart {
    std::shared_ptr<const Texture> Picture;  // nullptr: the vertices' colours alone
    std::shared_ptr<const Material> Look;
    uint32_t FirstIndex = 0, IndexCount = 0;
    float Detail = 0;       // texture pixels along a unit of the world, where they are densest, squared
    bool IsOpaque = false;  // a single sprite without transparent pixels
};

class Geometry {
public:
    std::vector<Vertex> Vertices;
    std::vector<uint32_t> Indices;
    std::vector<GeometryPart> Parts;

    void Clear();
    // Sets the texture and the material for AddQuad. The same ones as before open no new part.
    void Use(const std::shared_ptr<const Texture>& picture,
             const std::shared_ptr<const Material>& look = nullptr);

    // Both lists of corners begin at the bottom left and go on at the bottom right.
    void AddQuad(const Vec2 (&corners)[4], const Vec2 (&texture)[4], uint32_t color, uint8_t edge = 0,
                 uint8_t softness = 0);
    // Stretches the sprite over `rect`. The transparent edges that the atlas cut away stay empty. `toWorld`
    // leads from the space of `rect` to the world.
    void AddSprite(const Sprite& sprite, const Matrix& toWorld, const Rect& rect, Color color,
                   const std::shared_ptr<const Material>& look = nullptr);
    // Only for a geometry that holds a single sprite from AddSprite: moves that sprite.
    void MoveSprite(const Sprite& sprite, const Matrix& toWorld, const Rect& rect);
    // Adds the sprite bent: cut into `columns` by `rows` cells. `place` maps the cells' corners from the rectangle's
    // space to the world.
    void AddBent(const Sprite& sprite, const Rect& rect, int columns, int rows,
                 const std::function<Vec2(Vec2)>& place, Color color);
    // Like AddSprite, but does not stretch the edges of the sprite's `Slices`.
    void AddSliced(const Sprite& sprite, const Matrix& toWorld, const Rect& rect, Color color,
                   const std::shared_ptr<const Material>& look = nullptr);

    bool IsEmpty() const { return Indices.empty(); }
    bool IsOpaque() const;  // a single sprite that hides all that lies behind it
    Rect Extent() const;
};

}  // namespace Engine
