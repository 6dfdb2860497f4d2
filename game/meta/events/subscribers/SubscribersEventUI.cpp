#include "game/meta/events/subscribers/SubscribersEventUI.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/core/time/TimeController.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/events/subscribers/SubscribersEventAssetsHolder.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventWindow.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

static void OpenWindow(bool fromWindow) {
    // Without the time it isn't known whether the event still runs.
    if (!EventSurroundings::HasTime(GameState::Instance()))
        return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::ServerUnavailable);
    if (const auto event = SubscribersEventManager::Instance()) event->TryShowEventWindow(fromWindow);
}

// ---- The icon

void SubsEventUiTextPositionInfo::Describe(Engine::Fields<SubsEventUiTextPositionInfo>& f) {
    f.Value("type", &SubsEventUiTextPositionInfo::Type);
    f.Value("position", &SubsEventUiTextPositionInfo::Position);
}

void SubscribersEventUI::Describe(Engine::Fields<SubscribersEventUI>& f) {
    f.Base<BaseEventIconView>();
    PARTS(f, Button, Timer, DefaultIcon, RewardIcon);
    f.Value("assets_holder", &SubscribersEventUI::AssetsHolder);
    f.List("text_position", &SubscribersEventUI::TextPositions);
}

void SubscribersEventUI::Init() {
    BaseEventIconView::Init();
    if (!SubscribersEventManager::Instance()) return Owner().SetActive(false);
    if (!_initialTimerPosition) _initialTimerPosition = Timer->Owner().LocalPosition();
    UpdateView();

    Button->RemoveAllAndAddListener([] { OpenWindow(false); });
    _subscriptions.End();
    SubscribersEventController& controller = SubscribersEventManager::Sc();
    _subscriptions.When(controller.OnEventStateChanged, this, [this] { UpdateView(); });
    _subscriptions.When(controller.OnEventProgressIncreased, this, [this] { InitIcon(); });
    // The timer is hidden until the time is known.
    _subscriptions.When(GameState::Instance().Get<TimeController>().OnBecomeAvailable, this,
                        [this] { UpdateView(); });
}

void SubscribersEventUI::UpdateView() {
    const auto event = SubscribersEventManager::Instance();
    Owner().SetActive(event && event->IsEventOn());
    ShowTimer();
    InitIcon();
    InitTimer();
}

// Gifts can be collected after the event's time, so the icon may be shown without the timer.
void SubscribersEventUI::ShowTimer() {
    const auto event = SubscribersEventManager::Instance();
    Timer->Owner().SetActive(event && !event->RemainingTime().IsZero());
}

void SubscribersEventUI::InitIcon() {
    const auto event = SubscribersEventManager::Instance();
    const bool isWaiting = event && event->HasUnrewardedProgress();
    RewardIcon->Owner().SetActive(isWaiting);
    if (!isWaiting) {
        if (_initialTimerPosition) Timer->Owner().SetLocalPosition(*_initialTimerPosition);
        return;
    }
    const int32_t step = event->CurrentStep();
    if (AssetsHolder) RewardIcon->SetSprite(AssetsHolder->GetRewardSprite(step));
    const auto place = std::ranges::find(TextPositions, event->GetRewardTypeFromStep(step),
                                         &SubsEventUiTextPositionInfo::Type);
    Timer->Owner().SetLocalPosition(place == TextPositions.end() ? Engine::Vec3() : place->Position);
}

void SubscribersEventUI::InitTimer() {
    Timer->OnTimerUpdated = {this, &SubscribersEventUI::ShowTimer};
    if (const auto event = SubscribersEventManager::Instance())
        Timer->Setup(event->RemainingTime(), 2, TimePrecision::Minutes, 1);
}

void SubscribersEventUI::SetupStartTime() {
    StartTime = SubscribersEventManager::Instance() ? SubscribersEventManager::Instance()->StartTime()
                                                    : Engine::DateTime();
}

// ---- The mark on the icon

void SubscribersEventUIAttention::Created() {
    _subscriptions.When<Window_Hide>(this, &SubscribersEventUIAttention::OnEventWindowHidden);
    _subscriptions.When(SubscribersEventManager::Sc().OnEventProgressIncreased, this,
                        [this] { InitAttention(); });
    if (const auto event = SubscribersEventManager::Instance())
        _subscriptions.When(event->OnEventStarted, this, [this] { InitAttention(); });
    _subscriptions.When(GameState::Instance().Get<TimeController>().OnBecomeAvailable, this,
                        [this] { InitAttention(); });
    InitAttention();
}

void SubscribersEventUIAttention::InitAttention() {
    const auto event = SubscribersEventManager::Instance();
    Owner().SetActive(event && event->IsEventActive() && event->CurrentStep() > event->LastShownStep());
}

void SubscribersEventUIAttention::OnEventWindowHidden(const Window_Hide& e) {
    if (e.WindowController && e.WindowController->Get<SubscribersEventWindow>()) InitAttention();
}

// ---- Before a level

void SubscribersEventProgressWidget::Describe(Engine::Fields<SubscribersEventProgressWidget>& f) {
    PARTS(f, Button, ProgressBar, ProgressBarText, TimerView, SubscriberView, RewardView);
    f.Value("assets_holder", &SubscribersEventProgressWidget::AssetsHolder);
}

bool SubscribersEventProgressWidget::TryInit() {
    const auto event = SubscribersEventManager::Instance();
    const bool isShown = event && event->IsEventOn() && !SubscribersEventManager::Sc().HasEventTimePassed();
    Owner().SetActive(isShown);
    if (!isShown) return false;
    _subscriptions.End();
    _subscriptions.When(event->OnEventCompleted, this, &SubscribersEventProgressWidget::Deinit);

    // After the last step there is no next one to count towards.
    const int32_t current = event->CurrentStep();
    const int32_t from = current == event->StepsAmount() - 1 ? current - 1 : current;
    const int32_t won = event->GetProgressAtStep(from), needed = event->GetWinsBetweenSteps(from, from + 1);
    ProgressBar->SetProgress(needed > 0 ? static_cast<float>(won) / static_cast<float>(needed) : 1);
    ProgressBarText->SetText(Engine::Format("{0}/{1}", won, needed));
    // The timer gets the event's end, as the remaining time may not be known yet.
    TimerView->Setup(SubscribersEventManager::Sc().CurrentEventInfo()->EndTime, 1, TimePrecision::Minutes, 1);
    if (AssetsHolder) {
        RewardView->SetSprite(AssetsHolder->GetRewardSprite(from + 1));
        SubscriberView->SetSprite(AssetsHolder->GetSubscriberSprite(from + 1));
    }
    Button->RemoveAllAndAddListener([] { OpenWindow(true); });
    return true;
}

void SubscribersEventProgressWidget::Deinit() {
    Button->RemoveAllListeners();
    Owner().SetActive(false);
}

}  // namespace Zadodir
