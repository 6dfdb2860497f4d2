/*
 * Keeps a sprite, a colour and a material, and turns them into geometry. The setters do nothing
 * for an equal value, so that only real changes cause a rebuild.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/Sprite.h"

namespace Engine {

void SpriteRenderer::Describe(Fields<SpriteRenderer>& f) {
    f.Base<Drawable>();
    f.Value("sprite", &SpriteRenderer::_sprite);
    f.Value("color", &SpriteRenderer::_color);
    f.Value("material", &SpriteRenderer::_material);
}

void SpriteRenderer::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    MarkChanged();
}

void SpriteRenderer::SetColor(Color color) {
    if (_color == color) return;
    _color = color;
    MarkChanged();
}

void SpriteRenderer::SetMaterial(std::shared_ptr<const Material> material) {
    if (_material == material) return;
    _material = std::move(material);
    // The copy was made from the old material, so it is dropped and the overrides are applied to a
    // copy of the new one.
    _own = nullptr;
    if (!_overrides.IsEmpty()) ApplyOverrides(_overrides);
    MarkChanged();
}

void SpriteRenderer::ApplyOverrides(const MaterialValues& values) {
    _overrides = values;
    if (!_own) {
        _own = _material ? _material->Copy() : std::make_shared<Material>();
        // Needed only for a new copy, which the geometry doesn't refer to yet.
        MarkChanged();
    }
    _own->Apply(_overrides);
}

Rect SpriteRenderer::LocalRect() const {
    Vec2 size = _sprite->UnitSize();
    return {-_sprite->Pivot.X * size.X, -_sprite->Pivot.Y * size.Y, size.X, size.Y};
}

void SpriteRenderer::Build(Geometry& geometry) {
    if (!_sprite || _color.A <= 0) return;
    geometry.AddSprite(*_sprite, Owner().ToWorld(), LocalRect(), _color, _own ? _own : _material);
}

bool SpriteRenderer::Follow(Geometry& geometry) {
    // Geometry that isn't empty came from Build with a sprite, so `_sprite` can't be null here.
    if (!geometry.IsEmpty()) geometry.MoveSprite(*_sprite, Owner().ToWorld(), LocalRect());
    return true;
}

}  // namespace Engine
