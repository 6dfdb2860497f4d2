#include "engine/graphics/Screen.h"

namespace Engine {

Rect Screen::SafeArea() const {
    if (_shape.SafeArea.Width > 0) return _shape.SafeArea;
    return {0, 0, static_cast<float>(_shape.Width), static_cast<float>(_shape.Height)};
}

int Screen::RefreshesPerFrame() const {
    // A rate such as 59.94 counts as 60. Where the refreshes don't come out even, the game shows more frames, not
    // fewer.
    const int wished = TargetFrameRate > 0 ? (static_cast<int>(RefreshRate) + 2) / TargetFrameRate : 1;
    return std::max({1, VerticalSyncs, wished});
}

}  // namespace Engine
