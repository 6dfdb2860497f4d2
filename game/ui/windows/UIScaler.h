// Fits objects to the screen: UIScaler to its proportions, SafeRectangle to its safe area.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Zadodir {

NAMED_ENUM(ScreenMatchModeType, MatchWidthOrHeight = 0, Expand = 1, Shrink = 2)

class UIScaler final : public Engine::Component {
public:
    Engine::Vec2 ReferenceResolution{800, 600};
    ScreenMatchModeType ScreenMatchMode = ScreenMatchModeType::MatchWidthOrHeight;
    float MatchWidthOrHeight = 0;  // 0: the object scales with the screen's proportions; 1: not at all

    float ScaleFactor() const { return _scaleFactor; }
    static void Describe(Engine::Fields<UIScaler>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void Scale();

    float _scaleFactor = 1;
};

// Fits its object into the part of the screen without camera holes and round corners.
class SafeRectangle final : public Engine::Component {
public:
    bool Even = false;  // leaves equal margins on the left and right, for centred content

    static void Describe(Engine::Fields<SafeRectangle>& f);

    void Created() override { Fit(); }
    void Step() override { Fit(); }

private:
    void Fit();

    Engine::Rect _lastSafe, _lastFull;
};

}  // namespace Zadodir
