// Keeps times that don't run at present, such as a past event, as the device's clock may be wrong: they go on when it
// shows a date at which they run.
//
//     if (auto found = TakeUpAgain(State->Asides, now)) …
//
// The record of such a time needs `bool RunsAt(Engine::DateTime now) const`, the constant `MostAsides`, which limits how
// many are kept, and `Worth()`.
#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Zadodir {

// Adds the record. If there are then too many, one of the others is dropped: the one with the least worth.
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

// A span of time for which the player has endless energy or an endless booster.
struct PaidTime {
    static constexpr size_t MostAsides = 10;

    Engine::DateTime Begun, End;  // `End` is DateTime() if there is no such time

    Engine::DateTime Worth() const { return End; }
    bool RunsAt(Engine::DateTime now) const { return Begun <= now && now < End; }
    static void Describe(Engine::Fields<PaidTime>& f);
};

// If the clock has jumped, this may take up a time from `asides`, or move `paid` to the present. Returns true
// if anything has changed.
bool FollowClock(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Ends the paid time. One that ran out more than a minute ago is kept aside, as the clock may have jumped.
void EndPaidTime(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds `ticks` to the paid time and to each of the times kept aside.
void AddPaidTime(Engine::DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides);
// Adds `more`, a paid time from another copy of the progress, without the `given` ticks that the player gets
// as a reward. Extends the times in `asides` that overlap `more` by at most `bought` ticks, and likewise
// `paid`, unless that runs now. If there is no such time, `more` itself is kept aside.
void JoinPaidTime(Engine::DateTime now, PaidTime more, int64_t bought, int64_t given, PaidTime& paid,
                  std::vector<PaidTime>& asides);

}  // namespace Zadodir
