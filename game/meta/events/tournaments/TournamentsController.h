// The league tournaments and the player's place in them.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "game/meta/events/tournaments/TournamentsControllerState.h"

namespace Zadodir {

class TournamentsController final
    : public StateControllerOf<TournamentsControllerState, TournamentsControllerLocalState> {
public:
    using StateControllerOf::StateControllerOf;

    Tarvik::EventBus<TournamentStateEnum> OnEventStateChanged;

    int32_t LastPlayerScoreChange = 0;  // by the last level

    bool IsAvailable() const { return false; }
    std::vector<TournamentsConfig::EventInfo> Events() const { return {}; }  // that the config lists
    std::shared_ptr<const BaseEventInfo> CurrentEventInfo() const { return nullptr; }  // none when none runs
    bool IsEventActive() const { return false; }
    bool IsEventIntroduced() const { return false; }  // the player has seen it
    int32_t PlayerScore() const { return 0; }         // in the one that runs
    // The place in the last tournament that has ended; 0 for none.
    int32_t VanityRank() const { return State->VanityRank; }
    void SetVanityRank(int32_t rank);
};

}  // namespace Zadodir
