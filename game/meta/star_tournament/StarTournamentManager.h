// The star tournament as a level and its windows see it.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class StarTournamentManager final : public BaseManager {
public:
    Tarvik::EventBus<> OnSubTournamentStarted, OnSubTournamentEnded, OnEventCompleted;

    StarTournamentManager() { Name = "StarTournamentManager"; }

    bool IsTargetRestaurant() const { return false; }  // its stars count in the present level
    bool IsTargetRestaurant(const std::string& /*restaurantName*/) const { return false; }
};

}  // namespace Zadodir
