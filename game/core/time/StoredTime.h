// Mends saved times that lie in the future because the device's clock was ahead when they were saved. They begin now
// and keep their length.
//
//     if (KeepWithinTime(now, State->Begun, State->End)) Owner().Save(false);
#pragma once

#include <algorithm>

#include "engine/core/DateTime.h"

namespace Zadodir {

// True if `begun` was in the future and is now set to the present.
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
