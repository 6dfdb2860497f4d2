// Repeats actions every frame, or at an interval in seconds of game time.
#pragma once

#include "engine/core/Callback.h"
#include "engine/time/Task.h"

namespace Tarvik {

class BaseAsyncUpdater : public Engine::Referable {
public:
    // Unless it is persistent, the next call of Collect stops the updater.
    BaseAsyncUpdater(Engine::Callback<> updateAction, bool persistent);
    ~BaseAsyncUpdater() override { Stop(); }

    void Start();  // calls the action at once, or after IntervalAsyncUpdater's `startDelay`
    void Stop();
    bool IsActive() const { return _active; }
    void Update();  // calls the action; an exception is logged and doesn't stop later calls

    static void Collect();  // called when the game leaves a scene

protected:
    virtual Engine::Task AsyncUpdate() = 0;

private:
    Engine::Callback<> _updateAction;
    Engine::TaskHandle _loop;
    bool _active = false;
};

class IntervalAsyncUpdater final : public BaseAsyncUpdater {
public:
    IntervalAsyncUpdater(Engine::Callback<> updateAction, float interval, bool persistent = false,
                         float startDelay = 0)
        : BaseAsyncUpdater(std::move(updateAction), persistent),
          _interval(interval),
          _startDelay(startDelay) {}

private:
    Engine::Task AsyncUpdate() override;

    float _interval, _startDelay;
};

class EveryFrameAsyncUpdater final : public BaseAsyncUpdater {
public:
    explicit EveryFrameAsyncUpdater(Engine::Callback<> updateAction, bool persistent = false)
        : BaseAsyncUpdater(std::move(updateAction), persistent) {}

private:
    Engine::Task AsyncUpdate() override;
};

// Adds up time and tells when an interval is over. A long frame ends one interval; the rest of its time
// counts for the next.
class CustomTimer {
public:
    float Timer = 0;
    float Interval;

    explicit CustomTimer(float interval) : Interval(interval) {}
    void Reset() { Timer = 0; }
    void Reset(float interval) { Timer = 0, Interval = interval; }
    void Reset(float timer, float interval) { Timer = timer, Interval = interval; }

    bool Tick(float delta);
    bool DeltaTick();
    bool UnscaledDeltaTick();
};

}  // namespace Tarvik
