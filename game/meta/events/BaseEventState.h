// Base of the records in which each kind of limited-time event saves the running event and the ended ones.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseState.h"
#include "game/core/time/KeptAside.h"

namespace Zadodir {

template <class TStateEnum>
struct BaseEventState {
    std::string EventId;
    Engine::DateTime StartTime;  // when the event began for this player
    TStateEnum CurrentState = TStateEnum::Invalid;

    static void Describe(Engine::Fields<BaseEventState>& f) {
        f.Value("EventId", &BaseEventState::EventId);
        f.Value("StartTime", &BaseEventState::StartTime);
        f.Value("CurrentState", &BaseEventState::CurrentState);
    }
};

// An event that is kept aside: the clock has ended it and may be wrong, or the event is still to come.
template <class TEventState, class TEventInfo>
struct EventAside {
    static constexpr size_t MostAsides = 3;

    std::shared_ptr<TEventState> EventState;
    std::shared_ptr<TEventInfo> EventInfo;

    bool RunsAt(Engine::DateTime now) const {
        return EventState && EventInfo && EventInfo->StartTime <= now && now <= EventInfo->EndTime;
    }
    int Worth() const { return 0; }  // all alike, so the one kept longest is dropped when there are too many
    static void Describe(Engine::Fields<EventAside>& f) {
        f.Value("EventState", &EventAside::EventState);
        f.Value("EventInfo", &EventAside::EventInfo);
    }
};

template <class TEventState, class TEventInfo>
class BaseEventControllerState : public BaseState {
public:
    std::shared_ptr<TEventState> EventState;
    // The running event's record in the config, kept even if the config drops the event.
    std::shared_ptr<TEventInfo> EventInfo;
    std::vector<std::string> FinishedEvents;  // ids, the oldest first
    std::vector<EventAside<TEventState, TEventInfo>> Asides;

    static void Describe(Engine::Fields<BaseEventControllerState>& f) {
        f.template Base<BaseState>();
        f.Value("EventState", &BaseEventControllerState::EventState);
        f.Value("EventInfo", &BaseEventControllerState::EventInfo);
        f.List("FinishedEvents", &BaseEventControllerState::FinishedEvents);
        f.Value("Asides", &BaseEventControllerState::Asides);
    }
};

}  // namespace Zadodir
