// Holds a pool of cooking timers for each type.
#pragma once

#include <map>

#include "game/kitchen/places/CookingTimerView.h"

namespace Zadodir {

class PoolTimerView final : public Pool<CookingTimerView> {};

class TimerPoolsHolder final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> ParentForControllers;  // parent of the pools

    // `timerCounts` says how many timers of each type are made in advance. Throws when two templates have the same
    // type.
    void InitByObjects(const std::map<TimerType, int>& timerCounts,
                       const std::vector<Engine::Ref<CookingTimerView>>& list);
    Engine::Ref<CookingTimerView> GetTimer(TimerType type, Engine::Ref<Engine::Object> withdrawPlace);

private:
    std::map<TimerType, Engine::Ref<PoolTimerView>> _timersDict;
};

}  // namespace Zadodir
