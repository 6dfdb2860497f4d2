// Base of the records in which each kind of limited-time event saves the running event and the ended ones.
#pragma once

#include "engine/core/DateTime.h"
#include "game/core/state/BaseState.h"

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

template <class TEventState, class TEventInfo>
class BaseEventControllerState : public BaseState {
public:
    std::shared_ptr<TEventState> EventState;
    // The running event's record in the config, kept even if the config drops the event.
    std::shared_ptr<TEventInfo> EventInfo;
    std::vector<std::string> FinishedEvents;  // ids, the oldest first

    static void Describe(Engine::Fields<BaseEventControllerState>& f) {
        f.template Base<BaseState>();
        f.Value("EventState", &BaseEventControllerState::EventState);
        f.Value("EventInfo", &BaseEventControllerState::EventInfo);
        f.List("FinishedEvents", &BaseEventControllerState::FinishedEvents);
    }
};

}  // namespace Zadodir
