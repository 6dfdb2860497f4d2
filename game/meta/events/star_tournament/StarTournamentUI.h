// The way to the star tournament.
#pragma once

#include "game/meta/events/tournaments/TournamentIconView.h"

namespace Zadodir {

struct Window_Hide;

class StarTournamentUI final : public TournamentIconView {
public:
    void OpenWindow() override;
    void SetupStartTime() override;

    static void Describe(Engine::Fields<StarTournamentUI>& f) { f.Base<TournamentIconView>(); }

protected:
    bool ShouldShow() const override;
    bool HasReward() const override;
    void Watch(Tarvik::Subscriptions& subscriptions) override;

private:
    void OnWindowHide(const Window_Hide& e);
};

}  // namespace Zadodir
