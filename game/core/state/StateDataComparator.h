// Decides which of two copies of the player's progress has come further, where only one can go on.
#pragma once

#include "game/cloud/CloudTypes.h"

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // By finished levels alone, which never become fewer. What can't be compared has not come further; any that can has
    // come further than none.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // The cloud's copy against the game as it is now: by finished levels, then by money spent, then by gems. The present
    // game stays when nothing speaks against it.
    static StateCompareResult Compare(const StateData& remoteState);
};

}  // namespace Zadodir
