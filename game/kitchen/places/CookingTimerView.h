// The timer that is drawn over a place while it cooks.
#pragma once

#include "game/core/basics/Pool.h"
#include "game/kitchen/KitchenTypes.h"

namespace Zadodir {

class CookingTimerView final : public PoolItemBase<CookingTimerView> {
public:
    TimerType Type = TimerType::Regular;

    static void Describe(Engine::Fields<CookingTimerView>& f) { f.Value("type", &CookingTimerView::Type); }
};

}  // namespace Zadodir
