// A button made of several pictures, which are tinted together.
#pragma once

#include "engine/ui/Button.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

class MultiImageButton : public Engine::Button {
public:
    MultiImageButton() { SetTint(Engine::ControlTint::All); }

    // The graphics on the target's object and below it, inactive ones included.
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
