// What the game is shown on. A window keeps it up to date; without one, or in a test, it is set by hand.
#pragma once

#include "engine/core/Math.h"
#include "engine/core/Service.h"

namespace Engine {

enum class ScreenOrientation { LandscapeLeft, LandscapeRight };

class Screen : public Service<Screen> {
public:
    int Width() const { return _width; }  // in pixels, as all lengths here
    int Height() const { return _height; }
    void SetSize(int width, int height) { _width = std::max(width, 1), _height = std::max(height, 1); }

    // The part that no camera hole or rounded corner covers; all of it, when never set.
    Rect SafeArea() const;
    void SetSafeArea(Rect area) { _safeArea = area; }

    ScreenOrientation Orientation = ScreenOrientation::LandscapeLeft;
    float DotsPerInch = 160;
    float RefreshRate = 60;  // pictures a second

    // How many frames the game wishes for. It gets one for every so many refreshes, so that none shows longer
    // than the next.
    int TargetFrameRate = -1;  // 0 or less: none was set
    int VerticalSyncs = 1;     // refreshes for each frame, at least
    int RefreshesPerFrame() const;

private:
    int _width = 2731, _height = 1536;
    Rect _safeArea;
};

}  // namespace Engine
