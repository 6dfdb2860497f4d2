// The strike event in the room: how long it goes on, and the way there.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/hud/EventIconsScrollView.h"

namespace Zadodir {

class ButtonWrapper;
class TimerView;

class StrikeEventUI final : public BaseEventIconView {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Object> AttentionMark;  // while a prize waits

    void Init() override;
    void SetupStartTime() override;

    static void Describe(Engine::Fields<StrikeEventUI>& f);

    void Destroyed() override;

private:
    void InitTimer();
    void OpenScene();

    bool _isListening = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
