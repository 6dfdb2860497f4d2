// For windows that don't just close when the phone's back key is pressed, and those with more buttons than one where
// it is plain which of them Return means.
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
