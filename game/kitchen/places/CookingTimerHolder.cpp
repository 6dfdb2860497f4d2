#include "game/kitchen/places/CookingTimerHolder.h"

#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/places/TimerPoolsHolder.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

void CookingTimerHolder::Describe(Engine::Fields<CookingTimerHolder>& f) {
    f.Value("cooking", &CookingTimerHolder::Cooking);
}

void CookingTimerHolder::PostInit(KitchenStarter& starter) {
    if (!Owner().IsActive()) return;
    if (!Cooking) Cooking = Owner().GetAbove<BaseCookingPlace>();
    if (!Cooking && Owner().Parent()) Cooking = Owner().Parent()->GetBelow<BaseCookingPlace>();
    _pools = starter.TimerPoolsHolder;
    if (_pools && _pools->ParentForControllers) Owner().SetParent(_pools->ParentForControllers);
    if (!Cooking) return;
    Cooking->OnCookingStarted.Subscribe(this, &CookingTimerHolder::OnStarted);
    Cooking->OnCookingUpdate.Subscribe(this, &CookingTimerHolder::OnUpdate);
    Cooking->OnCookingStopped.Subscribe(this, &CookingTimerHolder::OnStopped);
}

void CookingTimerHolder::OnStarted(Engine::Ref<BaseCookingPlace> place) {
    const StateModel* next = place->NextStateModel();
    _type = next ? next->TimerType : TimerType::Regular;
    ReturnTimer();
}

void CookingTimerHolder::OnUpdate(const CookingTimerState& state) {
    if (state.TimerState.Interval <= 0) return;  // there is no time to show
    if (!_view) {
        if (!_pools) return;
        _view = _pools->GetTimer(_type, &Owner());
        _view->InitAnimation();
    } else if (state.TimerState.Time < _time) {
        _view->InitAnimation();  // the timer was restarted
    }
    _time = state.TimerState.Time;
    _view->TryStartTimerAnimation(state.TimerState);
}

// Stops the animation while the place's timer is paused. A tutorial can pause this timer while the game goes on.
void CookingTimerHolder::Step() {
    const Engine::Ref<CallbackTimer> timer = _view && Cooking ? Cooking->Timer() : nullptr;
    const Engine::Ref<BaseAnimationWrapper> animation = timer ? _view->Animation() : nullptr;
    const float interval = timer ? timer->TimerState().Interval : 0;
    if (!animation || !timer->IsActive() || interval <= 0) return;
    const float speed = timer->IsPaused() ? 0 : _view->CalculateRateScale(interval);
    if (animation->TimeScale() != speed) animation->SetupTimeScale(speed);
}

void CookingTimerHolder::OnStopped(const CookingStoppedEvent& e) {
    if (!_view) return;
    Engine::Ref<BaseAnimationWrapper> animation = _view->Animation();
    if (!e.IsTimerEnded || !animation) return ReturnTimer();
    // The animation's end plays at normal speed.
    animation->OnCompleteAnimation.Subscribe(this, &CookingTimerHolder::ReturnTimer);
    animation->SetupTimeScale(1);
}

void CookingTimerHolder::ReturnTimer() {
    if (!_view) return;
    if (Engine::Ref<BaseAnimationWrapper> animation = _view->Animation())
        animation->OnCompleteAnimation.Unsubscribe(this, &CookingTimerHolder::ReturnTimer);
    _view->ReturnToPool();
    _view = nullptr;
}

}  // namespace Zadodir
