// Makes the preferred size of its object at least `size`, however small the content is.
#pragma once

#include "engine/ui/LayoutElement.h"

namespace Engine {

class LeastSize final : public Component, public LayoutElement {
public:
    float PreferredWidth() override { return _size.X; }
    float PreferredHeight(float) override { return _size.Y; }

    static void Describe(Fields<LeastSize>& f) { f.Value("size", &LeastSize::_size); }

private:
    Vec2 _size;
};

}  // namespace Engine
