// The icon of the strike event in a room's HUD, with the remaining time.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/hud/EventIconsScrollView.h"

namespace Zadodir {

class ButtonWrapper;
class TimerView;

class StrikeEventUI final : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Object> AttentionMark;  // shown while a prize can be collected

    void Init() override;
    void SetupStartTime() override;

    static void Describe(Engine::Fields<StrikeEventUI>& f);

private:
    static bool ShouldShow();
    void LookForChange();
    void InitTimer();
    void OpenScene();

    bool _isListening = false;
    Tarvik::Subscriptions _subscriptions;
    Tarvik::IntervalAsyncUpdater _looking{{this, &StrikeEventUI::LookForChange}, 1};
};

}  // namespace Zadodir
