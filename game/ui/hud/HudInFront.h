// Lifts a HUD over a window for a while, so that the player sees what flies there land.
#pragma once

#include "engine/ui/Canvas.h"

namespace Zadodir {

class HudInFront {
public:
    ~HudInFront() { Lower(); }
    void Raise(const Engine::Object& element, const Engine::Object& window);  // nothing while one is lifted
    void Lower();

private:
    Engine::Ref<Engine::Canvas> _hud;
    Engine::Sorting _sorting;  // as it was
};

}  // namespace Zadodir
