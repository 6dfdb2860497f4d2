// What the player's documents hold of an event.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseState.h"
#include "game/core/time/KeptAside.h"

namespace Zadodir {

// The one that runs.
template <class TStateEnum>
struct BaseEventState {
    std::string EventId;
    Engine::DateTime StartTime;  // when it began for the player
    TStateEnum CurrentState = TStateEnum::Invalid;

    static void Describe(Engine::Fields<BaseEventState>& f) {
        f.Value("EventId", &BaseEventState::EventId);
        f.Value("StartTime", &BaseEventState::StartTime);
        f.Value("CurrentState", &BaseEventState::CurrentState);
    }
};

// One that the clock has ended, or that is still to come.
template <class TEventState, class TEventInfo>
struct EventAside {
    static constexpr size_t MostAsides = 3;

    std::shared_ptr<TEventState> EventState;
    std::shared_ptr<TEventInfo> EventInfo;

    bool RunsAt(Engine::DateTime now) const {
        return EventState && EventInfo && EventInfo->StartTime <= now && now <= EventInfo->EndTime;
    }
    int Worth() const { return 0; }  // the oldest goes
    static void Describe(Engine::Fields<EventAside>& f) {
        f.Value("EventState", &EventAside::EventState);
        f.Value("EventInfo", &EventAside::EventInfo);
    }
};

template <class TEventState, class TEventInfo>
class BaseEventControllerState : public BaseState {
public:
    std::shared_ptr<TEventState> EventState;  // none while none runs
    std::shared_ptr<TEventInfo> EventInfo;    // of that one, with which it ends, be it in the config or not
    std::vector<std::string> FinishedEvents;  // oldest first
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
