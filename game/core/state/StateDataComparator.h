// Decides which of two copies of the player's progress has come further.
#pragma once

#include <string>

#include "game/cloud/CloudTypes.h"

namespace Engine {
class Json;
}

namespace Zadodir {

class StateData;

struct StateDataComparator {
    // Whether the copy has more finished levels, a number that never falls. A copy without progress never has more; any
    // other has more than null.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // Compares the cloud's copy with the present game. The copy with more finished levels wins. If both have finished
    // the same number, `successor` wins: the copy that was played on from the other one, if that is known. Otherwise
    // money spent, finished tasks and, if `byGems`, gems decide. If all of these are equal, the present game wins.
    static StateCompareResult Compare(const StateData& present, const StateData& remote,
                                      StateCompareResult successor, bool byGems);
    // A text that is equal for two copies in which the player owns the same, also after an update that adds fields or
    // levels.
    static std::string MarkOf(const StateData& copy);
    // The mark that games before 2027 gave to the progress in a document of theirs, with all fields that they knew.
    static std::string OldMarkOf(const Engine::Json& document);
    // A text that is equal for two copies in which the player has done the same: levels, tasks, and whatever is earned,
    // won, bought or used up on the way. None of this changes by itself.
    static std::string DeedsOf(const StateData& copy);
};

}  // namespace Zadodir
