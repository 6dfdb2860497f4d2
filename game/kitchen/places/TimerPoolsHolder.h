// Keeps the timers that appear over cooking places ready for use, in one pool for each `TimerType`.
#pragma once

#include <map>

#include "game/kitchen/places/CookingTimerView.h"

namespace Zadodir {

class PoolTimerView final : public Pool<CookingTimerView> {};

class TimerPoolsHolder final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> ParentForControllers;  // the parent of the CookingTimerHolders

    // `timerCounts` is the number of recipes with each type of timer; each pool starts with three times as many timers.
    // Throws when two templates have the same type.
    void InitByObjects(const std::map<TimerType, int>& timerCounts,
                       const std::vector<Engine::Ref<CookingTimerView>>& list);
    Engine::Ref<CookingTimerView> GetTimer(TimerType type, Engine::Ref<Engine::Object> withdrawPlace);

private:
    std::map<TimerType, Engine::Ref<PoolTimerView>> _timersDict;
};

}  // namespace Zadodir
