// The league tournament among the events of a room's HUD.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/meta/events/tournaments/TournamentTimerView.h"
#include "game/ui/hud/EventIconsScrollView.h"

namespace Zadodir {

class ButtonWrapper;

class TournamentUI final : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TournamentTimerView> TimerView;
    Engine::Ref<Engine::Object> AttentionMark;  // something can be claimed

    void Init() override;
    void UpdateUIView();
    void OpenWindow();
    void SetupStartTime() override;

    static void Describe(Engine::Fields<TournamentUI>& f);

private:
    Tarvik::Subscriptions _subscriptions;
    Tarvik::IntervalAsyncUpdater _watch{{this, &TournamentUI::LookForChange}, 1};

    void LookForChange();
    bool ShouldShow() const;
};

}  // namespace Zadodir
