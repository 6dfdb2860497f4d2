// Compares copies of the player's progress, and decides which of two has come further.
#pragma once

#include "game/cloud/CloudTypes.h"

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // Whether `copy` has more finished levels than `than`, which may be null.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // Chooses between the present game and the cloud's copy, `remote`.
    static StateCompareResult Compare(const StateData& present, const StateData& remote);
};

}  // namespace Zadodir
