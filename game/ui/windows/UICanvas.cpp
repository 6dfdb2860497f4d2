#include "game/ui/windows/UICanvas.h"

#include "engine/graphics/Layers.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/ui/windows/WindowCanvas.h"

namespace Zadodir {

void UICanvas::Describe(Engine::Fields<UICanvas>& f) {
    PARTS(f, UIElementsParent);
}

Engine::Ref<UICanvas> UICanvas::Instance() {
    return Engine::Scenes::Current().Get<UICanvas>();
}

// The HUD uses the camera of the windows, as HudInFront could not lift it over them otherwise.
void UICanvas::Created() {
    Owner().SetLayer(Engine::Layers::Find("UI"));
    Engine::Ref<Engine::Canvas> canvas = Get<Engine::Canvas>();
    if (canvas && WindowCanvas::UICamera()) canvas->SetCamera(WindowCanvas::UICamera());
}

void UICanvas::SetupUi(Engine::Object& ui) const {
    const Engine::Vec2 position = ui.AnchoredPosition();
    ui.SetParent(UIElementsParent, Engine::Keep::Local);
    ui.SetAnchoredPosition(position);
}

}  // namespace Zadodir
