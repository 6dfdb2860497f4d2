// The panel with which testers change the game. Its code is in game/tools/, which players never get.
#pragma once

namespace Zadodir {

struct DebugPanel {
    static inline float UiScale = 1;
    static inline void (*Prepare)() = nullptr;  // called by every scene's starter
};

}  // namespace Zadodir
