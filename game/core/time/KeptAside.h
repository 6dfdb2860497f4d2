// A device's clock may be wrong for a day, and right again after that. What it has ended or moved meanwhile is kept
// aside, and goes on as soon as the clock shows a time at which that runs:
//
//     if (auto found = TakeUpAgain(State->Asides, now)) …
//
// A record that can be kept so says when it runs, `bool RunsAt(Engine::DateTime now) const`, how many of its kind are kept,
// `MostAsides`, and by `Worth()` which of too many goes first.
#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Zadodir {

// Of equal ones the oldest goes, and never the new one.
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

// What was paid for, for so long.
struct PaidTime {
    static constexpr size_t MostAsides = 10;

    Engine::DateTime Begun, End;  // without an end there is none

    // Each date that lies further back brings an earlier one, however many there are.
    Engine::DateTime Worth() const { return End; }
    bool RunsAt(Engine::DateTime now) const { return Begun <= now && now < End; }
    static void Describe(Engine::Fields<PaidTime>& f);
};

// Brings it in line with the clock, and says whether anything has changed. By a date of which nobody knows anything it
// begins anew.
bool FollowClock(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// It is over. Only what has ended while nobody played can come back.
void EndPaidTime(Engine::DateTime now, PaidTime& paid, std::vector<PaidTime>& asides);
// More was paid for, which counts by every date.
void AddPaidTime(Engine::DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides);
// More was paid for on another device, `bought` ticks, and runs by another date. What runs here by that date, too, lasts
// longer then. `given` ticks of it come at once, with AddPaidTime.
void JoinPaidTime(Engine::DateTime now, PaidTime more, int64_t bought, int64_t given, PaidTime& paid,
                  std::vector<PaidTime>& asides);

}  // namespace Zadodir
