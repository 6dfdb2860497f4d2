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

bool FollowClock(DateTime now, PaidTime& paid, std::vector<PaidTime>& asides) {
    if (paid.RunsAt(now)) return false;
    std::optional<PaidTime> again = TakeUpAgain(asides, now);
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
    if (IsAny(paid) && now - paid.End > Engine::TicksPerMinute) KeepAside(asides, paid);
    paid = {};
}

void AddPaidTime(DateTime now, int64_t ticks, PaidTime& paid, std::vector<PaidTime>& asides) {
    // One that has run out must not eat up what is given now.
    paid = {now, std::max(paid.End, now) + ticks};
    for (PaidTime& each : asides) each.End = each.End + ticks;
}

}  // namespace Zadodir
