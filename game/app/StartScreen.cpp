#include "game/app/StartScreen.h"

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"
#include "game/core/scenes/LoadingService.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Bounds;
using Engine::Clock;
using Engine::Input;
using Engine::Object;
using Engine::Vec2;
using Engine::Vec3;

// ---- StartScreen ---------------------------------------------------------------------------------------

void StartScreen::Layer::Describe(Engine::Fields<Layer>& f) {
    f.Value("transform", &Layer::Transform).Required();
    f.Value("bounds", &Layer::Bounds);
    f.Value("direction", &Layer::MoveDirection);
    f.Value("speed", &Layer::Speed);
}

void StartScreen::Describe(Engine::Fields<StartScreen>& f) {
    f.List("layers", &StartScreen::Layers);
    f.Value("camera", &StartScreen::Camera);
    f.Value("smoothness", &StartScreen::Smoothness);
}

void StartScreen::Started() {
    for (Layer& layer : Layers) layer.OriginPosition = layer.Transform->Position();
    int rate = Engine::Screen::Current().TargetFrameRate;
    _averageAttitude.emplace(rate >= 1 ? rate / 2 : 15);
}

void StartScreen::Step() {
    const Input& input = Input::Current();
    if (!input.AccelerationCount()) return;
    Vec2 attitude = input.Acceleration().XY();
    if (_originAttitude == Vec2()) _originAttitude = attitude;
    _averageAttitude->ComputeAverage(attitude - _originAttitude);
    for (const Layer& layer : Layers) {
        if (!layer.Transform) continue;
        Vec2 way = _averageAttitude->Average() * layer.Speed * layer.MoveDirection;
        ApplyPosition(ClampLayerPosition(layer, layer.OriginPosition.XY() + way), *layer.Transform);
    }
}

Bounds StartScreen::CameraBounds() const {
    if (!Camera) return {};
    float height = 2 * Camera->Size;
    return {Camera->Owner().Position(), {height * Camera->Aspect(), height, 0}};
}

Vec2 StartScreen::ClampLayerPosition(const Layer& layer, Vec2 newPos) const {
    const Bounds view = CameraBounds();
    const Vec3 center = view.Center, room = view.Extents() - Vec3(layer.Bounds * 0.5f);
    return {Engine::Clamp(newPos.X, center.X + room.X, center.X - room.X),
            Engine::Clamp(newPos.Y, center.Y + room.Y, center.Y - room.Y)};
}

float StartScreen::MovedShare() const {
    return Engine::Clamp01(Smoothness * Clock::Current().Delta());
}

void StartScreen::ApplyPosition(Vec2 newPos, Object& transform) const {
    transform.SetPosition(Vec3(Lerp(transform.Position().XY(), newPos, MovedShare())));
}

// ---- ParallaxCanvas ------------------------------------------------------------------------------------

void ParallaxCanvas::Describe(Engine::Fields<ParallaxCanvas>& f) {
    f.Base<StartScreen>();
    f.Value("boundary", &ParallaxCanvas::Boundary);
}

void ParallaxCanvas::Started() {
    StartScreen::Started();
    for (Layer& layer : Layers) layer.OriginPosition = Vec3(layer.Transform->AnchoredPosition());
    _rootCanvas = &Owner();
    while (_rootCanvas->Parent()) _rootCanvas = _rootCanvas->Parent();
}

Bounds ParallaxCanvas::CameraBounds() const {
    if (!_rootCanvas) return {};
    return {{}, Vec3(_rootCanvas->Size())};
}

void ParallaxCanvas::ApplyPosition(Vec2 newPos, Object& transform) const {
    transform.SetAnchoredPosition(Lerp(transform.AnchoredPosition(), newPos, MovedShare()));
}

// ---- SplashScreenHolder ----------------------------------------------------------------------------------

bool SplashScreenHolder::CheckEntryPoint() {
    Engine::Ref<Engine::Scene> active = Engine::Scenes::Current().Active();
    return active && active->Name() == LoadingService::EntryPointScene;
}

void SplashScreenHolder::Created() {
    Owner().SurviveSceneLoads();
}

static bool HasWindow() {
    return WindowManager::Exists() && WindowManager::Current().CurrentWindow();
}

Engine::Task SplashScreenHolder::HoldOn() {
    co_await Engine::NextFrame();
    const double start = Clock::Current().RealTime();
    while ((CheckEntryPoint() && !HasWindow()) ||
           (Clock::Current().RealTime() - start < BackgroundWaitTime && !Input::Current().IsAnythingDown())) {
        co_await Engine::EndOfFrame();
    }
    Owner().Destroy();
}

}  // namespace Zadodir
