// Shows a sprite in the world, with its pivot at the object's place.
#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Material.h"

namespace Engine {

class SpriteRenderer : public Drawable {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    Color GetColor() const { return _color; }
    void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);
    // Material values for this renderer alone, which replace those of its material.
    const MaterialValues& Overrides() const { return _overrides; }
    void ApplyOverrides(const MaterialValues& values);

    static void Describe(Fields<SpriteRenderer>& f);

protected:
    void Build(Geometry& geometry) override;
    bool Follow(Geometry& geometry) override;

private:
    Rect LocalRect() const;

    std::shared_ptr<const Sprite> _sprite;
    Color _color;
    std::shared_ptr<const Material> _material;
    MaterialValues _overrides;
    std::shared_ptr<Material> _own;  // the material with the overrides
};

}  // namespace Engine
