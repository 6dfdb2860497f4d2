// The engine's times. "Now" stands still within a frame; the game's own pause does not touch it.
#pragma once

#include <cstdint>

#include "engine/core/Service.h"

namespace Engine {

class Clock : public Service<Clock> {
public:
    float Now() const { return static_cast<float>(_now); }  // scaled seconds since start
    float Delta() const { return _delta; }                  // scaled length of this frame
    float UnscaledDelta() const { return _unscaledDelta; }
    float Scale() const { return _scale; }
    void SetScale(float scale) { _scale = scale; }
    int64_t Frame() const { return _frame; }

    // Seconds since start that also run within a frame, while the game is paused and while the device sleeps.
    double RealTime() const;
    // UTC in ticks of 100 ns since the year 1.
    int64_t UtcTicks() const;
    int64_t LocalMinusUtcTicks() const;
    void SetUtc(int64_t ticks);  // UTC runs on from there

    // For headless runs: real time is the sum of the frames' lengths, so that a run can be repeated. UTC starts at
    // `utcStartTicks`.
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
    int64_t _utcShift = 0;  // offset from the system's date, when not scripted
};

}  // namespace Engine
