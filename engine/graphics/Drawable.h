// Base of every component that can be seen, such as sprites, texts, skeletons and particles.
#pragma once

#include <string_view>

#include "engine/graphics/Geometry.h"
#include "engine/object/Component.h"

namespace Engine {

// Back to front: sorting layer, then order, then place in the tree.
struct Sorting {
    int Layer = 0;
    int Order = 0;
    auto operator<=>(const Sorting&) const = default;
};
ENGINE_TEXT_FORM(Sorting);  // "Front", "Front,3" or only the order

class SortingLayers {
public:
    static void Set(std::vector<std::string> names);  // the game's own layers, in front of "Default"
    static int Find(std::string_view name);           // an unknown name is logged and gives the default layer
    static std::string_view Name(int layer);
    static int Count();
};

class Drawable : public Component {
public:
    // The drawable's place in the drawing order. UI graphics take it from their nearest canvas. When the
    // result of an override changes, call MarkSortingChanged, so that the renderer asks again.
    virtual Sorting GetSorting() const { return _sorting; }
    void SetSorting(Sorting sorting);
    static void MarkSortingChanged() { ++_sortingVersion; }

    // Brings the geometry up to date first.
    const Geometry& GetGeometry();
    Bounds WorldBounds();

    static void Describe(Fields<Drawable>& f);

    // Has the geometry built anew before the next drawing. Not needed after the object has moved.
    void MarkChanged() { _changed = true; }

    // A flag in Type::Hooks, by which drawables are found quickly among an object's components.
    static constexpr uint32_t IsDrawable = 1 << 8;
    template <class T>
    static constexpr uint32_t HooksOf() {
        return Component::HooksOf<T>() | IsDrawable;
    }

protected:
    // Fills the empty geometry, in world coordinates.
    virtual void Build(Geometry& geometry) = 0;
    // Moves the built geometry along when only the object's place has changed; false to have it built anew.
    virtual bool Follow(Geometry&) { return false; }

private:
    friend class Renderer;

    void BuildAnew();

    static inline uint32_t _sortingVersion = 0;
    static inline uint64_t _lastStamp = 0;

    Sorting _sorting;
    Geometry _geometry;
    Rect _extent;
    uint64_t _stamp = 0;       // unique among all drawables; new whenever the geometry is built or moved
    uint32_t _builtPlace = 0;  // Object::PlaceVersion() when the geometry was last built or moved
    uint32_t _builtPages = 0;  // SpritePages::Moves() at the last build
    bool _changed = true;
    bool _visible = false;  // what VisibleChanged last reported
};

}  // namespace Engine
