// What the application itself announces.
#pragma once

namespace Zadodir {

// After every controller has been told; a pending save follows it when the focus is lost.
struct AppFocusChanged {
    bool Focus;
};

}  // namespace Zadodir
