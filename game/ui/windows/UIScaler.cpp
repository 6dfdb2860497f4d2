/*
 * Adapts objects to the shape of the display under the canvas above them. UIScaler sets one factor
 * for X and Y before canvases render, for as long as it is enabled. SafeRectangle turns the safe
 * area into anchors, on creation and again in its steps. Both leave the object alone while nothing
 * has changed.
 */
#include "game/ui/windows/UIScaler.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"

namespace Zadodir {

using namespace Engine;

void UIScaler::Describe(Fields<UIScaler>& f) {
    f.Value("reference_resolution", &UIScaler::ReferenceResolution);
    f.Value("screen_match_mode", &UIScaler::ScreenMatchMode);
    f.Value("match_width_or_height", &UIScaler::MatchWidthOrHeight);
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
    // A display of 1600 x 900 with a reference of 800 x 600 gives 1.78 / 1.33 = 1.33. With
    // MatchWidthOrHeight at 0.5 the factor is 1.17, and Shrink would cut it to 1.
    float shape = (size.X / size.Y) / (ReferenceResolution.X / ReferenceResolution.Y);
    float factor = std::lerp(shape, 1.0f, std::clamp(MatchWidthOrHeight, 0.0f, 1.0f));
    if (ScreenMatchMode == ScreenMatchModeType::Shrink) factor = std::min(factor, 1.0f);
    if (ScreenMatchMode == ScreenMatchModeType::Expand) factor = std::max(factor, 1.0f);
    factor = std::max(factor, 0.01f);
    if (Owner().LocalScale() != Vec3{factor, factor, 1}) Owner().SetLocalScale({factor, factor, 1});
    _scaleFactor = factor;
}

void SafeRectangle::Describe(Fields<SafeRectangle>& f) {
    f.Value("even", &SafeRectangle::Even);
}

void SafeRectangle::Fit() {
    const Screen& screen = Screen::Current();
    const Rect safe = screen.SafeArea();
    // With black bars beside the scene, the canvas is narrower than the screen.
    Rect full{0, 0, static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
    Ref<Canvas> canvas = Canvas::Above(Owner());
    Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    if (camera) full = camera->PixelViewport();
    // An empty viewport would make `share` divide by zero. The remembered areas stay as they were
    // in that case, so the next step tries again.
    if ((safe == _lastSafe && full == _lastFull) || full.Width <= 0 || full.Height <= 0) return;
    _lastSafe = safe;
    _lastFull = full;
    const auto share = [](float at, float start, float length) {
        return std::clamp((at - start) / length, 0.0f, 1.0f);
    };
    Anchors anchors = Owner().GetAnchors();
    anchors.Min = {share(safe.Left(), full.Left(), full.Width),
                   share(safe.Bottom(), full.Bottom(), full.Height)};
    anchors.Max = {share(safe.Right(), full.Left(), full.Width),
                   share(safe.Top(), full.Bottom(), full.Height)};
    // With a width of 2000 and a safe area from 100 to 2000, the anchors are 0.05 and 1. The wider
    // margin wins on both sides, so they become 0.05 and 0.95.
    if (Even) {
        anchors.Min.X = std::max(anchors.Min.X, 1 - anchors.Max.X);
        anchors.Max.X = 1 - anchors.Min.X;
    }
    Owner().SetAnchors(anchors);
}

}  // namespace Zadodir
