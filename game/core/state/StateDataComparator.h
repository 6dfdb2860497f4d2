// Decides which of two copies of the player's progress has come further, where only one can go on.
#pragma once

#include <string>

#include "game/cloud/CloudTypes.h"

namespace Engine {
class Json;
}

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // By finished levels alone, which never become fewer. What can't be compared has not come further; any that can has
    // come further than none.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // The cloud's copy against the present game: by finished levels, then by money spent, by tasks done, and by gems if those
    // may decide. The present game stays when nothing speaks against it. `successor` says which of them goes on from the
    // other, if that is known: what it has spent doesn't speak against it, and what was paid for in the other comes along.
    static StateCompareResult Compare(const StateData& present, const StateData& remote,
                                      StateCompareResult successor, bool byGems);
    // The same for copies in which the player has the same, also after an update that brings fields or levels.
    static std::string MarkOf(const StateData& copy);
    // The mark that games until 2026 gave to the progress in this document of theirs: with all fields that they knew.
    static std::string OldMarkOf(const Engine::Json& document);
    // The same for copies in which the player has done the same: levels, tasks, and whatever is earned, won, bought or used
    // up on the way. Nothing of it changes by itself.
    static std::string DeedsOf(const StateData& copy);
};

}  // namespace Zadodir
