// Counts down to a time of the game's clock: "1d 5h".
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/object/Component.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/core/locale/TextId.h"
#include "game/core/locale/TimeTexts.h"

namespace Engine {
class Text;
}

namespace Zadodir {

class TimerView : public Engine::Component {
public:
    Engine::Ref<Engine::Text> Text;
    TextId UnknownText;                 // shown until the game's time is known; none: an empty text
    Engine::Callback<> OnTimerUpdated;  // called after each update of the countdown

    // Both Setup functions return whether the game's time is known. With TimePrecision::Seconds the text is
    // updated every second, otherwise every `updateInterval` seconds. The first countdown decides this for
    // the later ones.
    bool Setup(Tarvik::TimeDelta interval, int fieldsToShow, TimePrecision precision = TimePrecision::Seconds,
               float updateInterval = 60);
    bool Setup(Engine::DateTime endTime, int fieldsToShow, TimePrecision precision = TimePrecision::Seconds,
               float updateInterval = 60);

    static void Describe(Engine::Fields<TimerView>& f);

    void Enabled() override;
    void Disabled() override;
    void FocusChanged(bool focused) override;

private:
    bool TrySetupView();
    void UpdateString();
    void StartUpdater();
    void OnTimeBecomeAvailable();
    void OnLanguageChanged();

    bool _isSetup = false;
    Engine::DateTime _expirationTime;
    int _fieldsToShow = 0;
    TimePrecision _precision = TimePrecision::Seconds;
    float _updateInterval = 60;
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> _intervalAsyncUpdater;
    Tarvik::Subscriptions _subscriptions, _timeToCome;
};

}  // namespace Zadodir
