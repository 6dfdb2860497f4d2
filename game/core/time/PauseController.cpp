#include "game/core/time/PauseController.h"

#include "engine/core/Math.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

namespace {

Engine::Ref<PauseController> Present;

}  // namespace

PauseController::PauseController(GameState& owner) : StateControllerOf(owner) {
    if (Present)
        Tarvik::Log::TraceError(GameLogTag::State, "Another instance of PauseController already exists!");
    Present = this;
}

Engine::Ref<PauseController> PauseController::Instance() {
    return Present;
}

void PauseController::PauseBy(const Engine::Referable& holder) {
    bool wasPaused = IsPaused();
    _pauseHolders.insert(&holder);
    if (!wasPaused) Tarvik::EventManager::Fire(OnPauseChanged{true});
}

void PauseController::UnpauseBy(const Engine::Referable& holder) {
    if (!IsPaused()) return;
    _pauseHolders.erase(&holder);
    Tarvik::EventManager::Fire(OnPauseChanged{IsPaused()});
}

void PauseController::Clear() {
    if (!IsPaused()) return;
    _pauseHolders.clear();
    OnCleared.Fire();
}

float PauseController::CurDeltaTime() const {
    return Engine::Clock::Current().Delta() * CurTimeScale();
}

void PauseController::SpeedUp() {
    _curTimeScale = Engine::Approximately(_curTimeScale, 1) ? TimeScaleStep : 1;
}

void PauseController::Reset() {
    StateControllerOf::Reset();
    Clear();
    Present = nullptr;
}

}  // namespace Zadodir
