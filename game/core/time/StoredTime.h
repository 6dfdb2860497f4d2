// Moves saved times to the present if they lie in the future, as happens when the device's clock was ahead.
//
//     if (KeepWithinTime(now, State->Begun, State->End)) Owner().Save(false);
#pragma once

#include <algorithm>

#include "engine/core/DateTime.h"

namespace Zadodir {

// Sets a later `begun` to `now`, and returns true then.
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
