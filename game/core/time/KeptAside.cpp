#include "game/core/time/KeptAside.h"

#include "game/core/time/StoredTime.h"

namespace Zadodir {

using Engine::DateTime;

void PaidTime::Describe(Engine::Fields<PaidTime>& f) {
    f.Value("Begun", &PaidTime::Begun);
    f.Value("End", &PaidTime::End);
}

static bool IsAny(const PaidTime& paid) {
    return paid.End != DateTime();
}
// True if the paid time ended within the last minute. If it ended earlier, the clock may have jumped.
static bool HasJustRunOut(DateTime now, const PaidTime& paid) {
    return IsAny(paid) && paid.End <= now && now - paid.End <= Engine::TicksPerMinute;
}
// The clock of a device whose battery was empty may start in 1970.
static bool IsBeforeThisGame(DateTime time) {
    static const DateTime earliest({.Year = 2020, .Month = 1, .Day = 1});
    return time != DateTime() && time < earliest;
}

bool FollowClock(DateTime now, PaidTime& paid, std::vector<PaidTime>& asides) {
    if (paid.RunsAt(now) || HasJustRunOut(now, paid)) return false;
    std::optional<PaidTime> again = TakeUpAgain(asides, now);
    const bool isFirstDate = !again && asides.empty() && !IsBeforeThisGame(now);
    if (isFirstDate && IsAny(paid) && IsBeforeThisGame(paid.Begun)) {
        paid = {now, now + (paid.End - paid.Begun)};
        return true;
    }
    const bool isToCome = IsAny(paid) && paid.Begun > now;
    if (!again && !isToCome) return false;
    if (IsAny(paid)) KeepAside(asides, paid);
    if (again)
        paid = *again;
    else
        KeepWithinTime(now, paid.Begun, paid.End);
    return true;
}

void EndPaidTime(DateTime now, PaidTime& paid, std::vector<PaidTime>& asides) {
    // A time that was used up also shortens the times kept aside. Otherwise the player could use the same
    // time again when the clock shows another date.
    if (HasJustRunOut(now, paid)) {
        for (PaidTime& each : asides)
            each.End = each.End - std::min(paid.End - paid.Begun, each.End - each.Begun);
    } else if (IsAny(paid) && paid.End < now) {
        KeepAside(asides, paid);
    }
    paid = {};
}

void AddPaidTime(DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides) {
    if (paid.End <= now) EndPaidTime(now, paid, asides);
    paid = {now, std::max(paid.End, now) + ticks};
    for (PaidTime& each : asides) each.End = each.End + ticks;
}

void JoinPaidTime(DateTime now, PaidTime more, int64_t bought, int64_t given, PaidTime& paid,
                  std::vector<PaidTime>& asides) {
    bool isJoined = false;
    const auto join = [&](PaidTime& own) {
        const DateTime both = std::max(own.Begun, more.Begun);
        if (!own.RunsAt(both) || !more.RunsAt(both)) return;
        own.End = own.End + std::max<int64_t>(std::min(more.End - both, bought) - given, 0);
        isJoined = true;
    };
    if (!paid.RunsAt(now)) join(paid);
    for (PaidTime& each : asides) join(each);
    more.End = more.End - given;
    if (!isJoined) KeepAside(asides, more);
}

}  // namespace Zadodir
