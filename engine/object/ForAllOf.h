// A loop over lists whose members may leave, join or move while it runs.
#pragma once

#include "engine/core/Referable.h"

namespace Engine {

// Calls `tell` for every member until `tell` returns false. Starts again from the front when the member just
// told has left its place, so `tell` may run more than once for a member.
template <class T, class Tell>
void ForAllOf(const std::vector<Owned<T>>& list, const Tell& tell) {
    for (size_t i = 0; i < list.size();) {
        const T* member = list[i].get();
        if (!tell(*list[i])) return;
        i = i < list.size() && list[i].get() == member ? i + 1 : 0;
    }
}

}  // namespace Engine
