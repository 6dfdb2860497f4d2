// Interfaces for windows: GoesBack replaces what the back key does, and GoesOn names the button that the
// Enter key presses.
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
