// The size that a widget prefers, for the layout round the widget and for a ContentSizeFitter on its object.
#pragma once

#include "engine/object/Object.h"

namespace Engine {

enum class Axis { Width, Height };

class LayoutElement {
public:
    static constexpr float NoWish = -1;

    virtual float PreferredWidth() = 0;
    virtual float PreferredHeight(float width) = 0;

    // The largest preferred size among the object's enabled components, or NoWish.
    static float PreferredWidth(const Object& object);
    static float PreferredHeight(const Object& object, float width);
    // To be called when a preferred size has changed: the layouts that depend on it run again.
    static void WishChanged(const Object& object);

protected:
    ~LayoutElement() = default;
};

}  // namespace Engine
