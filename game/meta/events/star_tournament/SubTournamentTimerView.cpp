#include "game/meta/events/star_tournament/SubTournamentTimerView.h"

#include "engine/ui/Image.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"

namespace Zadodir {

using View = SubTournamentTimerView;

static Engine::Ref<StarTournamentManager> Tournament() {
    return GameState::TryGetManager<StarTournamentManager>();
}

void View::Describe(Engine::Fields<View>& f) {
    f.Base<BaseTournamentTimerView>();
    f.Value("reward_color", &View::RewardColor);
}

bool View::HasTournament() const {
    return Tournament().IsAlive();
}
bool View::IsEventActive() const {
    return Tournament()->IsEventActive();
}
Tarvik::TimeDelta View::RemainingTime() const {
    return Tournament()->SubTournamentRemainingTime();
}
bool View::HasReward() const {
    return Tournament()->HasGlobalLeaderboardReward() || Tournament()->HasTournamentReward();
}

// It stands for the time, too.
void View::ShowReward(Tarvik::TimeDelta) {
    TimerBack->SetColor(RewardColor);
    ShowState("UI.Events.Tournament.Reward", RewardSprite);
}

void View::Watch(Tarvik::Subscriptions& subscriptions) {
    const auto tournament = Tournament();
    for (Tarvik::EventBus<>* bus :
         {&tournament->OnEventCompleted, &tournament->OnEventStarted, &tournament->OnRewardClaimed,
          &tournament->OnTimeEnded, &tournament->OnSubTournamentStarted, &tournament->OnSubTournamentEnded,
          &tournament->OnSubTournamentTimeEnded})
        subscriptions.When(*bus, this, &View::Init);
}

}  // namespace Zadodir
