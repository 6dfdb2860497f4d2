/*
 * Looks up the pools below its own object at each call and starts the pool of flying orders once.
 */
#include "game/kitchen/places/KitchenPoolsHolder.h"

#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/TimerPoolsHolder.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;

Ref<FoodPoolsHolder> KitchenPoolsHolder::FoodPoolsHolder() const {
    return Owner().GetBelow<Zadodir::FoodPoolsHolder>(Inactive::Include);
}
Ref<TimerPoolsHolder> KitchenPoolsHolder::TimerPoolsHolder() const {
    return Owner().GetBelow<Zadodir::TimerPoolsHolder>(Inactive::Include);
}
Ref<FlyingOrdersPool> KitchenPoolsHolder::FlyingOrdersPool() const {
    return Owner().GetBelow<Zadodir::FlyingOrdersPool>(Inactive::Include);
}

void KitchenPoolsHolder::Init(KitchenStarter& starter) {
    // If the starter has no such pool yet, _isInit stays false, so a later call can still do the
    // work.
    if (_isInit || !starter.FlyingOrdersPool) return;
    _isInit = true;
    starter.FlyingOrdersPool->Init(&starter);
}

}  // namespace Zadodir
