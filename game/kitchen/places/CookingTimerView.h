// The timer that is drawn over a place while it cooks.
#pragma once

#include "game/core/basics/Pool.h"
#include "game/kitchen/KitchenTypes.h"
#include "game/kitchen/level/CallbackTimer.h"

namespace Zadodir {

class BaseAnimationWrapper;

class CookingTimerView final : public PoolItemBase<CookingTimerView> {
public:
    TimerType Type = TimerType::Regular;

    Engine::Ref<BaseAnimationWrapper> Animation() const;
    void InitAnimation() {}                                // once, when it is taken
    void TryStartTimerAnimation(const TimerState& state);  // fitted to the time that it has

    static void Describe(Engine::Fields<CookingTimerView>& f) { f.Value("type", &CookingTimerView::Type); }
};

}  // namespace Zadodir
