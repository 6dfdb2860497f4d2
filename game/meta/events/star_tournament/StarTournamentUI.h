// The icon of the star tournament in a room's HUD.
#pragma once

#include "game/meta/events/tournaments/hud/TournamentIconView.h"

namespace Zadodir {

class StarTournamentUI final : public TournamentIconView {
public:
    void OpenWindow() override;
    void SetupStartTime() override;

    static void Describe(Engine::Fields<StarTournamentUI>& f) { f.Base<TournamentIconView>(); }

protected:
    bool ShouldShow() const override;
    bool HasReward() const override;
    void Watch(Tarvik::Subscriptions& subscriptions) override;
};

}  // namespace Zadodir
