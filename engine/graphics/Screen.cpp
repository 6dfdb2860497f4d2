#include "engine/graphics/Screen.h"

namespace Engine {

Rect Screen::SafeArea() const {
    if (_safeArea.Width <= 0) return {0, 0, static_cast<float>(_width), static_cast<float>(_height)};
    return _safeArea;
}

}  // namespace Engine
