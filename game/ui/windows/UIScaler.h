// Scales one element of a screen by the shape of the display, whatever its canvas does.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Zadodir {

NAMED_ENUM(ScreenMatchModeType, MatchWidthOrHeight = 0, Expand = 1, Shrink = 2)

class UIScaler final : public Engine::Component {
public:
    Engine::Vec2 ReferenceResolution{800, 600};
    ScreenMatchModeType ScreenMatchMode = ScreenMatchModeType::MatchWidthOrHeight;
    float MatchWidthOrHeight = 0;  // 0 follows the width, 1 the height

    float ScaleFactor() const { return _scaleFactor; }
    static void Describe(Engine::Fields<UIScaler>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void Scale();

    float _scaleFactor = 1;
};

// Keeps to the part of the screen that no camera hole or round corner covers.
class SafeRectangle final : public Engine::Component {
public:
    bool Even = false;  // with as much room on the left as on the right, for what stands in the middle

    static void Describe(Engine::Fields<SafeRectangle>& f);

    void Created() override { Fit(); }
    void Step() override { Fit(); }

private:
    void Fit();

    Engine::Rect _lastSafe, _lastFull;
};

}  // namespace Zadodir
