#include "framework/app/AsyncUpdater.h"

#include "engine/time/Clock.h"
#include "framework/logger/Log.h"

namespace Tarvik {

static std::vector<Engine::Ref<BaseAsyncUpdater>> AllAsyncUpdaters;

BaseAsyncUpdater::BaseAsyncUpdater(Engine::Callback<> updateAction, bool persistent)
    : _updateAction(std::move(updateAction)) {
    if (persistent) return;
    std::erase_if(AllAsyncUpdaters, [](const auto& updater) { return !updater; });
    AllAsyncUpdaters.push_back(this);
}

void BaseAsyncUpdater::Start() {
    Stop();
    _active = true;
    Engine::Ref<BaseAsyncUpdater> self = this;
    Engine::TaskHandle loop = Engine::Tasks::Current().Start(this, AsyncUpdate());
    // The first call of the action may have destroyed this updater, stopped it or started it anew.
    if (!self || !_active || _loop.IsRunning())
        loop.Stop();
    else
        _loop = loop;
}

void BaseAsyncUpdater::Stop() {
    _active = false;
    _loop.Stop();
}

void BaseAsyncUpdater::Update() {
    Engine::Callback<> action = _updateAction;
    try {
        action();
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
}

void BaseAsyncUpdater::Collect() {
    for (auto& updater : std::exchange(AllAsyncUpdaters, {}))
        if (updater) updater->Stop();
}

Engine::Task IntervalAsyncUpdater::AsyncUpdate() {
    Engine::Ref<BaseAsyncUpdater> self = this;
    float interval = _interval;
    if (_startDelay > 0) {
        co_await Engine::Seconds(_startDelay);
    }
    while (self && self->IsActive()) {
        self->Update();
        co_await Engine::Seconds(interval);
    }
}

Engine::Task EveryFrameAsyncUpdater::AsyncUpdate() {
    Engine::Ref<BaseAsyncUpdater> self = this;
    while (self && self->IsActive()) {
        self->Update();
        co_await Engine::NextFrame();
    }
}

bool CustomTimer::Tick(float delta) {
    Timer += delta;
    if (Timer <= Interval) return false;
    Timer -= Interval;
    return true;
}
bool CustomTimer::DeltaTick() {
    return Tick(Engine::Clock::Current().Delta());
}
bool CustomTimer::UnscaledDeltaTick() {
    return Tick(Engine::Clock::Current().UnscaledDelta());
}

}  // namespace Tarvik
