// The sheet on which a screen's widgets lie. Everything below its object is drawn in tree order, later
// siblings in front.
#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/object/Component.h"

namespace Engine {

class Canvas : public Component {
public:
    // A canvas inside another has a place of its own among all drawables only while this is on.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);
    Sorting GetSorting() const;  // of everything on it
    void SetSorting(Sorting sorting);

    // The nearest canvas at or above an object.
    static Ref<Canvas> Above(const Object& object);

    static void Describe(Fields<Canvas>& f);

    void Enabled() override;
    void Disabled() override;

private:
    bool _overridesSorting = false;
    Sorting _sorting;
};

}  // namespace Engine
