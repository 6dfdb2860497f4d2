// What all limited-time events have in common: they come from a config, run from one time to another, and one of a kind
// at a time. A kind of event names its records once:
//
//     struct StrikeEvent {
//         using Config = StrikeEventConfig;
//         using ControllerState = StrikeEventControllerState;
//         using EventState = StrikeEventState;
//         using StateEnum = StrikeEventStateEnum;
//         using LocalState = BaseState;
//         static constexpr const char* ActivityId = "Strike";
//     };
//     class StrikeEventController final : public BaseEventController<StrikeEvent> { … };
#pragma once

#include <algorithm>

#include "framework/app/AsyncUpdater.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventBus.h"
#include "framework/events/Subscriptions.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/BaseEventState.h"
#include "game/meta/events/EventSurroundings.h"

namespace Zadodir {

template <class TEvent>
class BaseEventController
    : public StateControllerOf<typename TEvent::ControllerState, typename TEvent::LocalState> {
    using Base = StateControllerOf<typename TEvent::ControllerState, typename TEvent::LocalState>;

public:
    using TConfig = typename TEvent::Config;
    using TEventInfo = typename TConfig::EventInfo;
    using TEventState = typename TEvent::EventState;
    using TStateEnum = typename TEvent::StateEnum;
    using EventInfoRef = std::shared_ptr<const TEventInfo>;  // keeps its config; or none

    static constexpr size_t HistoryLength = 10;
    static constexpr float UpdateInterval = 1;          // seconds
    static constexpr int32_t LevelsBeforeContent = 20;  // the bundles come so long before the first event

    Tarvik::EventBus<TStateEnum> OnEventStateChanged;

    explicit BaseEventController(GameState& owner) : Base(owner) {}

    // ---- What there is
    virtual bool IsUnlocked() const {
        return EventSurroundings::FinishedLevels(this->Owner()) >= OpenLevel();
    }
    bool IsAvailable() const { return IsUnlocked() && EventSurroundings::HasTime(this->Owner()); }
    virtual bool IsEventActive() const { return IsEventOn() && EventSurroundings::HasTime(this->Owner()); }
    // Though nobody may know the time: what the player wins counts all the same.
    bool IsEventOn() const { return IsUnlocked() && HasActiveEventInState(); }
    bool HasActiveEventInState() const { return CurrentEventInfo() && IsEventInActiveState(); }
    int32_t OpenLevel() const { return Config->MinimumLevel; }
    const std::vector<TEventInfo>& Events() const { return Config->Events; }
    const std::shared_ptr<TEventState>& GetCurrentEventState() const { return this->State->EventState; }
    EventInfoRef CurrentEventInfo() const {
        return GetCurrentEventState() ? this->State->EventInfo : nullptr;
    }
    EventInfoRef GetEventInfo(const std::string& eventName) const {
        if (eventName.empty()) return nullptr;
        auto found = std::ranges::find(Events(), eventName, [](const TEventInfo& e) { return e.Id; });
        return found == Events().end() ? nullptr : EventInfoRef(Config, &*found);
    }

    // ---- When
    // As it would be so many seconds from now.
    bool IsEventInTime(const TEventInfo* info, float marginSec = 0) const {
        return info && EventSurroundings::IsInTime(this->Owner(), *info, marginSec);
    }
    bool IsEventInTime(const EventInfoRef& info, float marginSec = 0) const {
        return IsEventInTime(info.get(), marginSec);
    }
    Tarvik::TimeDelta GetRemainingTime() const {
        return IsEventActive() ? EventSurroundings::TimeLeft(this->Owner(), *CurrentEventInfo())
                               : Tarvik::TimeDelta();
    }
    // For sure: where nobody knows the time, or has set the clock back, it goes on.
    bool HasEventTimePassed() const {
        const EventInfoRef info = CurrentEventInfo();
        return info && EventSurroundings::HasTime(this->Owner()) &&
               EventSurroundings::IsOver(this->Owner(), *info);
    }
    // Also when none is active, or nobody knows the time.
    bool IsEventTimeEnded() const { return GetRemainingTime().IsZero(); }
    bool IsEventAlreadyFinished(const std::string& eventName) const {
        return !eventName.empty() && std::ranges::count(this->State->FinishedEvents, eventName) > 0;
    }
    bool IsEventKeptAside(const std::string& eventName) const {
        return std::ranges::any_of(this->State->Asides, [&](const auto& aside) {
            return aside.EventState && aside.EventState->EventId == eventName;
        });
    }
    // The first in the config that is on and that the player hasn't finished. Whatever lasts longer than the margin begins so
    // much earlier, and isn't begun any more so much before its end.
    template <class Condition = bool (*)(const TEventInfo&)>
    EventInfoRef FindEventToStart(
        Tarvik::TimeDelta margin = {},
        const Condition& condition = [](const TEventInfo&) { return true; }) const {
        for (const TEventInfo& info : Events())
            if (IsEventInTime(&info, info.GetDuration() > margin ? margin.Sec() : 0) &&
                !IsEventAlreadyFinished(info.Id) && !IsEventKeptAside(info.Id) && condition(info))
                return EventInfoRef(Config, &info);
        return nullptr;
    }
    virtual EventInfoRef GetEventToStart() const { return FindEventToStart(); }

    // ---- Its pictures
    virtual std::vector<std::string> EventBundles() const = 0;  // that each event of this kind needs
    virtual std::vector<std::string> GetBundlesForEvent() const { return EventBundles(); }
    bool IsEventContentReady() const {
        return std::ranges::all_of(GetBundlesForEvent(), [this](const std::string& name) {
            return BundleLoader && BundleLoader->IsBundleDownloaded(name);
        });
    }
    void DownloadEventContent() {
        _isContentWanted = true;
        if (!BundleLoader) return;
        for (const std::string& name : GetBundlesForEvent()) BundleLoader->DownloadBundle(name);
    }

    // ---- For the publisher's statistics, where dates are days
    std::string GetStartTime() const {  // today
        return CurrentEventInfo() ? EventSurroundings::Today(this->Owner()) : std::string();
    }
    std::string GetEndTime() const {
        const EventInfoRef info = CurrentEventInfo();
        return info ? EventSurroundings::Day(info->EndTime) : std::string();
    }
    void ReportToPublisher(const std::string& statisticsId, const EventSurroundings::Parameters& more = {},
                           const std::string& activityId = TEvent::ActivityId) const {
        EventSurroundings::Report(statisticsId, activityId, GetStartTime(), GetEndTime(), more);
    }

    // ---- Its course
    void BeginEvent(const TEventInfo& info, TStateEnum state) {  // the caller saves and announces it
        auto& event = this->State->EventState;
        event = std::make_shared<TEventState>();
        event->EventId = info.Id;
        event->StartTime = EventSurroundings::Now(this->Owner());
        event->CurrentState = state;
        this->State->EventInfo = std::make_shared<TEventInfo>(info);
    }
    void ChangeEventState(TStateEnum newState) {
        if (!GetCurrentEventState()) return;
        GetCurrentEventState()->CurrentState = newState;
        this->Owner().Save(false);
        OnEventStateChanged.Fire(newState);
    }
    void UpdateEvent() {  // each second
        if (!IsAvailable()) return;
        FollowClock();
        if (IsOfWrongClock() && GetEventToStart()) {
            const UnsaveGroup together = this->Owner().BeginGroupSave();
            HandOverRewards();
            RemoveCurrentEvent();
        }
        if (IsEventActive())
            UpdateActiveEvent();
        else
            TryStartEvent();
    }

    // ---- As GameState drives it
    void Init() override {
        Base::Init();
        ReloadCurrentConfig();
    }
    void TryRefreshConfig() override {
        Base::TryRefreshConfig();
        ReloadCurrentConfig();
    }
    // Whoever derives starts the updater when it has done its own part.
    void PostLoad() override {
        Base::PostLoad();
        BundleLoader = EventSurroundings::MakeBundleLoader();
        _subscriptions.template When<NetworkReachabilityChanged>(this,
                                                                 &BaseEventController::OnNetworkChanged);
        if (!Events().empty() &&
            EventSurroundings::FinishedLevels(this->Owner()) > OpenLevel() - LevelsBeforeContent)
            DownloadEventContent();
        UpdateEventInfo();
        // Older saves keep events that their config had lost. Such a one can't go on, and must not begin anew.
        if (GetCurrentEventState() &&
            (!CurrentEventInfo() || GetCurrentEventState()->CurrentState == TStateEnum::Invalid))
            RemoveCurrentEvent();
        CheckCurrentEvent(false);
        TryClearHistory();
        Updater = std::make_unique<Tarvik::IntervalAsyncUpdater>(
            Engine::Callback<>{this, &BaseEventController::UpdateEvent}, UpdateInterval, true);
    }
    void Reset() override {
        Base::Reset();
        if (Updater) Updater->Stop();
    }

protected:
    virtual void ReloadCurrentConfig() {
        auto newest = Tarvik::IConfigsLoader::Exists()
                          ? Tarvik::IConfigsLoader::Current().template GetLatest<TConfig>()
                          : nullptr;
        if (newest) Config = std::move(newest);
        UpdateEventInfo();
        CheckCurrentEvent(true);
    }
    // What the config says counts for the event that runs, too. One that it doesn't list any more ends as it was.
    virtual void UpdateEventInfo() {
        const EventInfoRef listed =
            GetCurrentEventState() ? GetEventInfo(GetCurrentEventState()->EventId) : nullptr;
        if (listed) this->State->EventInfo = std::make_shared<TEventInfo>(*listed);
    }
    // Brings the saved event in line with config and clock, and ends it only where it may clean up.
    virtual void CheckCurrentEvent(bool canCleanup) = 0;
    virtual bool IsEventInActiveState() const = 0;
    virtual void UpdateActiveEvent() = 0;
    virtual void TryStartEvent() = 0;    // none is active
    virtual void HandOverRewards() = 0;  // all that is due by now, since the event makes way
    // The clock has ended it; when that was wrong, it runs again. Nobody can who was through with it.
    virtual bool CanGoOn() const { return false; }
    virtual void GoOn() {}
    virtual void OnEventTakenUp() {}

    // The player is through with it, and the next one can start.
    void FinishEvent() {
        if (!GetCurrentEventState()) return;
        const UnsaveGroup together = this->Owner().BeginGroupSave();
        ChangeEventState(TStateEnum::Completed);
        RemoveCurrentEvent();
    }
    // Without a word to anybody.
    void RemoveCurrentEvent() {
        if (!GetCurrentEventState()) return;  // a listener has seen to it
        const std::string& id = GetCurrentEventState()->EventId;
        const bool isToCome = IsOfWrongClock();
        if (!isToCome && !IsEventAlreadyFinished(id)) this->State->FinishedEvents.push_back(id);
        if ((isToCome || HasEventTimePassed()) && CanGoOn()) KeepCurrentEventAside();
        this->State->EventState = nullptr;
        this->State->EventInfo = nullptr;
        this->Owner().Save(false);
    }

    std::shared_ptr<const TConfig> Config = std::make_shared<TConfig>();  // always there
    std::unique_ptr<BundleDownloadManager> BundleLoader;                  // from the first load on
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> Updater;

private:
    // It lies days ahead, and is still to come.
    bool IsOfWrongClock() const {
        const EventInfoRef info = CurrentEventInfo();
        return info && EventSurroundings::IsDaysAhead(this->Owner(), *info);
    }
    void KeepCurrentEventAside() {
        KeepAside(this->State->Asides, {this->State->EventState, this->State->EventInfo});
    }
    // What it has ended goes on when it was wrong, and what was still to come then waits for its time.
    void FollowClock() {
        const EventInfoRef info = CurrentEventInfo();
        const Engine::DateTime now = EventSurroundings::Now(this->Owner());
        if (info && info->StartTime <= now) {
            if (now <= info->EndTime && CanGoOn()) GoOn();
            return;
        }
        auto again = TakeUpAgain(this->State->Asides, now);
        if (!again) return;
        const UnsaveGroup together = this->Owner().BeginGroupSave();
        if (info) KeepCurrentEventAside();
        this->State->EventState = again->EventState;
        this->State->EventInfo = again->EventInfo;
        std::erase(this->State->FinishedEvents, again->EventState->EventId);
        UpdateEventInfo();
        OnEventTakenUp();
        GoOn();
        this->Owner().Save(true);
    }
    void TryClearHistory() {
        std::vector<std::string>& finished = this->State->FinishedEvents;
        if (finished.size() > HistoryLength)
            finished.erase(finished.begin(), finished.end() - static_cast<std::ptrdiff_t>(HistoryLength));
    }
    void OnNetworkChanged(const NetworkReachabilityChanged& e) {
        if (e.IsAvailable() && _isContentWanted && !IsEventContentReady()) DownloadEventContent();
    }

    bool _isContentWanted = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
