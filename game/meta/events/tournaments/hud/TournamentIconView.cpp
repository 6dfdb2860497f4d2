#include "game/meta/events/tournaments/hud/TournamentIconView.h"

#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/events/EventSurroundings.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void TournamentIconView::Describe(Engine::Fields<TournamentIconView>& f) {
    f.Base<BaseEventIconView>();
    PARTS(f, Button, TimerView, AttentionMark);
}

void TournamentIconView::Init() {
    BaseEventIconView::Init();
    UpdateUIView();
    _subscriptions.End();
    _subscriptions.When<NetworkReachabilityChanged>(this, &TournamentIconView::UpdateUIView);
    // `TimerView` shows `RewardSprite` while a reward or points fly here from a window. Once that window is
    // hidden, `TimerView` shows the tournament's state again.
    _subscriptions.When<Window_Hide>(this, &TournamentIconView::UpdateUIView);
    Watch(_subscriptions);
    Button->RemoveAllAndAddListener({this, &TournamentIconView::OpenWindow});
    _looking.Start();
}

void TournamentIconView::UpdateUIView() {
    Owner().SetActive(ShouldShow());
    AttentionMark->SetActive(HasReward());
    TimerView->Init();
}

// Notices changes that no subscribed event tells of, such as a finished download of the tournament's bundles.
void TournamentIconView::LookForChange() {
    if (ShouldShow() != Owner().IsActiveSelf() || HasReward() != AttentionMark->IsActiveSelf())
        UpdateUIView();
}

bool TournamentIconView::IsOffline() {
    return !EventSurroundings::IsOnline(GameState::Instance());
}

}  // namespace Zadodir
