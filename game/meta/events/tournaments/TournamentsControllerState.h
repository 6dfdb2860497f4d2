// The saved data of the league tournaments: the player's league, and the progress in the running tournament.
#pragma once

#include "game/meta/events/tournaments/BaseTournamentState.h"
#include "game/meta/events/tournaments/TournamentDivision.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

struct TournamentState final : BaseTournamentState {
    int32_t LastGroupScore = 0;
    int32_t Competitors = 0;                      // in the division, the player included
    int32_t ClaimedGroupReward = -1;              // the highest group reward that was granted; -1: none
    int32_t LeagueIndex = 0, SubLeagueIndex = 0;  // the player's league when the tournament began
    bool IsEntryRewardClaimed = false;
    bool HasIntroduced = false;

    static void Describe(Engine::Fields<TournamentState>& f);
};

class TournamentsControllerState final
    : public BaseEventControllerState<TournamentState, TournamentEventInfo> {
public:
    int32_t CurrentLeague = 0, CurrentSubLeague = 0;  // from 1; 0: not set yet
    // The final rank in the last finished tournament in which the player took part; 0: none.
    int32_t VanityRank = 0;
    bool HasStartedAnyTournament = false;
    bool HasSeenIntroduction = false;
    TournamentTarget CurrentTournamentTarget = TournamentTarget::Unknown;  // kept after the tournament's end

    static void Describe(Engine::Fields<TournamentsControllerState>& f);
};

class TournamentsControllerLocalState final : public TournamentLocalStorage {};

}  // namespace Zadodir
