#include "game/meta/events/tournaments/TournamentsControllerState.h"

namespace Zadodir {

void TournamentState::Describe(Engine::Fields<TournamentState>& f) {
    f.Base<BaseTournamentState>();
    f.Value("LastGroupScore", &TournamentState::LastGroupScore);
    f.Value("Competitors", &TournamentState::Competitors);
    f.Value("ClaimedGroupReward", &TournamentState::ClaimedGroupReward);
    f.Value("LeagueIndex", &TournamentState::LeagueIndex);
    f.Value("SubLeagueIndex", &TournamentState::SubLeagueIndex);
    f.Value("IsEntryRewardClaimed", &TournamentState::IsEntryRewardClaimed);
    f.Value("HasIntroduced", &TournamentState::HasIntroduced);
}

void TournamentsControllerState::Describe(Engine::Fields<TournamentsControllerState>& f) {
    f.Base<BaseEventControllerState>();
    f.Value("CurrentLeague", &TournamentsControllerState::CurrentLeague);
    f.Value("CurrentSubLeague", &TournamentsControllerState::CurrentSubLeague);
    f.Value("VanityRank", &TournamentsControllerState::VanityRank);
    f.Value("HasStartedAnyTournament", &TournamentsControllerState::HasStartedAnyTournament);
    f.Value("HasSeenIntroduction", &TournamentsControllerState::HasSeenIntroduction);
    f.Value("CurrentTournamentTarget", &TournamentsControllerState::CurrentTournamentTarget);
}

}  // namespace Zadodir
