#include "game/meta/events/strike/StrikeEventUI.h"

#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void StrikeEventUI::Describe(Engine::Fields<StrikeEventUI>& f) {
    f.Base<BaseEventIconView>();
    PARTS(f, Button, Timer, AttentionMark);
}

void StrikeEventUI::Init() {
    BaseEventIconView::Init();
    const auto event = StrikeEventManager::Instance();
    if (!event) return Owner().SetActive(false);
    Owner().SetActive(ShouldShow());
    if (ShouldShow()) InitTimer();
    AttentionMark->SetActive(event->HasRewardToReceive());

    if (!std::exchange(_isListening, true)) {
        Tarvik::EventBus<>& time = GameState::Instance().Get<TimeController>().OnBecomeAvailable;
        for (auto* bus : {&time, &event->OnEventStarted, &event->OnEventEnded, &event->OnEventCompleted})
            _subscriptions.When(*bus, this, &StrikeEventUI::Init);
        _looking.Start();
    }
    Button->RemoveAllAndAddListener({this, &StrikeEventUI::OpenScene});
}

bool StrikeEventUI::ShouldShow() {
    const auto event = StrikeEventManager::Instance();
    return event && event->CanStartEvent() && event->IsContentReady();
}

// Notices when the event's bundles have arrived, since no subscribed event tells of that.
void StrikeEventUI::LookForChange() {
    if (ShouldShow() != Owner().IsActiveSelf()) Init();
}

void StrikeEventUI::InitTimer() {
    const Tarvik::TimeDelta left = StrikeEventManager::Instance()->RemainingTime();
    // When the time is up, the icon can stay for an uncollected prize.
    Timer->Owner().SetActive(!left.IsZero());
    Timer->Setup(left, 2, TimePrecision::Minutes, 1);
}

void StrikeEventUI::SetupStartTime() {
    StartTime =
        StrikeEventManager::Instance() ? StrikeEventManager::Instance()->StartTime() : Engine::DateTime();
}

void StrikeEventUI::OpenScene() {
    const auto event = StrikeEventManager::Instance();
    if (event && event->HasRewardToReceive() && !event->CanOpenEventScene())
        event->TryReceiveReward();
    else if (!event || !event->TryOpenEventScene())
        Owner().SetActive(false);
}

}  // namespace Zadodir
