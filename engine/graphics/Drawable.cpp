#include "engine/graphics/Drawable.h"

#include "engine/core/Text.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/SpritePages.h"
#include "engine/object/Object.h"
#include "engine/platform/Console.h"

namespace Engine {

static std::vector<std::string> LayerNames{"Default"};

void SortingLayers::Set(std::vector<std::string> names) {
    LayerNames = std::move(names);
    LayerNames.insert(LayerNames.begin(), "Default");
}

static int FindLayer(std::string_view name) {
    const auto at = std::ranges::find(LayerNames, name);
    return at == LayerNames.end() ? -1 : static_cast<int>(at - LayerNames.begin());
}

int SortingLayers::Find(std::string_view name) {
    int layer = FindLayer(name);
    if (layer < 0) Console::Error("There is no sorting layer \"" + std::string(name) + "\"");
    return std::max(layer, 0);
}

std::string_view SortingLayers::Name(int layer) {
    return LayerNames[Clamp(layer, 0, Count() - 1)];
}

int SortingLayers::Count() {
    return static_cast<int>(LayerNames.size());
}

bool TextForm<Sorting>::Read(std::string_view text, std::string_view, Sorting& out) {
    Sorting read;
    if (!TryParse(Trim(text), read.Order)) {
        size_t comma = text.find(',');
        read.Layer = FindLayer(Trim(text.substr(0, comma)));
        if (read.Layer < 0) return false;
        if (comma != text.npos && !TryParse(Trim(text.substr(comma + 1)), read.Order)) return false;
    }
    out = read;
    return true;
}

std::string TextForm<Sorting>::Write(const Sorting& value, std::string_view) {
    return std::string(SortingLayers::Name(value.Layer)) + "," + ToText(value.Order);
}

void Drawable::Describe(Fields<Drawable>& f) {
    f.Value("sorting", &Drawable::_sorting);
}

void Drawable::SetSorting(Sorting sorting) {
    if (_sorting == sorting) return;
    _sorting = sorting;
    MarkSortingChanged();
}

const Geometry& Drawable::GetGeometry() {
    const uint32_t place = Owner().PlaceVersion(), pages = SpritePages::Moves();
    const bool isBuilt = !_changed && pages == _builtPages;
    if (isBuilt && place == _builtPlace) return _geometry;
    _changed = false;
    _builtPlace = place;
    _builtPages = pages;
    if (!isBuilt || !Follow(_geometry)) BuildAnew();
    _extent = _geometry.Extent();
    _stamp = ++_lastStamp;
    return _geometry;
}

void Drawable::BuildAnew() {
    _geometry.Clear();
    try {
        Build(_geometry);
    } catch (const std::exception& failure) {
        _geometry.Clear();
        Console::Error(Types::NameOf(GetType().Id) + " can't be drawn: " + failure.what(), Owner().Path());
    }
    for (const GeometryPart& part : _geometry.Parts) Texture::Want(part.Picture);
}

Bounds Drawable::WorldBounds() {
    GetGeometry();
    return {Vec3(_extent.Center(), Owner().Position().Z), Vec3(_extent.Size())};
}

}  // namespace Engine
