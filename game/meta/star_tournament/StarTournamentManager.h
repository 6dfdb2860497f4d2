// The star tournament as a level and its windows see it.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class StarTournamentManager final : public BaseManager {
public:
    StarTournamentManager() { Name = "StarTournamentManager"; }

    bool IsTargetRestaurant() const { return false; }  // its stars count in the present level
};

}  // namespace Zadodir
