#include "game/meta/events/tournaments/BaseTournamentState.h"

namespace Zadodir {

using enum TournamentStateEnum;

bool BaseTournamentState::IsInActiveState() const {
    return CurrentState != Invalid && CurrentState != Completed;
}
bool BaseTournamentState::IsInScoringState() const {
    return CurrentState == FirstScore || CurrentState == Active;
}
bool BaseTournamentState::IsInSendingScoreState() const {
    return CurrentState == Active;
}

void BaseTournamentState::Describe(Engine::Fields<BaseTournamentState>& f) {
    f.Base<BaseEventState<TournamentStateEnum>>();
    f.Value("DivisionLeaderboard", &BaseTournamentState::DivisionLeaderboard);
    f.Value("LeaderboardVersion", &BaseTournamentState::LeaderboardVersion);
    f.Value("DivisionIndex", &BaseTournamentState::DivisionIndex);
    f.Value("LocalScore", &BaseTournamentState::LocalScore);
    f.Value("Rank", &BaseTournamentState::Rank);
    f.Value("PreviousRank", &BaseTournamentState::PreviousRank);
    f.Value("PendingScore", &BaseTournamentState::PendingScore);
}

}  // namespace Zadodir
