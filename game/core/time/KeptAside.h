// Keeps saved times from being lost while the device's clock is wrong. A time that a wrong date ends or moves is kept
// aside, and goes on when the clock shows a date at which it runs:
//
//     if (auto found = TakeUpAgain(State->Asides, now)) …
//
// The record needs `bool RunsAt(Engine::DateTime now) const`, the constant `MostAsides`, which limits how many are kept,
// and `Worth()`: the record with the least worth is dropped first.
#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Zadodir {

// Adds the record. If there are too many, the one with the least worth is dropped. Among equal ones the
// oldest is dropped, and never the new one.
template <class T>
void KeepAside(std::vector<T>& asides, T record) {
    asides.insert(asides.begin(), std::move(record));
    if (asides.size() <= T::MostAsides) return;
    const auto least = std::ranges::min_element(asides.rbegin(), asides.rend() - 1, {}, &T::Worth);
    asides.erase(least.base() - 1);
}

template <class T>
std::optional<T> TakeUpAgain(std::vector<T>& asides, Engine::DateTime now) {
    const auto found = std::ranges::find_if(asides, [&](const T& each) { return each.RunsAt(now); });
    if (found == asides.end()) return std::nullopt;
    T record = std::move(*found);
    asides.erase(found);
    return record;
}

// A span of time that was paid for, as with an endless booster.
struct PaidTime {
    static constexpr size_t MostAsides = 10;

    Engine::DateTime Begun, End;  // without an end, nothing was paid for

    // Later ends are worth more, so that the records that are dropped first are those of wrong dates far in
    // the past.
    Engine::DateTime Worth() const { return End; }
    bool RunsAt(Engine::DateTime now) const { return Begun <= now && now < End; }
    static void Describe(Engine::Fields<PaidTime>& f);
};

// Adapts a paid time that doesn't run now to the clock, and returns true if anything has changed. If a time
// that was kept aside runs now, it is taken up again. Otherwise, the paid time begins now if it would begin
// later, or if it began before the device's clock was set for the first time.
bool FollowClock(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Ends the paid time. If it ended while nobody played, it is kept aside and can come back.
void EndPaidTime(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds time that was paid for, also to the times kept aside.
void AddPaidTime(Engine::DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds `more`, a paid time from another device's copy of the progress. Times that overlap with it are
// extended by up to `bought` ticks: those in `asides`, and `paid` unless it runs now. If none overlaps,
// `more` is kept aside. `given` ticks are left out, as the player also gets them as a reward.
void JoinPaidTime(Engine::DateTime now, PaidTime more, int64_t bought, int64_t given, PaidTime& paid,
                  std::vector<PaidTime>& asides);

}  // namespace Zadodir
