// The effect with which something is drawn, and its values. Templates share materials; to animate values, use a Copy. As a
// data file:
//
//     Material  effect="holes"
//       values
//         - {name=_MainTex texture=RoundHole}
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/data/Type.h"

namespace Engine {

class Texture;
struct Effect;

struct Vec4 {
    float X = 0, Y = 0, Z = 0, W = 0;
    bool operator==(const Vec4&) const = default;
};
ENGINE_TEXT_FORM(Vec4);  // one to four numbers, or a colour

struct MaterialValue {
    std::string Name;
    Vec4 Numbers;
    std::shared_ptr<const Texture> Picture;
    Vec2 Tiling{1, 1};
    Vec2 Offset;

    static void Describe(Fields<MaterialValue>& f);
};

// Values for the numbers and textures of an effect, by name.
class MaterialValues {
public:
    float GetFloat(std::string_view name) const { return GetVector(name).X; }
    Vec4 GetVector(std::string_view name) const;
    Color GetColor(std::string_view name) const;
    std::shared_ptr<const Texture> GetTexture(std::string_view name) const;
    const MaterialValue* Find(std::string_view name) const;

    void SetFloat(std::string_view name, float value) { SetVector(name, {value}); }
    void SetVector(std::string_view name, Vec4 value);
    void SetColor(std::string_view name, Color value) {
        SetVector(name, {value.R, value.G, value.B, value.A});
    }
    void SetTexture(std::string_view name, std::shared_ptr<const Texture> picture);
    void SetTiling(std::string_view name, Vec2 tiling);
    void SetOffset(std::string_view name, Vec2 offset);

    void Apply(const MaterialValues& others);
    bool IsEmpty() const { return _values.empty(); }

    // Grows when a value of any material changes, which tells the renderer to draw again.
    static uint32_t Changes() { return _changes; }

protected:
    MaterialValue& At(std::string_view name);

    static inline uint32_t _changes = 0;
    std::vector<MaterialValue> _values;
};

class Material final : public DataAsset, public MaterialValues {
public:
    Material() = default;
    explicit Material(std::string_view effect) : _effectName(effect) {}

    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }
    // An unknown effect name is logged and gives the effect "plain".
    const Effect& GetEffect() const;

    static void Describe(Fields<Material>& f);

private:
    std::string _effectName = "plain";
    mutable const Effect* _effect = nullptr;
};

}  // namespace Engine
