#include "game/ads/AdSystemPopupCommonAnimation.h"

#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

void AdSystemPopupCommonAnimation::Describe(Engine::Fields<AdSystemPopupCommonAnimation>& f) {
    PARTS(f, Animation);
}

void AdSystemPopupCommonAnimation::Show() {
    TweenHelper::ResetSequence(_seq);
    _seq = Animation->GetShowSequence();
}

void AdSystemPopupCommonAnimation::Hide(Engine::Callback<> onAfterHideCallback) {
    TweenHelper::ResetSequence(_seq);
    _seq = Animation->GetHideSequence();
    if (onAfterHideCallback) _seq.Call(std::move(onAfterHideCallback));
}

}  // namespace Zadodir
