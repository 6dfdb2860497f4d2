// Decides which of two copies of the player's progress has come further, where only one can go on.
#pragma once

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // By finished levels alone, which never become fewer. What can't be compared has not come further; any that can has
    // come further than none.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);
};

}  // namespace Zadodir
