// The kitchen's cooking timers, a pool for each type.
#pragma once

#include <map>

#include "game/kitchen/places/CookingTimerView.h"

namespace Zadodir {

class PoolTimerView final : public Pool<CookingTimerView> {};

class TimerPoolsHolder final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> ParentForControllers;  // the timers' holders gather below it

    // How many places have timers of a type says how many are made ahead. Throws when two templates have one type.
    void InitByObjects(const std::map<TimerType, int>& timerCounts,
                       const std::vector<Engine::Ref<CookingTimerView>>& list);
    Engine::Ref<CookingTimerView> GetTimer(TimerType type, Engine::Ref<Engine::Object> withdrawPlace);

private:
    std::map<TimerType, Engine::Ref<PoolTimerView>> _timersDict;
};

}  // namespace Zadodir
