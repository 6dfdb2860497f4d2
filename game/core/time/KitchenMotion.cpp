#include "game/core/time/KitchenMotion.h"

#include "engine/animation/Animated.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Engine::Ref;

static bool IsGamePaused() {
    Ref<PauseController> pause = PauseController::Instance();
    return pause && pause->IsPaused();
}

KitchenMotion::KitchenMotion() : _paused(IsGamePaused()) {
    Tarvik::EventManager::Subscribe<OnPauseChanged>(this, &KitchenMotion::OnPause);
    if (Ref<PauseController> pause = PauseController::Instance())
        pause->OnCleared.Subscribe(this, &KitchenMotion::OnCleared);
}

static void SetHeld(const Ref<Engine::Component>& component, bool held) {
    if (!component) return;
    if (auto* animated = component->As<Engine::Animated>()) animated->SetHeld(held);
}

void KitchenMotion::Hold(const Engine::TweenHandle& tween, float timeScale) {
    std::erase_if(_tweens,
                  [&](const HeldTween& each) { return !each.Tween.IsAlive() || each.Tween == tween; });
    if (!tween.IsAlive()) return;
    _tweens.push_back({tween, timeScale});
    tween.SetTimeScale(_paused ? 0 : timeScale);
}

void KitchenMotion::Hold(Ref<Engine::Component> animated) {
    if (!animated) return;
    std::erase_if(_animated, [&](const auto& each) { return !each || each == animated; });
    _animated.push_back(animated);
    SetHeld(animated, _paused);
}

void KitchenMotion::HoldBelow(Engine::Object& object) {
    for (const Ref<Engine::Animated>& animated : object.AllBelow<Engine::Animated>(Engine::Inactive::Include))
        Hold(animated.As<Engine::Component>());
}

void KitchenMotion::LetGo() {
    for (const HeldTween& each : _tweens) each.Tween.SetTimeScale(each.TimeScale);
    for (const Ref<Engine::Component>& each : _animated) SetHeld(each, false);
    _tweens.clear();
    _animated.clear();
}

void KitchenMotion::OnPause(const OnPauseChanged& change) {
    SetPaused(change.IsPaused);
}

void KitchenMotion::SetPaused(bool paused) {
    if (_paused == paused) return;
    _paused = paused;
    for (const HeldTween& each : _tweens) each.Tween.SetTimeScale(_paused ? 0 : each.TimeScale);
    for (const Ref<Engine::Component>& each : _animated) SetHeld(each, _paused);
}

static double Now() {
    Ref<PauseController> pause = PauseController::Instance();
    return pause ? pause->Now() : Engine::Clock::Current().Now();
}

KitchenSeconds::KitchenSeconds(float seconds) : _end(Now() + seconds) {}

bool KitchenSeconds::IsOver() {
    return Now() >= _end;
}

}  // namespace Zadodir
