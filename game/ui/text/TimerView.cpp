/*
 * Shows the time left until a fixed end time and refreshes it at an interval. Both Setup functions
 * store their values and end in TrySetupView, which starts the countdown if the game's time is
 * known, and otherwise shows a substitute text and waits for the time. Enabling, a regained focus
 * and a change of language lead to the same method, so it must bear being called again. Disabled
 * stops the updater and the subscriptions but keeps the stored values, from which Enabled resumes.
 */
#include "game/ui/text/TimerView.h"

#include "engine/text/Text.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

void TimerView::Describe(Engine::Fields<TimerView>& f) {
    PARTS(f, Text);
    f.Value("unknown", &TimerView::UnknownText);
}

void TimerView::Enabled() {
    _subscriptions.When<Settings_LanguageChanged>(this, &TimerView::OnLanguageChanged);
    TrySetupView();
}

void TimerView::Disabled() {
    _subscriptions.End();
    _timeToCome.End();
    if (_intervalAsyncUpdater) _intervalAsyncUpdater->Stop();
}

void TimerView::FocusChanged(bool focused) {
    // Refreshes at once, as the next regular update may be up to a whole interval away.
    if (focused && _isSetup) TrySetupView();
}

void TimerView::OnLanguageChanged() {
    if (_isSetup) TrySetupView();
}

bool TimerView::Setup(Tarvik::TimeDelta interval, int fieldsToShow, TimePrecision precision,
                      float updateInterval) {
    // The interval becomes a fixed end time here, so disabling and enabling the view later does
    // not restart the countdown.
    return Setup(GameState::Instance().Get<TimeController>().InterpolatedTime() + interval.Span, fieldsToShow,
                 precision, updateInterval);
}

bool TimerView::Setup(Engine::DateTime endTime, int fieldsToShow, TimePrecision precision,
                      float updateInterval) {
    _expirationTime = endTime;
    _fieldsToShow = fieldsToShow;
    _precision = precision;
    _updateInterval = updateInterval;
    _isSetup = true;
    return TrySetupView();
}

bool TimerView::TrySetupView() {
    if (_isSetup && GameState::Instance().Get<TimeController>().IsAvailable()) {
        UpdateString();
        // On an inactive view only the text is written; Enabled starts the updater later.
        if (IsActive()) StartUpdater();
        return true;
    }
    Text->SetText(_isSetup && UnknownText.IsValid() ? LocaleController::Translate(UnknownText.Value()) : "");
    if (_isSetup)
        _timeToCome.When(GameState::Instance().Get<TimeController>().OnBecomeAvailable, this,
                         &TimerView::OnTimeBecomeAvailable);
    return false;
}

void TimerView::OnTimeBecomeAvailable() {
    // Ended before the new try, because TrySetupView subscribes again if the time is still
    // unknown.
    _timeToCome.End();
    TrySetupView();
}

void TimerView::UpdateString() {
    // A negative rest is shown as zero. The updater is not stopped there, so OnTimerUpdated can
    // still be called after the end.
    const int64_t left = _expirationTime - GameState::Instance().Get<TimeController>().InterpolatedTime();
    Text->SetText(
        GetTimeString(Tarvik::TimeDelta::FromSpan(std::max<int64_t>(left, 0)), _fieldsToShow, _precision));
    OnTimerUpdated();
}

void TimerView::StartUpdater() {
    if (!_intervalAsyncUpdater)
        _intervalAsyncUpdater = std::make_unique<Tarvik::IntervalAsyncUpdater>(
            Engine::Callback<>(this, &TimerView::UpdateString),
            _precision == TimePrecision::Seconds ? 1 : _updateInterval);
    // A running updater is left alone, so repeated calls do not disturb its rhythm.
    if (!_intervalAsyncUpdater->IsActive()) _intervalAsyncUpdater->Start();
}

}  // namespace Zadodir
