/*
 * Connects the tournament icon in the HUD to the star tournament's manager. The methods look the
 * manager up anew on each call and cope with its absence: no icon, no reward, no subscriptions and
 * a default start time.
 */
#include "game/meta/events/star_tournament/StarTournamentUI.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"

namespace Zadodir {

// The icon stays while the player is offline, because the tournament may still run.
bool StarTournamentUI::ShouldShow() const {
    const auto tournament = StarTournamentManager::Instance();
    // Ready content is required in every case. A blocked event shows its icon too, even if it
    // isn't active.
    return tournament && tournament->IsContentReady() &&
           (tournament->IsEventBlocked() || tournament->IsEventActive() ||
            (IsOffline() && tournament->HasActiveEventInState()));
}

bool StarTournamentUI::HasReward() const {
    const auto tournament = StarTournamentManager::Instance();
    return tournament && tournament->HasUnrewardedProgress();
}

void StarTournamentUI::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = StarTournamentManager::Instance();
    if (!tournament) return;
    // Only changes that can alter the icon's visibility or reward mark are listed; score updates
    // are left out.
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventStarted, &tournament->OnEventCompleted, &tournament->OnRewardClaimed,
          &tournament->OnSubTournamentStarted, &tournament->OnSubTournamentEnded})
        subscriptions.When(*bus, this, &StarTournamentUI::UpdateUIView);
}

void StarTournamentUI::OpenWindow() {
    if (const auto tournament = StarTournamentManager::Instance()) tournament->OnTournamentUIClick();
}

void StarTournamentUI::SetupStartTime() {
    const auto tournament = StarTournamentManager::Instance();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
