#include "game/kitchen/places/CookingTimerView.h"

#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ProgressBar.h"

namespace Zadodir {

Engine::Ref<BaseAnimationWrapper> CookingTimerView::Animation() const {
    return Owner().GetBelow<BaseAnimationWrapper>();
}

void CookingTimerView::TryStartTimerAnimation(const TimerState&) {}

}  // namespace Zadodir
