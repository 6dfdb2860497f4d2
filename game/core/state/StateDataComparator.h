// Compares copies of the player's progress, and decides which of two has come further.
#pragma once

#include <string>

#include "game/cloud/CloudTypes.h"

namespace Engine {
class Json;
}

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // Whether `copy` has more finished levels than `than`, which may be null.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // Chooses between the present game and the cloud's copy, `remote`. `successor` is the copy that was
    // played on from the other one, or Unspecified if that isn't known.
    static StateCompareResult Compare(const StateData& present, const StateData& remote,
                                      StateCompareResult successor, bool byGems);
    // A hash of what the player owns and has reached.
    static std::string MarkOf(const StateData& copy);
    // The mark that older versions of the game calculated for this document.
    static std::string OldMarkOf(const Engine::Json& document);
    // Lists finished levels and tasks, gems, coins and boosters, as a text that can be compared with an
    // earlier one.
    static std::string DeedsOf(const StateData& copy);
};

}  // namespace Zadodir
