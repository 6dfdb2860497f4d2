// The panel with which testers change the game. Nothing is on it yet.
#pragma once

namespace Zadodir {

struct DebugPanel {
    static inline float UiScale = 1;
};

}  // namespace Zadodir
