#include "game/ui/windows/UIScaler.h"

#include <cmath>

#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"

namespace Zadodir {

using namespace Engine;

void UIScaler::Describe(Fields<UIScaler>& f) {
    f.Value("ReferenceResolution", &UIScaler::ReferenceResolution);
    f.Value("ScreenMatchMode", &UIScaler::ScreenMatchMode);
    f.Value("MatchWidthOrHeight", &UIScaler::MatchWidthOrHeight);
}

void UIScaler::Enabled() {
    Canvases::Current().PreRender.Add({this, &UIScaler::Scale});
    Scale();
}
void UIScaler::Disabled() {
    Canvases::Current().PreRender.Remove({this, &UIScaler::Scale});
}

void UIScaler::Scale() {
    Ref<Canvas> canvas = Canvas::Above(Owner());
    if (!canvas) return;
    Vec2 size = canvas->DisplaySize();
    float shape = (size.X / size.Y) / (ReferenceResolution.X / ReferenceResolution.Y);
    float factor = std::lerp(shape, 1.0f, std::clamp(MatchWidthOrHeight, 0.0f, 1.0f));
    if (ScreenMatchMode == ScreenMatchModeType::Shrink) factor = std::min(factor, 1.0f);
    if (ScreenMatchMode == ScreenMatchModeType::Expand) factor = std::max(factor, 1.0f);
    factor = std::max(factor, 0.01f);
    if (Owner().LocalScale() != Vec3{factor, factor, 1}) Owner().SetLocalScale({factor, factor, 1});
    _scaleFactor = factor;
}

void SafeRectangle::Describe(Fields<SafeRectangle>&) {}

void SafeRectangle::Fit() {
    const Screen& screen = Screen::Current();
    Rect safe = screen.SafeArea();
    Rect full{0, 0, static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
    if (safe == _lastSafe && full == _lastFull) return;
    _lastSafe = safe;
    _lastFull = full;
    Anchors anchors = Owner().GetAnchors();
    anchors.Min = {safe.X / full.Width, safe.Y / full.Height};
    anchors.Max = {(safe.X + safe.Width) / full.Width, (safe.Y + safe.Height) / full.Height};
    Owner().SetAnchors(anchors);
}

}  // namespace Zadodir
