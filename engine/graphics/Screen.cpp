#include "engine/graphics/Screen.h"

namespace Engine {

Rect Screen::SafeArea() const {
    if (_safeArea.Width <= 0) return {0, 0, static_cast<float>(_width), static_cast<float>(_height)};
    return _safeArea;
}

int Screen::RefreshesPerFrame() const {
    float wished = TargetFrameRate > 0 ? RefreshRate / static_cast<float>(TargetFrameRate) : 1;
    return std::max({1, VerticalSyncs, RoundToInt(wished)});
}

}  // namespace Engine
