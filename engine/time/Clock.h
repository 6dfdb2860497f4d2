// The time of the present frame, the real time and the date.
#pragma once

#include <cstdint>

#include "engine/core/DateTime.h"
#include "engine/core/Service.h"

namespace Engine {

class Clock : public Service<Clock> {
public:
    float Now() const { return static_cast<float>(_now); }  // scaled seconds; the same all frame long
    float Delta() const { return _delta; }
    float UnscaledDelta() const { return _unscaledDelta; }
    float Scale() const { return _scale; }
    void SetScale(float scale) { _scale = scale; }
    int64_t Frame() const { return _frame; }

    // Unscaled seconds since the game was started. They also run on during a frame and while the device
    // sleeps.
    double RealTime() const;
    // UTC in ticks of 100 ns since the year 1.
    int64_t UtcTicks() const;
    int64_t LocalMinusUtcTicks() const;
    DateTime Utc() const { return DateTime(UtcTicks()); }
    DateTime Local() const { return DateTime(UtcTicks() + LocalMinusUtcTicks()); }
    void SetUtc(int64_t ticks);

    // For headless runs: makes the real time the sum of the frames' lengths, so that a run can be repeated.
    // UTC starts at `utcStartTicks`.
    void BeScripted(int64_t utcStartTicks);
    bool IsScripted() const { return _scripted; }

    void BeginFrame(float unscaledDelta);

private:
    double _now = 0;
    double _unscaledNow = 0;
    float _delta = 0, _unscaledDelta = 0, _scale = 1;
    int64_t _frame = 0;
    bool _scripted = false;
    int64_t _utcStart = 0;
    int64_t _utcShift = 0;  // added to the device's date; not used when scripted
};

}  // namespace Engine
