/*
 * Keeps a material's named values and finds the effect that it is drawn with. Each value holds
 * numbers, a texture, tiling and offset under one name, found by a linear search. The setters go
 * through At, which adds a missing name, while the getters go through Find and add nothing.
 * Setters and Apply raise _changes, so comparing that count reveals whether values may have
 * changed.
 */
#include "engine/graphics/Material.h"

#include "engine/core/Text.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"

namespace Engine {

// Tries the text as a color first, then as up to four numbers split at commas. Numbers left out
// stay 0, so "5,6", if Color refuses it, gives 5, 6, 0, 0. On failure `out` keeps its old value.
bool TextForm<Vec4>::Read(std::string_view text, std::string_view, Vec4& out) {
    Color color;
    if (TextForm<Color>::Read(text, {}, color)) return out = {color.R, color.G, color.B, color.A}, true;
    std::vector<std::string_view> parts = Split(text, ',');
    float numbers[4] = {};
    // Must come before the loop, which would otherwise write past the end of `numbers`.
    if (parts.size() > 4) return false;
    for (size_t i = 0; i < parts.size(); ++i)
        if (!TryParse(Trim(parts[i]), numbers[i])) return false;
    out = {numbers[0], numbers[1], numbers[2], numbers[3]};
    return true;
}

std::string TextForm<Vec4>::Write(const Vec4& v, std::string_view) {
    return ToText(v.X) + "," + ToText(v.Y) + "," + ToText(v.Z) + "," + ToText(v.W);
}

void MaterialValue::Describe(Fields<MaterialValue>& f) {
    f.Value("name", &MaterialValue::Name);
    f.Value("value", &MaterialValue::Numbers);
    f.Value("texture", &MaterialValue::Picture);
    f.Value("tiling", &MaterialValue::Tiling);
    f.Value("offset", &MaterialValue::Offset);
}

const MaterialValue* MaterialValues::Find(std::string_view name) const {
    for (const MaterialValue& value : _values)
        if (value.Name == name) return &value;
    return nullptr;
}

MaterialValue& MaterialValues::At(std::string_view name) {
    if (const MaterialValue* present = Find(name)) return const_cast<MaterialValue&>(*present);
    return _values.emplace_back(MaterialValue{std::string(name)});
}

Vec4 MaterialValues::GetVector(std::string_view name) const {
    const MaterialValue* value = Find(name);
    return value ? value->Numbers : Vec4();
}

Color MaterialValues::GetColor(std::string_view name) const {
    Vec4 v = GetVector(name);
    return {v.X, v.Y, v.Z, v.W};
}

// Null means either that the name is missing or that its value has no texture.
std::shared_ptr<const Texture> MaterialValues::GetTexture(std::string_view name) const {
    const MaterialValue* value = Find(name);
    return value ? value->Picture : nullptr;
}

void MaterialValues::SetVector(std::string_view name, Vec4 numbers) {
    MaterialValue& value = At(name);
    if (value.Numbers == numbers) return;
    value.Numbers = numbers;
    ++_changes;
}

void MaterialValues::SetTexture(std::string_view name, std::shared_ptr<const Texture> picture) {
    MaterialValue& value = At(name);
    // Compares pointers, not pixels: setting the same texture again doesn't count as a change.
    if (value.Picture == picture) return;
    value.Picture = std::move(picture);
    ++_changes;
}

void MaterialValues::SetTiling(std::string_view name, Vec2 tiling) {
    At(name).Tiling = tiling;
    ++_changes;
}

void MaterialValues::SetOffset(std::string_view name, Vec2 offset) {
    At(name).Offset = offset;
    ++_changes;
}

void MaterialValues::Apply(const MaterialValues& others) {
    // Replaces the whole value, so tiling, offset and texture are overwritten too, even if only
    // the numbers were set in `others`. Names that `others` lacks stay.
    for (const MaterialValue& value : others._values) At(value.Name) = value;
    ++_changes;
}

void Material::Describe(Fields<Material>& f) {
    f.Value("effect", &Material::_effectName);
    f.List("values", &Material::_values);
}

// Looks the effect up on first use and keeps it in _effect, so an unknown name is reported once
// and not at every call. Effects must know "plain", as the result is dereferenced.
const Effect& Material::GetEffect() const {
    if (_effect) return *_effect;
    _effect = Effects::Find(_effectName);
    if (!_effect) {
        Console::Error("The material \"" + Name + "\" asks for the unknown effect \"" + _effectName + "\"");
        _effect = Effects::Find("plain");
    }
    return *_effect;
}

}  // namespace Engine
