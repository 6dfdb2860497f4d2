#include "game/meta/events/star_tournament/StarTournamentUI.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"

namespace Zadodir {

static Engine::Ref<StarTournamentManager> Tournament() {
    return GameState::TryGetManager<StarTournamentManager>();
}

// As long as the cloud can't be reached nobody knows whether it still runs, so it stays.
bool StarTournamentUI::ShouldShow() const {
    const auto tournament = Tournament();
    return tournament && tournament->IsContentReady() &&
           (tournament->IsEventBlocked() || tournament->IsEventActive() ||
            (IsOffline() && tournament->HasActiveEventInState()));
}

bool StarTournamentUI::HasReward() const {
    const auto tournament = Tournament();
    return tournament && tournament->HasUnrewardedProgress();
}

void StarTournamentUI::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = Tournament();
    if (!tournament) return;
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventStarted, &tournament->OnEventCompleted, &tournament->OnRewardClaimed,
          &tournament->OnSubTournamentStarted, &tournament->OnSubTournamentEnded})
        subscriptions.When(*bus, this, &StarTournamentUI::UpdateUIView);
}

void StarTournamentUI::OpenWindow() {
    if (const auto tournament = Tournament()) tournament->OnTournamentUIClick();
}

void StarTournamentUI::SetupStartTime() {
    const auto tournament = Tournament();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
