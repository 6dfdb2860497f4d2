// A loop over lists whose members may leave, join or move while it runs.
#pragma once

#include "engine/core/Referable.h"

namespace Engine {

// Tells every member, and begins anew when one has left, so a member may be told twice. Ends as soon as `tell` answers
// false.
template <class T, class Tell>
void ForAllOf(const std::vector<Owned<T>>& list, const Tell& tell) {
    for (size_t i = 0; i < list.size();) {
        const T* member = list[i].get();
        if (!tell(*list[i])) return;
        i = i < list.size() && list[i].get() == member ? i + 1 : 0;
    }
}

}  // namespace Engine
