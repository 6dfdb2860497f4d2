#include "game/tutorial/HoleScreenView.h"

#include "engine/core/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/camera/DefaultCamera.h"

namespace Zadodir {

using namespace Engine;

void HoleScreenState::Describe(Fields<HoleScreenState>& f) {
    f.Value("anchor", &HoleScreenState::Anchor);
    f.Value("scale", &HoleScreenState::Scale);
    f.Value("at", &HoleScreenState::AnchoredPosition);
}

void HoleScreenView::Describe(Fields<HoleScreenView>& f) {
    f.List("holes", &HoleScreenView::HoleScreens);
}

// ---- Holes

HoleScreenState HoleScreenView::SetupHole(Ref<Object> target, Vec2 holeScale, Vec2 offset,
                                          bool ignoreCanvasScale) {
    if (const float scale = CanvasScale(); ignoreCanvasScale && scale != 0) {
        holeScale = holeScale / scale;
        offset = offset / scale;
    }
    const HoleScreenState state = CreateHoleScreenState(target, holeScale, offset);
    _followed.push_back({HoleScreens.size(), target, holeScale, offset});
    HoleScreens.push_back(state);
    UpdateHoleMaterial();
    return state;
}

static Ref<Camera> WorldCamera() {
    Ref<DefaultCamera> camera = DefaultCamera::Instance();
    return camera ? camera->Camera() : Camera::Main();
}

static Ref<Camera> CameraOf(const Object& object) {
    Ref<Canvas> canvas = Canvas::Above(object);
    return canvas ? canvas->GetCamera() : WorldCamera();
}

HoleScreenState HoleScreenView::CreateHoleScreenState(Ref<Object> target, Vec2 holeScale, Vec2 offset) {
    Ref<Object> screen = Screen();
    if (!target || !screen) return {};
    Ref<Camera> from = CameraOf(*target), to = CameraOf(Owner());
    if (!from || !to) return {};
    const std::optional<Vec2> place = to->ScreenToLocal(from->WorldToScreen(target->Position()), *screen);
    if (!place) return {};
    return {HoleAnchor::Center, holeScale, *place + offset};
}

void HoleScreenView::ClearHoles() {
    HoleScreens.clear();
    _followed.clear();
    UpdateHoleMaterial();
}

bool HoleScreenView::FollowTargets() {
    bool hasMoved = !_followed.empty() && _cutFor != ImageSize();  // the screen has another size now
    for (const Followed& each : _followed) {
        if (!each.Target || each.Hole >= HoleScreens.size()) continue;
        const HoleScreenState now = CreateHoleScreenState(each.Target, each.Scale, each.Offset);
        if ((now.AnchoredPosition - HoleScreens[each.Hole].AnchoredPosition).Length() < 0.5f) continue;
        HoleScreens[each.Hole] = now;
        hasMoved = true;
    }
    if (hasMoved) UpdateHoleMaterial();
    return hasMoved;
}

Ref<Object> HoleScreenView::Screen() const {
    Ref<Object> outermost;
    for (Ref<Canvas> canvas = Canvas::Above(Owner()); canvas;) {
        outermost = &canvas->Owner();
        canvas = outermost->Parent() ? Canvas::Above(*outermost->Parent()) : nullptr;
    }
    return outermost;
}

float HoleScreenView::CurrentWidth() const {
    Ref<Object> screen = Screen();
    return screen ? screen->Size().X : 0;
}

// ---- The material

std::shared_ptr<Material> HoleScreenView::Material() {
    if (_material) return _material;
    Ref<Image> image = Get<Image>();
    if (image && image->GetMaterial()) image->SetMaterial(_material = image->GetMaterial()->Copy());
    return _material;
}

static std::string TextureName(size_t hole) {
    return hole == 0 ? std::string(HoleScreenView::MainTextureName)
                     : Format(HoleScreenView::TextureNameFormat, hole);
}

void HoleScreenView::UpdateHoleMaterial() {
    ResetTextureParams();
    _cutFor = ImageSize();
    for (size_t i = 0; i < HoleScreens.size(); ++i) {
        if (i >= MaxHolesCount)
            return Tarvik::Log::TraceError(GameLogTag::Behaviour, "HoleScreens.Count > MaxHolesCount");
        SetTextureParams(TextureName(i), HoleScreens[i].Scale * CanvasScale(), GetOffset(HoleScreens[i]),
                         ImageAspect(), ImageSize());
    }
}

void HoleScreenView::ResetTextureParams() {
    std::shared_ptr<Engine::Material> material = Material();
    if (!material) return;
    for (size_t i = 0; i < MaxHolesCount; ++i) {
        material->SetTiling(TextureName(i), {});
        material->SetOffset(TextureName(i), {});
    }
}

// On the side of the phone's notch, a position is measured from the edge of the safe area.
Vec2 HoleScreenView::GetOffset(const HoleScreenState& state) const {
    const Engine::Screen& screen = Engine::Screen::Current();
    const float width = CurrentWidth(), x = state.AnchoredPosition.X;
    const float covered = (screen.Width() - screen.SafeArea().Width) * width / screen.Width();
    const bool isRight = screen.Orientation == ScreenOrientation::LandscapeRight;
    switch (state.Anchor) {
        case HoleAnchor::Right:
            return {width / 2 + x - (isRight ? covered : 0), state.AnchoredPosition.Y};
        case HoleAnchor::Left:
            return {x - width / 2 + (isRight ? 0 : covered), state.AnchoredPosition.Y};
        default:
            return state.AnchoredPosition;
    }
}

Vec2 HoleScreenView::GetHoleScale(Vec2 scale, float imageAspect) {
    const float x = HeightShare / imageAspect * std::max(std::numeric_limits<float>::denorm_min(), scale.X);
    return {x, Approximately(scale.Y, 0) ? x : HeightShare / imageAspect * scale.Y};
}

static Vec2 Tiling(Vec2 holeScale, float imageAspect) {
    return {1 / holeScale.X, 1 / (holeScale.Y * imageAspect)};
}

Vec2 HoleScreenView::GetHoleOffset(Vec2 holeScale, Vec2 offset, float imageAspect, Vec2 imageSize) {
    const Vec2 tiling = Tiling(holeScale, imageAspect);
    return {0.5f - tiling.X * (0.5f + offset.X / imageSize.X),
            0.5f - tiling.Y * (0.5f + offset.Y / imageSize.Y)};
}

void HoleScreenView::SetTextureParams(std::string_view textureName, Vec2 scale, Vec2 offset,
                                      float imageAspect, Vec2 imageSize) {
    std::shared_ptr<Engine::Material> material = Material();
    if (!material) return;
    if (scale.X <= 0 || imageSize.X <= 0 || imageSize.Y <= 0) return material->SetTiling(textureName, {});
    const Vec2 holeScale = GetHoleScale(scale, imageAspect);
    material->SetVector("_Shape", {imageAspect, HeightShare / 2 * LargestCorner * CanvasScale()});
    material->SetTiling(textureName, Tiling(holeScale, imageAspect));
    material->SetOffset(textureName, GetHoleOffset(holeScale, offset, imageAspect, imageSize));
}

}  // namespace Zadodir
