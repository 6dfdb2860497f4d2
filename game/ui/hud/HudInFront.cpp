#include "game/ui/hud/HudInFront.h"

namespace Zadodir {

using Engine::Canvas;
using Engine::Ref;

void HudInFront::Raise(const Engine::Object& element, const Engine::Object& window) {
    Ref<Canvas> hud = Canvas::Above(element), windows = Canvas::Above(window);
    if (_hud || !hud || !windows || hud->GetSorting() > windows->GetSorting()) return;
    _hud = hud;
    _sorting = hud->GetSorting();
    Engine::Sorting front = windows->GetSorting();
    ++front.Order;
    hud->SetSorting(front);
}

void HudInFront::Lower() {
    if (Ref<Canvas> hud = std::exchange(_hud, nullptr)) hud->SetSorting(_sorting);
}

}  // namespace Zadodir
