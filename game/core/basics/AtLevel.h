// Finds the entry for an upgrade level in a list with one entry per level.
#pragma once

#include <vector>

#include "framework/utils/Collections.h"

namespace Zadodir {

// Levels below 0 take the first entry, and levels beyond the list the last one. An empty list gives a default
// value.
template <class T>
const T& AtLevel(const std::vector<T>& entries, int level) {
    static const T none{};
    return entries.empty() ? none : Tarvik::FindByClampIndex(entries, level);
}

}  // namespace Zadodir
