// The servers' time: what the last login told, plus the time since then.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Referable.h"
#include "framework/events/Subscriptions.h"
#include "game/cloud/CloudEvents.h"

namespace Zadodir {

class BrainCloudTimeController final : public Engine::Referable {
public:
    explicit BrainCloudTimeController(Engine::DateTime initTime);

    bool IsAvailable() const { return _hasServerTime; }
    bool IsUnavailable() const { return !_hasServerTime && _loginTried; }
    Engine::DateTime ServerTime() const { return _serverTime; }
    Engine::DateTime InterpolatedTime() const;
    // For tests and tools that let time pass.
    void Pass(int64_t ticks) { _serverTime = _serverTime + ticks; }
    void Reset();  // stops updating the time at logins

private:
    void OnLoginSuccess(const BrainCloudLoginSuccess& login);
    void OnLoginFailure() { _loginTried = true; }

    Engine::DateTime _serverTime;
    double _arrived;  // the clock's `RealTime` at `_serverTime`
    bool _loginTried = false;
    bool _hasServerTime = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
