#include "game/meta/events/tournaments/hud/TournamentTimerView.h"

#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AppEvents.h"
#include "game/meta/events/EventSurroundings.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/text/TimerView.h"

namespace Zadodir {

using Tarvik::TimeDelta;
using View = BaseTournamentTimerView;

void View::Describe(Engine::Fields<View>& f) {
    PARTS(f, Timer, TimerBack, TimerBlock, Sign, StateIcon, StateText);
    f.Value("color", &View::NormalBackColor);
    f.Value("offline_color", &View::NoConnectionColor);
    f.Value("scoring", &View::ScoringSprite);
    f.Value("reward", &View::RewardSprite);
    f.Value("offline", &View::NoConnectionSprite);
    f.Value("show_reward_icon", &View::ShowRewardIcon);
}

void View::Init() {
    _subscriptions.End();
    Owner().SetActive(HasTournament());
    if (!HasTournament()) return;
    SetupIconAndText();
    ShowIcon(StateIcon->GetSprite() != nullptr);
    SetActive(StateText, StateText->Id.IsValid());
    _subscriptions.When<NetworkReachabilityChanged>(this, &View::Init);
    _subscriptions.When(GameState::Instance().Get<TimeController>().OnBecomeAvailable, this, &View::Init);
    Watch(_subscriptions);
}

void View::SetupIconAndText() {
    ShowState("", nullptr);
    TimerBlock->SetActive(false);
    if (!EventSurroundings::IsOnline(GameState::Instance())) {
        TimerBack->SetColor(NoConnectionColor);
        return ShowState("UI.Events.Tournament.NoConnection", NoConnectionSprite);
    }
    TimerBack->SetColor(NormalBackColor);
    const TimeDelta remaining = IsEventActive() ? RemainingTime() : TimeDelta();
    if (IsEventActive() && HasReward() && (ShowRewardIcon || remaining.IsZero()))
        return ShowReward(remaining);
    if (!remaining.IsZero()) return ShowTime(remaining);
    ShowState("UI.Events.Tournament.Scoring", ScoringSprite);
}

void View::ShowReward(TimeDelta remaining) {
    if (remaining.IsZero()) return ShowState("UI.Events.Tournament.Reward", RewardSprite);
    ShowState("", RewardSprite);
    ShowTime(remaining);
}

void View::ShowTime(TimeDelta remaining) {
    TimerBlock->SetActive(true);
    Timer->Setup(remaining, 2, TimePrecision::Minutes, 1);
}

void View::ShowIcon(bool isShown) {
    SetActive(StateIcon, isShown);
    Sign->SetEnabled(!isShown);
}

void View::ShowState(const char* textId, const Picture& icon) {
    StateText->SetupId(textId);
    StateIcon->SetSprite(icon);
}

void View::SetupRewardedView() {
    _subscriptions.End();
    StateIcon->SetSprite(RewardSprite);
    ShowIcon(true);
}

// ---- TournamentTimerView -----------------------------------------------------------------------------

bool TournamentTimerView::HasTournament() const {
    return TournamentsManager::Instance().IsAlive();
}
bool TournamentTimerView::IsEventActive() const {
    return TournamentsManager::Instance()->IsEventActive();
}
TimeDelta TournamentTimerView::RemainingTime() const {
    return TournamentsManager::Instance()->RemainingTime();
}
bool TournamentTimerView::HasReward() const {
    return TournamentsManager::Instance()->HasUnrewardedProgress();
}

void TournamentTimerView::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = TournamentsManager::Instance();
    for (Tarvik::EventBus<>* bus : {&tournament->OnEventCompleted, &tournament->OnEventStarted,
                                    &tournament->OnRewardClaimed, &tournament->OnTimeEnded})
        subscriptions.When(*bus, this, &TournamentTimerView::Init);
}

}  // namespace Zadodir
