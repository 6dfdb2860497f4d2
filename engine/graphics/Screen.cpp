#include "engine/graphics/Screen.h"

namespace Engine {

Rect Screen::SafeArea() const {
    if (_shape.SafeArea.Width > 0) return _shape.SafeArea;
    return {0, 0, static_cast<float>(_shape.Width), static_cast<float>(_shape.Height)};
}

int Screen::RefreshesPerFrame() const {
    float wished = TargetFrameRate > 0 ? RefreshRate / static_cast<float>(TargetFrameRate) : 1;
    return std::max({1, VerticalSyncs, RoundToInt(wished)});
}

}  // namespace Engine
