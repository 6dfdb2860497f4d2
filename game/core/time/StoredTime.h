// The one rule for times that are saved, since they outlive the clock that wrote them: a device may have been a year
// ahead for a day, or be set back. What is saved has begun, and not later than now. Where it says so it begins now, and
// lasts as long as it would have.
//
//     if (KeepWithinTime(now, State->Begun, State->End)) Owner().Save(false);
#pragma once

#include <algorithm>

#include "engine/core/DateTime.h"

namespace Zadodir {

// Whether the clock was set back since.
inline bool KeepWithinTime(Engine::DateTime now, Engine::DateTime& begun) {
    if (begun <= now) return false;
    begun = now;
    return true;
}

inline bool KeepWithinTime(Engine::DateTime now, Engine::DateTime& begun, Engine::DateTime& end) {
    const int64_t length = std::max<int64_t>(end - begun, 0);
    if (!KeepWithinTime(now, begun)) return false;
    end = now + length;
    return true;
}

}  // namespace Zadodir
