// The panel with which testers change the game. Its code is in game/tools/, which players never get.
#pragma once

namespace Zadodir {

struct DebugPanel {
    static inline float UiScale = 1;
    static inline void (*Prepare)() = nullptr;  // set by game/tools/, and called by the scenes' starters
};

}  // namespace Zadodir
