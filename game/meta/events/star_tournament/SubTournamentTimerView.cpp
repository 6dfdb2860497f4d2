/*
 * Supplies the common tournament timer with the data of a single round of the star tournament,
 * taken from the manager, and draws the state in which a reward waits.
 */
#include "game/meta/events/star_tournament/SubTournamentTimerView.h"

#include "engine/ui/Image.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"

namespace Zadodir {

using View = SubTournamentTimerView;

void View::Describe(Engine::Fields<View>& f) {
    f.Base<BaseTournamentTimerView>();
    f.Value("reward_color", &View::RewardColor);
}

bool View::HasTournament() const {
    return StarTournamentManager::Instance().IsAlive();
}
bool View::IsEventActive() const {
    // Needs a living manager, which `HasTournament()` tells. This asks about the whole event,
    // while `RemainingTime()` below counts the present round only.
    return StarTournamentManager::Instance()->IsEventActive();
}
Tarvik::TimeDelta View::RemainingTime() const {
    return StarTournamentManager::Instance()->SubTournamentRemainingTime();
}
bool View::HasReward() const {
    // A reward from either ranking is enough to switch the timer to the reward text.
    return StarTournamentManager::Instance()->HasGlobalLeaderboardReward() ||
           StarTournamentManager::Instance()->HasTournamentReward();
}

// Ignores the time left, as the text and picture take its place.
void View::ShowReward(Tarvik::TimeDelta) {
    TimerBack->SetColor(RewardColor);
    ShowState("UI.Events.Tournament.Reward", RewardSprite);
}

void View::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = StarTournamentManager::Instance();
    // Each of these events runs `Init` again, so the view is rebuilt from the manager's present
    // state.
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventCompleted, &tournament->OnEventStarted, &tournament->OnRewardClaimed,
          &tournament->OnTimeEnded, &tournament->OnSubTournamentStarted, &tournament->OnSubTournamentEnded,
          &tournament->OnSubTournamentTimeEnded})
        subscriptions.When(*bus, this, &View::Init);
}

}  // namespace Zadodir
