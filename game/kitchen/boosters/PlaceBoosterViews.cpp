/*
 * Plays booster animations at the kitchen's cooking places. Init shows the activation, at once or
 * when Booster_Activated arrives, and PostInit listens to the food's state, which leads the
 * derived views to ShowBoost or DisplayBoost. _isAnimationActive is the shared guard: while it is
 * true, ShowBoost starts nothing new and at most notes a looping action for OnAnimationEnd.
 * NoOvercookBoostView also waits for the animation of InstantCookingBoostView, so that the two do
 * not play over each other when food is ready.
 */
#include "game/kitchen/boosters/PlaceBoosterViews.h"

#include "engine/skeleton/SkeletonState.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/places/CookingTimerHolder.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- BaseBoosterView ---------------------------------------------------------------------------------

void BaseBoosterView::Describe(Engine::Fields<BaseBoosterView>& f) {
    PARTS(f, AnimationWrapper);
    f.Value("activation", &BaseBoosterView::ActivationAnimationName);
    f.Value("action", &BaseBoosterView::ActionAnimationName);
    f.Value("loops", &BaseBoosterView::LoopActionAnimation);
    f.Value("sound", &BaseBoosterView::ActivationSound);
}

Ref<CookingTimerHolder> BaseBoosterView::TimerHolder() const {
    // The holder is kept once found; until then each call searches again, and the result can be
    // null.
    if (!_timerHolder) _timerHolder = Owner().GetAbove<CookingTimerHolder>();
    return _timerHolder;
}
bool BaseBoosterView::IsBoostActive() const {
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType());
}

void BaseBoosterView::Init(KitchenStarter&) {
    // Clears _isAnimationActive first, as ShowBoost would otherwise take the view for busy.
    DisplayBoost(false);
    if (IsBoostActive())
        ShowBoost(Moment::Activation);
    else
        EventManager::Subscribe<Booster_Activated>(this, &BaseBoosterView::OnActivated);
    EventManager::Subscribe<OnPauseChanged>(this, &BaseBoosterView::OnPause);
    if (auto pause = PauseController::Instance())
        pause->OnCleared.Subscribe(this, &BaseBoosterView::OnCleared);
}

void BaseBoosterView::PostInit(KitchenStarter&) {
    if (TimerHolder() && TimerHolder()->Cooking)
        TimerHolder()->Cooking->OnStateChanged.Subscribe(this, &BaseBoosterView::OnFoodChangedState);
}

void BaseBoosterView::OnActivated(const Booster_Activated& e) {
    if (e.BoosterType != BoosterType()) return;
    ShowBoost(Moment::Activation);
    if (ShowActivationOnlyOnce())
        EventManager::Unsubscribe<Booster_Activated>(this, &BaseBoosterView::OnActivated);
}

void BaseBoosterView::ShowBoost(Moment moment) {
    if (!IsBoostActive()) return;
    const bool loops = moment == Moment::Action && LoopActionAnimation;
    if (_isAnimationActive) {
        // A looping action is kept for later, while other requests are dropped. If food gets ready
        // during the activation, the loop thus starts when the activation ends.
        if (loops) _isLoopActionScheduled = true;
        return;
    }
    if (moment == Moment::Activation && ActivationSound.IsValid()) SoundHelper::PlaySound(ActivationSound);
    // OnAnimationEnd may still be subscribed, if the last animation was hidden before its end.
    AnimationWrapper->OnCompleteAnimation.Unsubscribe(this, &BaseBoosterView::OnAnimationEnd);
    // Drops a request that was left over from an animation hidden before its end.
    _isLoopActionScheduled = false;
    AnimationWrapper->SetupAnimation(
        moment == Moment::Activation ? ActivationAnimationName : ActionAnimationName, loops);
    AnimationWrapper->RewindToStartFrame();
    DisplayBoost(true);
    auto pause = PauseController::Instance();
    // OnPause reports only changes, so an animation that starts during a pause has to ask for the
    // current state.
    AnimationWrapper->SetupPause(pause && pause->IsPaused());
    // A looping animation gets no end handler; it runs until DisplayBoost(false) hides it.
    if (!loops) AnimationWrapper->OnCompleteAnimation.Subscribe(this, &BaseBoosterView::OnAnimationEnd);
}

