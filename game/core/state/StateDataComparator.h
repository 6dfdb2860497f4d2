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
    // Whether the copy has more finished levels. `than` may be null, which counts as a copy without progress.
    static bool HasMoreLevels(const StateData& copy, const StateData* than);

    // Chooses between the present game and the cloud's copy, `remote`. An empty `remote` loses, and one that
    // was changed outside the game wins. Otherwise the copy with more finished levels wins. If both have
    // finished the same number, a `remote` without a record of purchases loses. Then `successor` wins: the
    // copy that was played on from the other one, if that is known. Then money spent, finished tasks and, if
    // `byGems`, gems decide. If all of these are equal, the present game wins.
    static StateCompareResult Compare(const StateData& present, const StateData& remote,
                                      StateCompareResult successor, bool byGems);
    // A text that is equal for two copies in which the player owns the same, also after an update that adds fields or
    // levels.
    static std::string MarkOf(const StateData& copy);
    // The mark that games before 2027 calculated for the progress in a document, from all fields of its
    // records.
    static std::string OldMarkOf(const Engine::Json& document);
    // A text that is equal for two copies in which the player has done the same. It lists finished levels and
    // tasks, gems, coins and boosters.
    static std::string DeedsOf(const StateData& copy);
};

}  // namespace Zadodir
