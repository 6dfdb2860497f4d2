// Lifts the HUD over a window for a while.
#pragma once

#include "engine/ui/Canvas.h"

namespace Zadodir {

class HudInFront {
public:
    ~HudInFront() { Lower(); }
    // Puts the canvas of `element` in front of the canvas of `window`, unless it is there already. Does
    // nothing while an earlier call still lifts a canvas.
    void Raise(const Engine::Object& element, const Engine::Object& window);
    void Lower();

private:
    Engine::Ref<Engine::Canvas> _hud;
    Engine::Sorting _sorting;  // the HUD's sorting before it was lifted
};

}  // namespace Zadodir
