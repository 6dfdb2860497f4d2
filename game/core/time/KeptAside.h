// Keeps saved times from being lost while the device's clock is wrong: what a wrong date ends or moves is kept aside,
// and goes on when the clock shows a time at which it runs:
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

// Adds the record. If there are too many then, the one with the least worth is dropped: of equal ones the oldest, and
// never the new one.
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

    // Later ends are worth more. Each wrong date that lies further back adds a record with an earlier end,
    // and these are dropped first.
    Engine::DateTime Worth() const { return End; }
    bool RunsAt(Engine::DateTime now) const { return Begun <= now && now < End; }
    static void Describe(Engine::Fields<PaidTime>& f);
};

// Adapts the paid time to the clock; true if anything has changed. Time that was kept aside and runs now is taken up
// again. Else time that would begin later than now begins now, as does time that began when the device had no right
// date.
bool FollowClock(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Ends the paid time. If it ended while nobody played, it is kept aside and can come back.
void EndPaidTime(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds time that was paid for, also to what is kept aside.
void AddPaidTime(Engine::DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds the paid time of another device, `more`, which runs by another date. Records that run by that date, too, are extended
// by `bought` ticks. `given` of these are left to AddPaidTime, which adds them at once.
void JoinPaidTime(Engine::DateTime now, PaidTime more, int64_t bought, int64_t given, PaidTime& paid,
                  std::vector<PaidTime>& asides);

}  // namespace Zadodir
