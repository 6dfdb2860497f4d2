#include "game/core/time/CallbackTimer.h"

#include "engine/core/Text.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelProcessManager.h"

namespace Zadodir {

using Engine::Callback;

std::string TimerState::ToString() const {
    return Engine::Format("Time :{0} Interval: {1}", Time, Interval);
}

CallbackTimer::CallbackTimer(Engine::Ref<Engine::Component> owner, float duration, Callback<> onTimerEnd,
                             Callback<> onTimerTick)
    : _owner(owner),
      _timer(duration),
      _onTimerEnd(std::move(onTimerEnd)),
      _onTimerTick(std::move(onTimerTick)) {
    PlayTimer();
}

void CallbackTimer::PlayTimer() {
    if (!_exists || _active) return;
    auto level = LevelProcessManager::Instance();
    if (!level) return;
    level->UpdateCallbackTool.AddUpdateCallback({this, &CallbackTimer::Step});
    _active = true;
}

void CallbackTimer::PauseTimer() {
    if (!_exists || !_active) return;
    auto level = LevelProcessManager::Instance();
    if (!level) return;
    level->UpdateCallbackTool.RemoveUpdateCallback({this, &CallbackTimer::Step});
    Step();
    _active = false;
}

void CallbackTimer::Reset(float currTime, float duration) {
    if (!_exists) return;
    _timer.Reset(currTime, duration);
    Step();
}

void CallbackTimer::Reset() {
    Reset(0, _timer.Interval);
}

void CallbackTimer::SetupCallbackAction(Callback<> onTimerEnd, Callback<> onTimerTick) {
    _onTimerEnd = std::move(onTimerEnd);
    _onTimerTick = std::move(onTimerTick);
}

void CallbackTimer::RemoveTimer() {
    _exists = false;
    _owner = nullptr;
    if (!std::exchange(_active, false)) return;
    if (!GameState::HasInstance()) return;
    if (auto level = LevelProcessManager::Instance())
        level->UpdateCallbackTool.RemoveUpdateCallback({this, &CallbackTimer::Step});
}

TimerState CallbackTimer::TimerState() const {
    return _exists ? Zadodir::TimerState{_timer.Timer, _timer.Interval} : Zadodir::TimerState{0, 1};
}

std::string CallbackTimer::ToString() const {
    Zadodir::TimerState state = TimerState();
    return Engine::Format("{0}/{1}", state.Time, state.Interval);
}

void CallbackTimer::Step() {
    if (_ending) return;
    if (!_exists || !_owner) return RemoveTimer();
    auto pause = PauseController::Instance();
    if (!_timer.Tick(pause ? pause->CurDeltaTime() : 0)) return _onTimerTick();
    Callback<> end = _onTimerEnd;
    _ending = true;
    try {
        end();
    } catch (...) {
        RemoveTimer();
        throw;
    }
    RemoveTimer();
}

}  // namespace Zadodir
