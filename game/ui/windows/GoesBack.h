// Interface for windows that replace what the back key does.
#pragma once

namespace Zadodir {

struct GoesBack {
    virtual void GoBack() = 0;

protected:
    ~GoesBack() = default;
};

}  // namespace Zadodir
