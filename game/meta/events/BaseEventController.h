// Base of the controllers for limited-time events, one for each kind. The config lists the events with their
// start and end; at most one of a kind runs at a time. A kind of event lists its types in a struct:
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
    // An `EventInfoRef` to a record in `Config` keeps the whole config alive.
    using EventInfoRef = std::shared_ptr<const TEventInfo>;

    static constexpr size_t HistoryLength = 10;
    static constexpr float UpdateInterval = 1;  // seconds
    // `PostLoad` doesn't download the events' bundles yet if the player is this many levels or more short of
    // `OpenLevel`.
    static constexpr int32_t LevelsBeforeContent = 20;

    Tarvik::EventBus<TStateEnum> OnEventStateChanged;

    explicit BaseEventController(GameState& owner) : Base(owner) {}

    // ---- Events
    virtual bool IsUnlocked() const {
        return EventSurroundings::FinishedLevels(this->Owner()) >= OpenLevel();
    }
    bool IsAvailable() const { return IsUnlocked() && EventSurroundings::HasTime(this->Owner()); }
    virtual bool IsEventActive() const { return IsEventOn() && EventSurroundings::HasTime(this->Owner()); }
    // Unlike `IsEventActive`, also true while the time isn't known, so that wins still count.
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

    // ---- Times
    // Whether the event runs `marginSec` seconds from now; false while the time isn't known.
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
    bool HasEventTimePassed() const {
        const EventInfoRef info = CurrentEventInfo();
        return info && EventSurroundings::HasTime(this->Owner()) &&
               EventSurroundings::IsOver(this->Owner(), *info);
    }
    // Also true if no event is active, or the time isn't known.
    bool IsEventTimeEnded() const { return GetRemainingTime().IsZero(); }
    bool IsEventAlreadyFinished(const std::string& eventName) const {
        return !eventName.empty() && std::ranges::count(this->State->FinishedEvents, eventName) > 0;
    }
    // The first event of the config that runs now, isn't finished, and meets `condition`.
    // An event longer than `margin` is found from `margin` before its start until `margin` before its end.
    template <class Condition = bool (*)(const TEventInfo&)>
    EventInfoRef FindEventToStart(
        Tarvik::TimeDelta margin = {},
        const Condition& condition = [](const TEventInfo&) { return true; }) const {
        for (const TEventInfo& info : Events())
            if (IsEventInTime(&info, info.GetDuration() > margin ? margin.Sec() : 0) &&
                !IsEventAlreadyFinished(info.Id) && condition(info))
                return EventInfoRef(Config, &info);
        return nullptr;
    }
    virtual EventInfoRef GetEventToStart() const { return FindEventToStart(); }

    // ---- Bundles
    // The bundles that all events of this kind need. `GetBundlesForEvent` can add those of the running event.
    virtual std::vector<std::string> EventBundles() const = 0;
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

    // ---- For the publisher's statistics, which take dates without a time of day
    std::string GetStartTime() const {  // the day of the report, not of the event's start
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

    // ---- The running event
    void BeginEvent(const TEventInfo& info, TStateEnum state) {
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
    void UpdateEvent() {
        if (!IsAvailable()) return;
        if (IsEventActive())
            UpdateActiveEvent();
        else
            TryStartEvent();
    }

    // ---- Called by GameState
    void Init() override {
        Base::Init();
        ReloadCurrentConfig();
    }
    void TryRefreshConfig() override {
        Base::TryRefreshConfig();
        ReloadCurrentConfig();
    }
    // Creates `Updater`, which derived classes start in their own `PostLoad`.
    void PostLoad() override {
        Base::PostLoad();
        BundleLoader = EventSurroundings::MakeBundleLoader();
        _subscriptions.template When<NetworkReachabilityChanged>(this,
                                                                 &BaseEventController::OnNetworkChanged);
        if (!Events().empty() &&
            EventSurroundings::FinishedLevels(this->Owner()) > OpenLevel() - LevelsBeforeContent)
            DownloadEventContent();
        UpdateEventInfo();
        // An event can't go on if neither the save nor the config has its record.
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
    // Copies changes of the config to the running event. An event that the config no longer lists keeps its
    // old record.
    virtual void UpdateEventInfo() {
        const EventInfoRef listed =
            GetCurrentEventState() ? GetEventInfo(GetCurrentEventState()->EventId) : nullptr;
        if (listed) this->State->EventInfo = std::make_shared<TEventInfo>(*listed);
    }
    // Called when the game or its config is loaded, and can finish the saved event. Only with `canCleanup`
    // does it grant rewards that the player hasn't collected.
    virtual void CheckCurrentEvent(bool canCleanup) = 0;
    virtual bool IsEventInActiveState() const = 0;
    virtual void UpdateActiveEvent() = 0;
    virtual void TryStartEvent() = 0;

    void FinishEvent() {
        if (!GetCurrentEventState()) return;
        const UnsaveGroup together = this->Owner().BeginGroupSave();
        ChangeEventState(TStateEnum::Completed);
        RemoveCurrentEvent();
    }
    void RemoveCurrentEvent() {
        if (!GetCurrentEventState()) return;
        const std::string& id = GetCurrentEventState()->EventId;
        if (!IsEventAlreadyFinished(id)) this->State->FinishedEvents.push_back(id);
        this->State->EventState = nullptr;
        this->State->EventInfo = nullptr;
        this->Owner().Save(false);
    }

    std::shared_ptr<const TConfig> Config = std::make_shared<TConfig>();
    std::unique_ptr<BundleDownloadManager> BundleLoader;
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> Updater;

private:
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
