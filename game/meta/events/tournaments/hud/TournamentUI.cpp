#include "game/meta/events/tournaments/hud/TournamentUI.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

// `IsEventActive` is also false while the time isn't known.
bool TournamentUI::ShouldShow() const {
    const auto tournament = TournamentsManager::Instance();
    return tournament && tournament->IsContentReady() &&
           (tournament->IsEventActive() || (IsOffline() && tournament->HasActiveEventInState()));
}

bool TournamentUI::HasReward() const {
    const auto tournament = TournamentsManager::Instance();
    return tournament && tournament->HasUnrewardedProgress();
}

void TournamentUI::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = TournamentsManager::Instance();
    if (!tournament) return;
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventStarted, &tournament->OnEventCompleted, &tournament->OnRewardClaimed})
        subscriptions.When(*bus, this, &TournamentUI::UpdateUIView);
}

void TournamentUI::OpenWindow() {
    if (const auto tournament = TournamentsManager::Instance()) tournament->OnTournamentUIClick();
}

void TournamentUI::SetupStartTime() {
    const auto tournament = TournamentsManager::Instance();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
