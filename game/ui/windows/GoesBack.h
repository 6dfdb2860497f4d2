// For windows that don't just close when the phone's back key is pressed.
#pragma once

namespace Zadodir {

struct GoesBack {
    virtual void GoBack() = 0;

protected:
    ~GoesBack() = default;
};

}  // namespace Zadodir
