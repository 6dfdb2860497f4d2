#include "game/kitchen/places/TimerPoolsHolder.h"

#include "framework/utils/Collections.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;

void TimerPoolsHolder::InitByObjects(const std::map<TimerType, int>& timerCounts,
                                     const std::vector<Ref<CookingTimerView>>& list) {
    ParentForControllers = Object::Create("InGameParentForControllers", &Owner());
    for (const Ref<CookingTimerView>& prefab : list) {
        Ref<PoolTimerView>& pool = _timersDict[prefab->Type];
        if (pool)
            throw Engine::Error("Two templates are timers of the type " + Engine::EnumName(prefab->Type));
        pool = &Object::Create("TimerPool_" + prefab->Owner().Name(), &Owner())->Add<PoolTimerView>();
        pool->Initialize(prefab, 3 * Tarvik::GetOrDefault(timerCounts, prefab->Type), true);
    }
}

Ref<CookingTimerView> TimerPoolsHolder::GetTimer(TimerType type, Ref<Object> withdrawPlace) {
    auto pool = _timersDict.find(type);
    if (pool == _timersDict.end())
        throw Engine::Error("The kitchen has no timers of the type " + Engine::EnumName(type));
    return pool->second->GetItem(withdrawPlace);
}

}  // namespace Zadodir
