#include "game/ui/windows/WindowScale.h"

#include "engine/object/Object.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

float WindowScale(const Engine::Object& window) {
    constexpr float PhoneHeight = 1536, MostWidth = 0.93f;
    constexpr float Most = 1.15f;  // leaves room for the cook's advice beside the window
    const Ref<Engine::Object> screen = window.Parent();
    const Engine::Anchors place = window.GetAnchors();
    if (!screen || !window.Get<WindowController>() || place.Min.Y != place.Max.Y) return 1;
    const float taller = screen->Size().Y / PhoneHeight,
                wider = screen->Size().X * MostWidth / window.Size().X;
    return std::max(std::min({taller, wider, Most}), 1.0f);
}

}  // namespace Zadodir
