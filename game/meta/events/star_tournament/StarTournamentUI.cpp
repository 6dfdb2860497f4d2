#include "game/meta/events/star_tournament/StarTournamentUI.h"

#include "game/core/state/GameState.h"
#include "game/events/WindowEvents.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

static Engine::Ref<StarTournamentManager> Tournament() {
    return GameState::TryGetManager<StarTournamentManager>();
}

// Without a network nobody knows whether it still runs, so it stays.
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
    subscriptions.When<Window_Hide>(this, &StarTournamentUI::OnWindowHide);
}

void StarTournamentUI::OnWindowHide(const Window_Hide& e) {
    const auto window = e.WindowController ? e.WindowController->Window() : nullptr;
    const std::string_view type = window ? std::string_view(window->GetType().Name) : "";
    if (type == "StarTournamentRatingWindow" || type == "TournamentRewardWindow" || type == "BoxRewardWindow")
        UpdateUIView();
}

void StarTournamentUI::OpenWindow() {
    if (const auto tournament = Tournament()) tournament->OnTournamentUIClick();
}

void StarTournamentUI::SetupStartTime() {
    const auto tournament = Tournament();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