void BaseBoosterView::OnAnimationEnd() {
    AnimationWrapper->OnCompleteAnimation.Unsubscribe(this, &BaseBoosterView::OnAnimationEnd);
    // Has to come before ShowBoost, which would otherwise see a running animation and only
    // schedule the loop again.
    DisplayBoost(false);
    if (std::exchange(_isLoopActionScheduled, false)) ShowBoost(Moment::Action);
}

void BaseBoosterView::DisplayBoost(bool active) {
    AnimationWrapper->Owner().SetActive(active);
    _isAnimationActive = active;
}

void BaseBoosterView::OnPause(const OnPauseChanged& e) {
    // The second condition matters for InstantCookingBoostView, whose skeleton stays visible at
    // rest: without it, the end of a pause would set the resting skeleton in motion.
    AnimationWrapper->SetupPause(e.IsPaused || !_isAnimationActive);
}
void BaseBoosterView::OnCleared() {
    AnimationWrapper->SetupPause(!_isAnimationActive);
}

// ---- InstantCookingBoostView -------------------------------------------------------------------------

// While the booster is active, the skeleton is always visible: it plays if `active` is true, and otherwise
// rests at its first frame.
void InstantCookingBoostView::DisplayBoost(bool active) {
    AnimationWrapper->Owner().SetActive(IsBoostActive());
    // Without a current animation there would be no first frame to rest at, so the activation is
    // set as a start. An animation that ShowBoost has just chosen is kept.
    if (!AnimationWrapper->PlaybackState() || !AnimationWrapper->PlaybackState()->Current())
        AnimationWrapper->SetupAnimation(ActivationAnimationName, false);
    AnimationWrapper->RewindToStartFrame();
    AnimationWrapper->SetupPause(!active);
    _isAnimationActive = active;
}

void InstantCookingBoostView::OnFoodChangedState(const FoodPlaceState& e) {
    if (e.State == CookingState::Ready) ShowBoost(Moment::Action);
}

// ---- NoOvercookBoostView -----------------------------------------------------------------------------

void NoOvercookBoostView::Init(KitchenStarter& starter) {
    BaseBoosterView::Init(starter);
    EventManager::Subscribe<LevelFinished>(this, &NoOvercookBoostView::OnLevelFinished);
    EventManager::Subscribe<Booster_InstantCooking>(this, &NoOvercookBoostView::OnInstantCooking);
}

void NoOvercookBoostView::PostInit(KitchenStarter& starter) {
    BaseBoosterView::PostInit(starter);
    WaitForInstantCooking();
}

static bool IsInstantCookingActive() {
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType::InstantCooking);
}

void NoOvercookBoostView::WaitForInstantCooking() {
    // Without a timer holder, the search for the other view starts at the parent object.
    Engine::Object* place = TimerHolder() ? &TimerHolder()->Owner() : Owner().Parent().Get();
    if (place) _instantCooking = place->GetBelow<InstantCookingBoostView>(Engine::Inactive::Include);
    // If the booster is not active yet, nothing is subscribed here; OnInstantCooking calls this
    // method again once its event arrives.
    if (_instantCooking && IsInstantCookingActive())
        _instantCooking->AnimationWrapper->OnCompleteAnimation.Subscribe(
            this, &NoOvercookBoostView::OnInstantCookingSeen);
}

void NoOvercookBoostView::OnFoodChangedState(const FoodPlaceState& e) {
    // Kept for OnInstantCookingSeen. While InstantCooking is active, ready food hides this view
    // for now, and the action follows when the other animation completes.
    _isFoodReady = e.State == CookingState::Ready;
    if (_isFoodReady && !IsInstantCookingActive())
        ShowBoost(Moment::Action);
    else
        DisplayBoost(false);
}

void NoOvercookBoostView::OnInstantCooking() {
    DisplayBoost(false);
    WaitForInstantCooking();
}

void NoOvercookBoostView::OnInstantCookingSeen() {
    // The other view's activation also ends here, possibly with no food ready; then nothing is
    // shown.
    if (_isFoodReady) ShowBoost(Moment::Action);
}

void NoOvercookBoostView::OnLevelFinished() {
    // Shrinks the whole view to nothing rather than hiding it at once, so a running animation
    // fades out with it.
    Engine::ScaleTo(&Owner(), 0, 0.65f);
}

}  // namespace Zadodir
