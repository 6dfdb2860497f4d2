#include "game/meta/events/tournaments/hud/TournamentUI.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

static Engine::Ref<TournamentsManager> Tournament() {
    return GameState::TryGetManager<TournamentsManager>();
}

// As long as the cloud can't be reached nobody knows whether it still runs, so it stays.
bool TournamentUI::ShouldShow() const {
    const auto tournament = Tournament();
    return tournament && tournament->IsContentReady() &&
           (tournament->IsEventActive() || (IsOffline() && tournament->HasActiveEventInState()));
}

bool TournamentUI::HasReward() const {
    const auto tournament = Tournament();
    return tournament && tournament->HasUnrewardedProgress();
}

void TournamentUI::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = Tournament();
    if (!tournament) return;
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventStarted, &tournament->OnEventCompleted, &tournament->OnRewardClaimed})
        subscriptions.When(*bus, this, &TournamentUI::UpdateUIView);
}

void TournamentUI::OpenWindow() {
    if (const auto tournament = Tournament()) tournament->OnTournamentUIClick();
}

void TournamentUI::SetupStartTime() {
    const auto tournament = Tournament();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
