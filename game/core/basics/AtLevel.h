// Finds the entry for an upgrade level in a list that has one for each.
#pragma once

#include <vector>

#include "framework/utils/Collections.h"

namespace Zadodir {

// The first entry also counts before any upgrade (-1), the last one also for all levels beyond. An empty list gives a
// default value.
template <class T>
const T& AtLevel(const std::vector<T>& entries, int level) {
    static const T none{};
    return entries.empty() ? none : Tarvik::FindByClampIndex(entries, level);
}

}  // namespace Zadodir
