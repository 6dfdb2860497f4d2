/*
 * Sets up two ranking boards that differ only in their data. Each constructor hands the common
 * board a table of pointers to manager methods, so the board can fill its rows, timer and reward
 * button without knowing which ranking it shows. The short tournament's board also explains why no
 * points can be won.
 */
#include "game/meta/events/star_tournament/windows/StarTournamentRatingViews.h"

namespace Zadodir {

using Manager = StarTournamentManager;

SubTournamentRatingView::SubTournamentRatingView()
    : TournamentBoardView({.Competitors = &Manager::GetSubTournamentDivision,
                           .LocalPlayer = &Manager::CreateLocalPlayerInfoForSubTournament,
                           .RewardAtRank = &Manager::GetSubTournamentRewardAtRank,
                           .CanClaimReward = &Manager::HasTournamentReward,
                           .RemainingTime = &Manager::SubTournamentRemainingTime,
                           .SeenRank = &Manager::SeenRankInSubTournament,
                           .Rank = &Manager::RankInSubTournament,
                           .UpdateSeenRank = &Manager::UpdateSeenRankForSubTournament}) {}

bool SubTournamentRatingView::UpdateStatusMessage() {
    // The common view's message comes first; the texts below are tried only if it had none to
    // show.
    if (TournamentRatingView::UpdateStatusMessage()) return true;
    const auto tournament = Tournament();
    if (tournament && tournament->IsSubTournamentScoringLocked())
        return ShowStatus("Windows.Events.TournamentRatingWindow.ScoringLockedText");
    // Checked after the lock, so a locked round shows the lock text even if both conditions hold.
    if (tournament && tournament->IsLastSubTournamentFinished())
        return ShowStatus("Windows.Events.StarTournamentRatingWindow.NoUpcomingTournamentsText");
    // Passes no text when neither case applies.
    return ShowStatus(nullptr);
}

// `RemainingTime` is that of the whole event here, not of a round.
LeaderboardRatingView::LeaderboardRatingView()
    : TournamentBoardView({.Competitors = &Manager::GetGlobalLeaderboardDivision,
                           .LocalPlayer = &Manager::CreateLocalPlayerInfoForLeaderboard,
                           .RewardAtRank = &Manager::GetGlobalRewardAtRank,
                           .CanClaimReward = &Manager::HasGlobalLeaderboardReward,
                           .RemainingTime = &Manager::RemainingTime,
                           .SeenRank = &Manager::SeenRankInLeaderboard,
                           .Rank = &Manager::RankInGlobalLeaderboard,
                           .UpdateSeenRank = &Manager::UpdateSeenRankForLeaderboard}) {}

}  // namespace Zadodir
