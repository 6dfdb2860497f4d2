// A button made of several pictures, all of which change when it is pressed or disabled.
#pragma once

#include "engine/ui/Button.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

class MultiImageButton : public Engine::Button {
public:
    MultiImageButton() { SetTint(Engine::ControlTint::All); }

    // The graphics of the target's object and below it, hidden ones included; looked up once.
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
