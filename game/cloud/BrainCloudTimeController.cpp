#include "game/cloud/BrainCloudTimeController.h"

#include "engine/time/Clock.h"

namespace Zadodir {

using Engine::DateTime;

static constexpr int64_t TicksPerMillisecond = Engine::TicksPerSecond / 1000;

BrainCloudTimeController::BrainCloudTimeController(DateTime initTime)
    : _serverTime(initTime), _arrived(Engine::Clock::Current().RealTime()) {
    _subscriptions.When<BrainCloudLoginSuccess>(this, &BrainCloudTimeController::OnLoginSuccess);
    _subscriptions.When<BrainCloudLoginFailure>(this, &BrainCloudTimeController::OnLoginFailure);
}

void BrainCloudTimeController::Reset() {
    _subscriptions.End();
}

DateTime BrainCloudTimeController::InterpolatedTime() const {
    double passed = Engine::Clock::Current().RealTime() - _arrived;
    return _serverTime + static_cast<int64_t>(passed * Engine::TicksPerSecond);
}

void BrainCloudTimeController::OnLoginSuccess(const BrainCloudLoginSuccess& login) {
    _loginTried = true;
    if (login.UserInfo.server_time <= 0) return;  // keeps the known time if the answer has none
    _serverTime = DateTime::FromUnix(0) + login.UserInfo.server_time * TicksPerMillisecond;
    _arrived = Engine::Clock::Current().RealTime();
    _hasServerTime = true;
}

}  // namespace Zadodir
