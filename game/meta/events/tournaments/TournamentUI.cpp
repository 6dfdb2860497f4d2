#include "game/meta/events/tournaments/TournamentUI.h"

#include "game/core/device/NetworkController.h"
#include "game/core/state/GameState.h"
#include "game/events/AppEvents.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

static Engine::Ref<TournamentsManager> Tournament() {
    return GameState::TryGetManager<TournamentsManager>();
}

void TournamentUI::Describe(Engine::Fields<TournamentUI>& f) {
    f.Base<BaseEventIconView>();
    f.Value("Button", &TournamentUI::Button).Required();
    f.Value("TimerView", &TournamentUI::TimerView).Required();
    f.Value("AttentionMark", &TournamentUI::AttentionMark).Required();
}

void TournamentUI::Init() {
    BaseEventIconView::Init();
    UpdateUIView();
    _subscriptions.End();
    const auto tournament = Tournament();
    if (!tournament) return;
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventStarted, &tournament->OnEventCompleted, &tournament->OnRewardClaimed})
        _subscriptions.When(*bus, this, &TournamentUI::UpdateUIView);
    _subscriptions.When<NetworkReachabilityChanged>(this, &TournamentUI::UpdateUIView);
    Button->RemoveAllAndAddListener({this, &TournamentUI::OpenWindow});
    _watch.Start();
}

// Without a network nobody knows whether it still runs, so it stays.
bool TournamentUI::ShouldShow() const {
    const auto tournament = Tournament();
    if (!tournament || !tournament->IsContentReady()) return false;
    return tournament->IsEventActive() ||
           (tournament->HasActiveEventInState() &&
            !GameState::Instance().Get<NetworkController>().IsAvailable());
}

void TournamentUI::UpdateUIView() {
    Owner().SetActive(ShouldShow());
    const auto tournament = Tournament();
    AttentionMark->SetActive(tournament && tournament->HasUnrewardedProgress());
    TimerView->Init();
}

// Nobody tells when its pictures have arrived, or when others have won a gift for all.
void TournamentUI::LookForChange() {
    const auto tournament = Tournament();
    const bool hasReward = tournament && tournament->HasUnrewardedProgress();
    if (ShouldShow() != Owner().IsActiveSelf() || hasReward != AttentionMark->IsActiveSelf()) UpdateUIView();
}

void TournamentUI::OpenWindow() {
    if (const auto tournament = Tournament()) tournament->OnTournamentUIClick();
}

void TournamentUI::SetupStartTime() {
    const auto tournament = Tournament();
    StartTime = tournament ? tournament->StartTime() : Engine::DateTime();
}

}  // namespace Zadodir
