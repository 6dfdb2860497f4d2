// Base of the tournaments' icons in a room's HUD, with a mark while a reward is waiting.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/meta/events/tournaments/hud/TournamentTimerView.h"
#include "game/ui/hud/EventIconsScrollView.h"

namespace Zadodir {

class ButtonWrapper;

class TournamentIconView : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<BaseTournamentTimerView> TimerView;
    Engine::Ref<Engine::Object> AttentionMark;

    void Init() override;
    void UpdateUIView();
    virtual void OpenWindow() = 0;

    static void Describe(Engine::Fields<TournamentIconView>& f);

protected:
    virtual bool ShouldShow() const = 0;
    virtual bool HasReward() const = 0;
    // Subscribes to the tournament's events that change the icon.
    virtual void Watch(Tarvik::Subscriptions& subscriptions) = 0;
    static bool IsOffline();

private:
    void LookForChange();

    Tarvik::Subscriptions _subscriptions;
    Tarvik::IntervalAsyncUpdater _looking{{this, &TournamentIconView::LookForChange}, 1};
};

}  // namespace Zadodir
