// Base of every component that can be seen: sprites, texts, images, skeletons, particles.
#pragma once

#include <string_view>

#include "engine/graphics/Geometry.h"
#include "engine/object/Component.h"

namespace Engine {

// Back to front: sorting layer, then order, then place in the tree.
struct Sorting {
    int Layer = 0;  // index in SortingLayers
    int Order = 0;
    auto operator<=>(const Sorting&) const = default;
};

class SortingLayers {
public:
    static int Find(std::string_view name);  // unknown: logged, and the default one
    static std::string_view Name(int layer);
    static int Count();
};

class Drawable : public Component {
public:
    // Where it stands among all others of a camera. UI graphics take it from their nearest canvas.
    virtual Sorting GetSorting() const { return _sorting; }
    void SetSorting(Sorting sorting);
    // What was last built, brought up to date.
    const Geometry& GetGeometry();
    Bounds WorldBounds();

    static void Describe(Fields<Drawable>& f);

    void Enabled() override;
    void Disabled() override;

    // Asks for Build before the next drawing. A move of the object does so by itself.
    void MarkChanged();

protected:
    // Fills the empty geometry, in world coordinates. Runs only after a change.
    virtual void Build(Geometry& geometry) = 0;

private:
    friend class Renderer;

    Sorting _sorting;
    Geometry _geometry;
    uint32_t _builtPlace = 0;  // the object's place version when it was built
    bool _changed = true;
};

}  // namespace Engine
