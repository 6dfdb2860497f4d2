// The league tournament in the HUD.
#pragma once

#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

class TournamentTimerView : public Engine::Component {
public:
    Engine::Ref<Engine::Object> StateIcon;  // what the player has won by now

    virtual void SetupRewardedView() { StateIcon->SetActive(true); }

    static void Describe(Engine::Fields<TournamentTimerView>& f) {
        f.Value("StateIcon", &TournamentTimerView::StateIcon).Required();
    }
};

class TournamentUI final : public BaseUI {
public:
    Engine::Ref<TournamentTimerView> TimerView;

    static void Describe(Engine::Fields<TournamentUI>& f) {
        f.Base<BaseUI>();
        f.Value("TimerView", &TournamentUI::TimerView).Required();
    }
};

}  // namespace Zadodir
