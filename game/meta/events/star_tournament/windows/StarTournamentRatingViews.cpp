#include "game/meta/events/star_tournament/windows/StarTournamentRatingViews.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"

namespace Zadodir {

using Rewards = TournamentRatingView::Rewards;
using Division = TournamentRatingView::Division;
using Player = TournamentRatingView::Player;

static Engine::Ref<StarTournamentManager> Tournament() {
    return GameState::TryGetManager<StarTournamentManager>();
}

// ---- A round

Division SubTournamentRatingView::GetDivisionInfo() const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetSubTournamentDivision() : nullptr;
}
Player SubTournamentRatingView::CreateLocalPlayerInfo(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->CreateLocalPlayerInfoForSubTournament(rank) : nullptr;
}
Rewards SubTournamentRatingView::GetRewardAtRank(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetSubTournamentRewardAtRank(rank) : Rewards();
}
bool SubTournamentRatingView::CanPlayerClaimReward() const {
    const auto tournament = Tournament();
    return tournament && tournament->HasTournamentReward();
}

void SubTournamentRatingView::UpdateSeenRank() {
    const auto tournament = Tournament();
    if (!tournament) return;
    const int32_t previous = tournament->SeenRankInSubTournament();
    tournament->UpdateSeenRankForSubTournament();
    PlayAnimation(previous, tournament->RankInSubTournament());
}

bool SubTournamentRatingView::UpdateStatusMessage() {
    if (TournamentRatingView::UpdateStatusMessage()) return true;
    const auto tournament = Tournament();
    if (tournament && tournament->IsSubTournamentScoringLocked())
        return ShowStatus("Windows.Events.TournamentRatingWindow.ScoringLockedText");
    if (tournament && tournament->IsLastSubTournamentFinished())
        return ShowStatus("Windows.Events.StarTournamentRatingWindow.NoUpcomingTournamentsText");
    return ShowStatus(nullptr);
}

// ---- All players

Division LeaderboardRatingView::GetDivisionInfo() const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetGlobalLeaderboardDivision() : nullptr;
}
Player LeaderboardRatingView::CreateLocalPlayerInfo(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->CreateLocalPlayerInfoForLeaderboard(rank) : nullptr;
}
Rewards LeaderboardRatingView::GetRewardAtRank(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetGlobalRewardAtRank(rank) : Rewards();
}
bool LeaderboardRatingView::CanPlayerClaimReward() const {
    const auto tournament = Tournament();
    return tournament && tournament->HasGlobalLeaderboardReward();
}

void LeaderboardRatingView::UpdateSeenRank() {
    const auto tournament = Tournament();
    if (!tournament) return;
    const int32_t previous = tournament->SeenRankInLeaderboard();
    tournament->UpdateSeenRankForLeaderboard();
    PlayAnimation(previous, tournament->RankInGlobalLeaderboard());
}

}  // namespace Zadodir
