// The countdown of a round of the star tournament, with a text instead of the time between two rounds or while a
// reward waits.
#pragma once

#include "game/meta/events/tournaments/hud/TournamentTimerView.h"

namespace Zadodir {

class SubTournamentTimerView final : public BaseTournamentTimerView {
public:
    Engine::Color RewardColor;

    static void Describe(Engine::Fields<SubTournamentTimerView>& f);

protected:
    bool HasTournament() const override;
    bool IsEventActive() const override;
    Tarvik::TimeDelta RemainingTime() const override;
    bool HasReward() const override;
    void ShowReward(Tarvik::TimeDelta remaining) override;
    void Watch(Tarvik::Subscriptions& subscriptions) override;
};

}  // namespace Zadodir
