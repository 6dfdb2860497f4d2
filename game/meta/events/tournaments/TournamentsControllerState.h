// What is saved of the league tournaments.
#pragma once

#include "game/meta/events/tournaments/BaseTournamentState.h"
#include "game/meta/events/tournaments/TournamentDivision.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

struct TournamentState final : BaseTournamentState {
    int32_t LastGroupScore = 0;                   // of the whole division, as it was heard of last
    int32_t Competitors = 0;                      // in the division, the player included
    int32_t ClaimedGroupReward = -1;              // the highest that was paid; -1: none
    int32_t LeagueIndex = 0, SubLeagueIndex = 0;  // where the player was when it began
    bool IsEntryRewardClaimed = false;
    bool HasIntroduced = false;  // the player has seen that it began

    static void Describe(Engine::Fields<TournamentState>& f);
};

class TournamentsControllerState final
    : public BaseEventControllerState<TournamentState, TournamentEventInfo> {
public:
    int32_t CurrentLeague = 0, CurrentSubLeague = 0;  // from 1; 0 for a new player
    int32_t VanityRank = 0;                           // in the last one in which the player took part
    bool HasStartedAnyTournament = false;             // has taken part in one
    bool HasSeenIntroduction = false;
    TournamentTarget CurrentTournamentTarget = TournamentTarget::Unknown;  // stays when the tournament ends

    static void Describe(Engine::Fields<TournamentsControllerState>& f);
};

class TournamentsControllerLocalState final : public TournamentLocalStorage {};

}  // namespace Zadodir
