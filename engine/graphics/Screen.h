// What the game is shown on. A window keeps it up to date; without one, or in a test, it is set by hand.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/Service.h"

namespace Engine {

enum class ScreenOrientation { LandscapeLeft, LandscapeRight };

struct ScreenShape {
    int Width = 2731, Height = 1536;
    Rect SafeArea{};  // empty: all of it
};

class Screen : public Service<Screen> {
public:
    int Width() const { return _shape.Width; }  // in pixels, as all lengths here
    int Height() const { return _shape.Height; }
    void SetSize(int width, int height) {
        _shape.Width = std::max(width, 1), _shape.Height = std::max(height, 1);
    }

    // The part that no camera hole or rounded corner covers; all of it, when never set.
    Rect SafeArea() const;
    void SetSafeArea(Rect area) { _shape.SafeArea = area; }

    const ScreenShape& Shape() const { return _shape; }
    void SetShape(const ScreenShape& shape) { _shape = shape; }

    ScreenOrientation Orientation = ScreenOrientation::LandscapeLeft;
    float DotsPerInch = 160;
    float RefreshRate = 60;  // pictures a second

    // How many frames the game wishes for. It gets one for every so many refreshes, so that none shows longer
    // than the next.
    int TargetFrameRate = -1;  // 0 or less: none was set
    int VerticalSyncs = 1;     // refreshes for each frame, at least
    int RefreshesPerFrame() const;

private:
    ScreenShape _shape;
};

}  // namespace Engine
