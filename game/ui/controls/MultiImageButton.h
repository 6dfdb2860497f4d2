// A button made of several pictures, which all show when it is pressed or switched off.
#pragma once

#include "engine/ui/Button.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

class MultiImageButton : public Engine::Button {
public:
    MultiImageButton() { SetTint(Engine::ControlTint::All); }

    // What lies at and below its target graphic, hidden things too; looked up once.
    const std::vector<Engine::Ref<Engine::Graphic>>& ComponentsInChildren() {
        if (_componentsInChildren.empty() && Target())
            _componentsInChildren = Target()->Owner().AllBelow<Engine::Graphic>(Engine::Inactive::Include);
        return _componentsInChildren;
    }

private:
    std::vector<Engine::Ref<Engine::Graphic>> _componentsInChildren;
};

class MultiImageButtonWrapper : public ButtonWrapper {};

}  // namespace Zadodir
