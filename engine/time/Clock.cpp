#include "engine/time/Clock.h"

#include <chrono>
#include <ctime>

#include "engine/core/DateTime.h"

namespace Engine {

// A clock that is never set back and goes on while the device sleeps.
#ifdef __APPLE__
static constexpr clockid_t SleeplessClock = CLOCK_MONOTONIC_RAW;
#else
static constexpr clockid_t SleeplessClock = CLOCK_BOOTTIME;
#endif

static double DeviceSeconds() {
    timespec now{};
    clock_gettime(SleeplessClock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

static const double ProcessStart = DeviceSeconds();

double Clock::RealTime() const {
    if (_scripted) return _unscaledNow;
    return DeviceSeconds() - ProcessStart;
}

int64_t Clock::UtcTicks() const {
    if (_scripted) return _utcStart + static_cast<int64_t>(_unscaledNow * TicksPerSecond);
    auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return _utcShift + DateTime::FromUnix(0).Ticks() +
           std::chrono::duration_cast<std::chrono::nanoseconds>(sinceEpoch).count() / 100;
}

int64_t Clock::LocalMinusUtcTicks() const {
    if (_scripted) return 0;
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return local.tm_gmtoff * TicksPerSecond;
}

void Clock::SetUtc(int64_t ticks) {
    (_scripted ? _utcStart : _utcShift) += ticks - UtcTicks();
}

void Clock::BeScripted(int64_t utcStartTicks) {
    _scripted = true;
    _utcStart = utcStartTicks;
}

void Clock::BeginFrame(float unscaledDelta) {
    ++_frame;
    _unscaledDelta = unscaledDelta;
    _delta = unscaledDelta * _scale;
    _unscaledNow += _unscaledDelta;
    _now += _delta;
}

}  // namespace Engine
