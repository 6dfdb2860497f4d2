// The sheet of a scene's HUD. Its elements lie below one parent.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class UICanvas : public Engine::Component {
public:
    Engine::Ref<Engine::Object> UIElementsParent;

    static Engine::Ref<UICanvas> Instance();  // absent where no scene has one

    void SetupUi(Engine::Object& ui) const;  // it keeps its anchored position

    static void Describe(Engine::Fields<UICanvas>& f);

    void Created() override;
};

}  // namespace Zadodir
