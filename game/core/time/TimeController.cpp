#include "game/core/time/TimeController.h"

#include "engine/time/Clock.h"
#include "framework/utils/TimeDelta.h"
#include "game/cloud/BrainCloudTimeController.h"
#include "game/core/configs/Configs.h"
#include "game/core/device/NetworkController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Engine::Clock;
using Engine::DateTime;

namespace {

// A saved time after this year is replaced by the device's time, as dates end with the year 9999.
constexpr int LastYear = 9998;
int64_t Ticks(double seconds) {
    return static_cast<int64_t>(seconds * Engine::TicksPerSecond);
}

// The clock without a cloud or a network.
class LocalTimeCtrl final : public ITimeCtrl {
public:
    explicit LocalTimeCtrl(std::shared_ptr<TimeControllerState> state) : _state(std::move(state)) {
        if (!Configs::Current().EnableCloud || _state->LastTime == DateTime())
            _state->LastTime = Clock::Current().Utc();
    }
    bool IsAvailable() const override { return true; }
    bool IsUnavailable() const override { return false; }
    DateTime ServerTime() const override { return _state->LastTime; }
    DateTime InterpolatedTime() const override { return _state->LastTime; }
    void Update() override {
        const double now = Clock::Current().RealTime();
        _state->LastTime = _state->LastTime + Ticks(now - std::exchange(_updated, now));
    }
    void Pass(int64_t ticks) override { _state->LastTime = _state->LastTime + ticks; }
    void Reset() override {}

private:
    std::shared_ptr<TimeControllerState> _state;
    double _updated = Clock::Current().RealTime();
};

class BcTimeControllerWrapper final : public ITimeCtrl {
public:
    explicit BcTimeControllerWrapper(std::shared_ptr<TimeControllerState> state)
        : _state(std::move(state)), _clock(StartTime(*_state)) {}

    bool IsAvailable() const override { return _clock.IsAvailable(); }
    bool IsUnavailable() const override { return _clock.IsUnavailable(); }
    DateTime ServerTime() const override { return _clock.ServerTime(); }
    DateTime InterpolatedTime() const override { return _clock.InterpolatedTime(); }
    void Update() override { _state->LastTime = _clock.InterpolatedTime(); }
    void Pass(int64_t ticks) override { _clock.Pass(ticks); }
    void Reset() override { _clock.Reset(); }

private:
    static DateTime StartTime(TimeControllerState& state) {
        if (state.LastTime == DateTime()) state.LastTime = Clock::Current().Utc();
        return state.LastTime;
    }

    std::shared_ptr<TimeControllerState> _state;
    BrainCloudTimeController _clock;
};

}  // namespace

void TimeControllerState::Describe(Engine::Fields<TimeControllerState>& f) {
    f.Base<BaseState>();
    f.Value("TimeCheatOffset", &TimeControllerState::TimeCheatOffset);
    f.Value("LastTime", &TimeControllerState::LastTime);
    f.Value("LastLoginTime", &TimeControllerState::LastLoginTime);
}

// ---- Asking ------------------------------------------------------------------------------------------

DateTime TimeController::ServerTime() const {
    return _source ? _source->ServerTime() + Ticks(TimeCheatOffsetInSeconds()) : _interpolatedTime;
}
DateTime TimeController::CleanInterpolatedTime() const {
    return _source ? _source->InterpolatedTime() : _interpolatedTime;
}

int TimeController::TimeZoneHoursOffset() const {
    double hours =
        static_cast<double>(Clock::Current().LocalMinusUtcTicks()) / static_cast<double>(Ticks(3600));
    return static_cast<int>(std::nearbyint(hours));
}

int64_t TimeController::InterpolatedDay() const {
    return Tarvik::TimeUtils::GetDateTimeDay(_interpolatedTime);
}
int64_t TimeController::TimeZoneInterpolatedDay() const {
    return Tarvik::TimeUtils::GetDateTimeDay(_timeZoneTime);
}

double TimeController::DaysFromLastLogin() const {
    if (State->LastLoginTime == Engine::DateTime()) return 0;  // it isn't known when the game was last played
    return static_cast<double>(State->LastTime - State->LastLoginTime) /
           static_cast<double>(Engine::TicksPerDay);
}

bool TimeController::IsNetworkAvailable() const {
    return Owner().Get<NetworkController>().IsAvailable();
}

int TimeController::TimeCheatOffsetInSeconds() const {
    return Configs::IsProd() ? 0 : State->TimeCheatOffset;
}

void TimeController::SetTimeCheatOffsetInSeconds(int seconds) {
    State->TimeCheatOffset = seconds;
    UpdateTimes();
    Owner().Save(false);
}

void TimeController::PassServerTime(double seconds) {
    if (_source) _source->Pass(Ticks(seconds));
    Update();
    Owner().Save(false);
}

// ---- Running -----------------------------------------------------------------------------------------

void TimeController::SetupTimeCtrl() {
    bool cloud = Configs::Current().EnableCloud;
    if (cloud && !_cloudSource) _cloudSource = std::make_shared<BcTimeControllerWrapper>(State);
    if (cloud && IsNetworkAvailable())
        _source = _cloudSource;
    else
        _source = std::make_shared<LocalTimeCtrl>(State);
}

void TimeController::UpdateTimes() {
    if (_source) _interpolatedTime = _source->InterpolatedTime() + Ticks(TimeCheatOffsetInSeconds());
    _timeZoneTime = _interpolatedTime + Ticks(TimeZoneHoursOffset() * 3600.0);
}

void TimeController::PostLoad() {
    StateControllerOf::PostLoad();
    if (State->LastTime.Parts().Year > LastYear) State->LastTime = {};
    State->LastLoginTime = State->LastTime + Ticks(TimeCheatOffsetInSeconds());
    SetupTimeCtrl();
    UpdateTimes();
    // Subscribed after the cloud's clock, which must know the new time before OnLogin is called.
    _subscriptions.When<BrainCloudLoginSuccess>(this, &TimeController::OnLogin);
}

void TimeController::OnLogin() {
    SetupTimeCtrl();
    Update();
    if (IsAvailable()) OnBecomeAvailable.Fire();
}

void TimeController::Update() {
    if (_source) _source->Update();
    UpdateTimes();
}

void TimeController::OnAppFocus(bool inFocus) {
    StateControllerOf::OnAppFocus(inFocus);
    if (inFocus) Update();
}

// Updates the time at once, as DailyRewardManager asks for it when the pause has ended.
void TimeController::OnAppPause(bool inPause) {
    StateControllerOf::OnAppPause(inPause);
    if (!inPause) Update();
}

void TimeController::Reset() {
    StateControllerOf::Reset();
    for (auto* source : {&_source, &_cloudSource})
        if (*source) (*source)->Reset();
    _cloudSource.reset();
}

}  // namespace Zadodir
