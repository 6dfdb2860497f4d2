#include "game/meta/events/tournaments/windows/SimpleTournamentRatingView.h"

namespace Zadodir {

using Manager = TournamentsManager;

SimpleTournamentRatingView::SimpleTournamentRatingView()
    : TournamentBoardView({.Competitors = &Manager::GetDivisionInfo,
                           .LocalPlayer = &Manager::CreateLocalPlayerInfo,
                           .RewardAtRank = &Manager::GetIndividualRewardAtRank,
                           .CanClaimReward = &Manager::CanClaimIndividualReward,
                           .RemainingTime = &Manager::RemainingTime,
                           .SeenRank = &Manager::SeenRank,
                           // `Rank` is read after `UpdateSeenRank`, when `SeenRank` is the present rank.
                           .Rank = &Manager::SeenRank,
                           .UpdateSeenRank = &Manager::UpdateSeenRank}) {}

bool SimpleTournamentRatingView::UpdateStatusMessage() {
    if (TournamentRatingView::UpdateStatusMessage()) return true;
    const auto tournament = Tournament();
    const bool isLocked = tournament && tournament->EventStateEnum() == TournamentStateEnum::ScoringLocked;
    return ShowStatus(isLocked ? "Windows.Events.TournamentRatingWindow.ScoringLockedText" : nullptr);
}

}  // namespace Zadodir
