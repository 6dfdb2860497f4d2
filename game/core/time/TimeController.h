// The game's clock, for what takes real hours and days. It follows the servers' time when that is known.
#pragma once

#include <memory>

#include "engine/core/DateTime.h"
#include "framework/events/Subscriptions.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class TimeControllerState final : public BaseState {
public:
    int32_t TimeCheatOffset = 0;  // seconds that testers have added to the clock; ignored for players
    Engine::DateTime LastTime;
    Engine::DateTime LastLoginTime;  // when the progress was last saved before it was loaded

    static void Describe(Engine::Fields<TimeControllerState>& f);
};

// A source of the game's time: the cloud's clock or the local one.
class ITimeCtrl {
public:
    virtual ~ITimeCtrl() = default;
    virtual bool IsAvailable() const = 0;
    virtual bool IsUnavailable() const = 0;
    virtual Engine::DateTime ServerTime() const = 0;
    virtual Engine::DateTime InterpolatedTime() const = 0;
    virtual void Update() = 0;
    virtual void Pass(int64_t ticks) = 0;  // advances this clock by `ticks`
    virtual void Reset() = 0;
};

class TimeController final : public StateControllerOf<TimeControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    Tarvik::EventBus<> OnBecomeAvailable;  // fired after a login if IsAvailable()

    bool IsAvailable() const { return _source && _source->IsAvailable(); }
    bool IsUnavailable() const { return _source && _source->IsUnavailable(); }
    Engine::DateTime ServerTime() const;
    // The game's present time, updated every frame.
    Engine::DateTime InterpolatedTime() const { return _interpolatedTime; }
    Engine::DateTime CleanInterpolatedTime() const;  // without the seconds that testers have added
    Engine::DateTime TimeZoneTime() const { return _timeZoneTime; }
    void SetTimeZoneTime(Engine::DateTime time) { _timeZoneTime = time; }
    int TimeZoneHoursOffset() const;
    int64_t InterpolatedDay() const;  // whole days since 1970
    int64_t TimeZoneInterpolatedDay() const;
    Engine::DateTime LastSavedTime() const { return State->LastTime; }
    double DaysFromLastLogin() const;
    bool HasValidState() const { return State != nullptr; }
    bool IsNetworkAvailable() const;

    int TimeCheatOffsetInSeconds() const;
    void SetTimeCheatOffsetInSeconds(int seconds);
    void AddDays(int n) { AddSeconds(n * 86400); }
    void AddHours(int n) { AddSeconds(n * 3600); }
    void AddMinutes(int n) { AddSeconds(n * 60); }
    void AddSeconds(int n) { SetTimeCheatOffsetInSeconds(TimeCheatOffsetInSeconds() + n); }
    // For scenarios and tests that let the servers' time pass.
    void PassServerTime(double seconds);

    void PostLoad() override;
    void Update() override;
    void Reset() override;
    void OnAppFocus(bool inFocus) override;
    void OnAppPause(bool inPause) override;

private:
    void SetupTimeCtrl();
    void UpdateTimes();
    void OnLogin();

    std::shared_ptr<ITimeCtrl> _source;
    std::shared_ptr<ITimeCtrl> _cloudSource;  // also learns the time from logins while it isn't `_source`
    Engine::DateTime _interpolatedTime{{.Year = 2022, .Month = 5, .Day = 15, .Hour = 8}};
    Engine::DateTime _timeZoneTime;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
