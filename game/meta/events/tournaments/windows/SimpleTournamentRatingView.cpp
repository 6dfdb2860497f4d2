#include "game/meta/events/tournaments/windows/SimpleTournamentRatingView.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

using View = SimpleTournamentRatingView;

static Engine::Ref<TournamentsManager> Tournament() {
    return GameState::TryGetManager<TournamentsManager>();
}

View::Division View::GetDivisionInfo() const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetDivisionInfo() : nullptr;
}

View::Player View::CreateLocalPlayerInfo(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->CreateLocalPlayerInfo(rank) : nullptr;
}

View::Rewards View::GetRewardAtRank(int32_t rank) const {
    const auto tournament = Tournament();
    return tournament ? tournament->GetIndividualRewardAtRank(rank) : Rewards();
}

bool View::CanPlayerClaimReward() const {
    const auto tournament = Tournament();
    return tournament && tournament->CanClaimIndividualReward();
}

bool View::UpdateStatusMessage() {
    if (TournamentRatingView::UpdateStatusMessage()) return true;
    const auto tournament = Tournament();
    const bool isLocked = tournament && tournament->EventStateEnum() == TournamentStateEnum::ScoringLocked;
    return ShowStatus(isLocked ? "Windows.Events.TournamentRatingWindow.ScoringLockedText" : nullptr);
}

void View::UpdateSeenRank() {
    const auto tournament = Tournament();
    if (!tournament) return;
    const int32_t previous = tournament->SeenRank();
    tournament->UpdateSeenRank();
    PlayAnimation(previous, tournament->SeenRank());
}

}  // namespace Zadodir
