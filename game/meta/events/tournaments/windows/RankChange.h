// How a player's row goes from its old place in a list to the new one, past the others, which make way for it. Worked
// out in advance, so that only the rows in sight have to move.
//
// Places count from 1. Offsets are what a row still lacks to where it belongs; positive ones lie above it.
#pragma once

#include "engine/core/Curve.h"
#include "engine/data/Type.h"

namespace Zadodir {

struct RankChangeSettings {
    float TargetDuration = 1.2f;                    // wished for, in seconds
    float MinMoveSpeed = 250, MaxMoveSpeed = 1500;  // in units a second
    // Of the row's last part, in which it shrinks back.
    Engine::Curve EndEase{{{0, 0}, {0.6f, 1.3f}, {1, 1}}};

    static void Describe(Engine::Fields<RankChangeSettings>& f);
};

class RankChange {
public:
    static constexpr float DelayBeforeAnimation = 0.7f;  // in seconds

    RankChange() = default;  // nothing moves
    RankChange(int previous, int current, int rows, float rowHeight, float spacing,
               const RankChangeSettings& settings);

    float Speed() const { return _speed; }
    float Length() const { return _length; }  // in seconds, from the call until everything stands
    float PlayerOffset(float time) const;
    float PlayerScale(float time) const;
    float OffsetOf(int place, float time) const;  // of somebody else's row

private:
    int _previous = 0, _current = 0;
    float _step = 0;      // from row to row
    float _distance = 0;  // where the player's row starts
    float _speed = 0;
    float _start = 0;    // seconds in which it gets going; three times as many bring it to rest
    float _run = 0;      // seconds at full speed
    float _swing = 0;    // how far it gets while it starts
    float _passing = 0;  // seconds for each row
    float _shrinking = 0;
    float _length = 0;
    Engine::Curve _endEase;
};

}  // namespace Zadodir
