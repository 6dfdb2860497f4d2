// Interface for windows that replace what the back key does, also while it may not close them.
#pragma once

namespace Zadodir {

struct GoesBack {
    virtual void GoBack() = 0;

protected:
    ~GoesBack() = default;
};

}  // namespace Zadodir
