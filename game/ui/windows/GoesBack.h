// Interfaces of windows that do more than close when the back key is pressed (GoesBack), or that choose which
// of their buttons the Enter key presses (GoesOn).
#pragma once

#include "engine/core/Referable.h"

namespace Zadodir {

class ButtonWrapper;

struct GoesBack {
    virtual void GoBack() = 0;

protected:
    ~GoesBack() = default;
};

struct GoesOn {
    virtual Engine::Ref<ButtonWrapper> WayOn() const = 0;

protected:
    ~GoesOn() = default;
};

}  // namespace Zadodir
