// A part of a picture or screen, from the bottom left.
#pragma once

namespace Engine {

struct PixelRect {
    int X = 0, Y = 0, Width = 0, Height = 0;
    bool operator==(const PixelRect&) const = default;
};

}  // namespace Engine
