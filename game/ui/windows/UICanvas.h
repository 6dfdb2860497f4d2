// The canvas of a scene's HUD.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class UICanvas : public Engine::Component {
public:
    Engine::Ref<Engine::Object> UIElementsParent;

    static Engine::Ref<UICanvas> Instance();

    void SetupUi(Engine::Object& ui) const;  // makes `ui` a child of UIElementsParent

    static void Describe(Engine::Fields<UICanvas>& f);

    void Created() override;
};

}  // namespace Zadodir
