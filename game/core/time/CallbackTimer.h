// A countdown on the kitchen's clock, which stands still while the game is paused.
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "framework/app/AsyncUpdater.h"

namespace Zadodir {

struct TimerState {
    float Time = 0;  // seconds that have passed
    float Interval = 1;

    float NormalizedTime() const { return Interval > 0 ? Time / Interval : 1; }
    float NormalizedTimeToEnd() const { return 1 - NormalizedTime(); }
    std::string ToString() const;
};

class CallbackTimer final : public Engine::Referable {
public:
    // Starts at once, or waits for PlayTimer where there is no level. If the owner is destroyed, it ends without a
    // callback.
    CallbackTimer(Engine::Ref<Engine::Component> owner, float duration, Engine::Callback<> onTimerEnd,
                  Engine::Callback<> onTimerTick = {});
    ~CallbackTimer() override { RemoveTimer(); }

    void PlayTimer();
    void PauseTimer();                           // advances the time by one frame first
    void Reset(float currTime, float duration);  // also calls onTimerTick, or onTimerEnd if the time is over
    void Reset();
    void SetupCallbackAction(Engine::Callback<> onTimerEnd, Engine::Callback<> onTimerTick);
    void RemoveTimer();  // ends the timer without a callback

    bool IsActive() const { return _exists; }  // still true while onTimerEnd runs
    bool IsEnding() const { return _ending; }  // true as soon as onTimerEnd is called
    bool IsPaused() const { return !_active; }
    Zadodir::TimerState TimerState() const;
    std::string ToString() const;

private:
    void Step();

    Engine::Ref<Engine::Component> _owner;
    Tarvik::CustomTimer _timer;
    Engine::Callback<> _onTimerEnd, _onTimerTick;
    bool _exists = true;
    bool _ending = false;
    bool _active = false;  // LevelProcessManager::UpdateCallbackTool calls Step
};

}  // namespace Zadodir
