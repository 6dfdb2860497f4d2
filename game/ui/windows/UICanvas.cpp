#include "game/ui/windows/UICanvas.h"

#include "engine/object/Scene.h"

namespace Zadodir {

void UICanvas::Describe(Engine::Fields<UICanvas>& f) {
    f.Value("UIElementsParent", &UICanvas::UIElementsParent).Required();
}

Engine::Ref<UICanvas> UICanvas::Instance() {
    if (!_instance) _instance = Engine::Scenes::Current().Get<UICanvas>();
    return _instance;
}

void UICanvas::SetupUi(Engine::Object& ui) const {
    const Engine::Vec2 position = ui.AnchoredPosition();
    ui.SetParent(UIElementsParent, Engine::Keep::Local);
    ui.SetAnchoredPosition(position);
}

}  // namespace Zadodir
