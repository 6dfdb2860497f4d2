// What the game knows about its screen, such as the size and the safe area.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/Service.h"

namespace Engine {

enum class ScreenOrientation { LandscapeLeft, LandscapeRight };

struct ScreenShape {
    int Width = 2731, Height = 1536;
    Rect SafeArea{};  // empty: the whole screen
};

class Screen : public Service<Screen> {
public:
    int Width() const { return _shape.Width; }  // pixels, as for all lengths here
    int Height() const { return _shape.Height; }
    void SetSize(int width, int height) {
        _shape.Width = std::max(width, 1), _shape.Height = std::max(height, 1);
    }

    // The part that no camera hole or rounded corner covers; by default the whole screen.
    Rect SafeArea() const;
    void SetSafeArea(Rect area) { _shape.SafeArea = area; }

    const ScreenShape& Shape() const { return _shape; }
    void SetShape(const ScreenShape& shape) { _shape = shape; }

    ScreenOrientation Orientation = ScreenOrientation::LandscapeLeft;
    float DotsPerInch = 160;
    float RefreshRate = 60;  // in Hz

    // The frame rate that the game asks for; RefreshesPerFrame rounds it to whole refreshes.
    int TargetFrameRate = -1;  // 0 or less: none was set
    int VerticalSyncs = 1;     // the least number of refreshes per frame
    int RefreshesPerFrame() const;

private:
    ScreenShape _shape;
};

}  // namespace Engine
