// The star tournament as a level and its windows see it.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class StarTournamentManager : public BaseManager {
public:
    Tarvik::EventBus<> OnSubTournamentStarted, OnSubTournamentEnded, OnEventCompleted, OnRatingUpdated;

    StarTournamentManager() { Name = "StarTournamentManager"; }

    virtual bool HasActiveEventInState() const { return false; }  // though nobody may know how it stands
    virtual bool IsEventBlocked() const { return false; }
    virtual bool IsEventActive() const { return false; }
    virtual bool IsContentReady() const { return false; }
    bool IsTargetRestaurant() const { return false; }  // its stars count in the present level
    bool IsTargetRestaurant(const std::string& /*restaurantName*/) const { return false; }
};

}  // namespace Zadodir
