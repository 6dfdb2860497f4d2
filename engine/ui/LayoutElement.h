// The size that a widget would like to have. Texts, images and layouts answer; the layouts and size fitters above ask.
#pragma once

#include "engine/object/Object.h"

namespace Engine {

enum class Axis { Width, Height };

class LayoutElement {
public:
    static constexpr float NoWish = -1;

    virtual float PreferredWidth() = 0;
    virtual float PreferredHeight(float width) = 0;  // when it is this wide

    // The largest wish of the object's active components.
    static float PreferredWidth(const Object& object);
    static float PreferredHeight(const Object& object, float width);
    // To be called when an answer has changed: the layouts that depend on it work anew.
    static void WishChanged(const Object& object);

protected:
    ~LayoutElement() = default;
};

}  // namespace Engine
