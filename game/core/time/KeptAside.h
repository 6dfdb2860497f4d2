// A device's clock may be wrong for a day, and right again after that. What it has ended or moved meanwhile is kept
// aside, and goes on as soon as the clock shows a time at which that runs:
//
//     if (auto found = TakeUpAgain(State->Asides, now)) …
//
// A record that can be kept so says when it runs: `bool RunsAt(Engine::DateTime now) const`.
#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Zadodir {

template <class T>
void KeepAside(std::vector<T>& asides, T record) {
    static constexpr size_t Most = 3;
    asides.insert(asides.begin(), std::move(record));
    if (asides.size() > Most) asides.pop_back();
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
    Engine::DateTime Begun, End;  // without an end there is none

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

}  // namespace Zadodir
