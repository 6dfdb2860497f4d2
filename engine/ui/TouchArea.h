// Takes touches in its object's rectangle without showing anything.
#pragma once

#include "engine/ui/Graphic.h"

namespace Engine {

class TouchArea : public Graphic {
public:
    TouchArea() { SetTakesTouches(true); }

protected:
    void Paint(Geometry&) override {}
    bool StaysInRect() const override { return true; }
};

}  // namespace Engine
