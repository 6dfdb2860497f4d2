// Calculates how the player's row moves from its old rank to the new one, while the rows that it passes move
// out of its way.
// Ranks count from 1. An offset is the distance between a row and its final position; positive offsets lie
// above that position.
#pragma once

#include "engine/core/Curve.h"
#include "engine/data/Type.h"

namespace Zadodir {

struct RankChangeSettings {
    float TargetDuration = 1.2f;                    // in seconds
    float MinMoveSpeed = 250, MaxMoveSpeed = 1500;  // in units per second
    // How the player's row, which is enlarged while it moves, returns to its normal size.
    Engine::Curve EndEase{{{0, 0}, {0.6f, 1.3f}, {1, 1}}};

    static void Describe(Engine::Fields<RankChangeSettings>& f);
};

class RankChange {
public:
    static constexpr float DelayBeforeAnimation = 0.7f;  // in seconds

    RankChange() = default;
    RankChange(int previous, int current, int rows, float rowHeight, float spacing,
               const RankChangeSettings& settings);

    float Speed() const { return _speed; }
    float Length() const { return _length; }  // in seconds, including the delay
    float PlayerOffset(float time) const;
    float PlayerScale(float time) const;
    float OffsetOf(int place, float time) const;

private:
    int _previous = 0, _current = 0;
    float _step = 0;      // the height of a row and the space below it
    float _distance = 0;  // the offset at which the player's row starts
    float _speed = 0;
    float _start = 0;    // seconds of acceleration; braking takes three times as long
    float _run = 0;      // seconds at full speed
    float _swing = 0;    // the distance covered while accelerating
    float _passing = 0;  // seconds until the next passed row starts to move
    float _shrinking = 0;
    float _length = 0;
    Engine::Curve _endEase;
};

}  // namespace Zadodir
