/*
 * Shows a gift box on a button in one of several states and passes clicks on to an action. The
 * base class stores the state and the action and connects the button. The derived classes call it
 * first and then update their looks, one with an animation and marks, the other by switching
 * between fixed objects.
 */
#include "game/meta/rewards/windows/GiftboxView.h"

#include "engine/ui/Button.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

// ---- BaseGiftboxView

void BaseGiftboxView::Describe(Engine::Fields<BaseGiftboxView>& f) {
    f.Value("Button", &BaseGiftboxView::Button);
}

void BaseGiftboxView::Setup(GiftboxState state, Engine::Callback<> onClickAction) {
    _state = state;
    _onClickAction = std::move(onClickAction);
    // The listener reads the stored action at the time of the click, and replaces the listeners of
    // an earlier `Setup`.
    if (Button) Button->RemoveAllAndAddListener({this, [this] { _onClickAction(); }});
}

// ---- AnimatedGiftboxView

void AnimatedGiftboxView::Describe(Engine::Fields<AnimatedGiftboxView>& f) {
    f.Base<BaseGiftboxView>();
    PARTS(f, Animation);
    f.Value("idle_state", &AnimatedGiftboxView::IdleState);
    f.Value("available_state", &AnimatedGiftboxView::AvailableState);
    f.Value("play_idle_animation", &AnimatedGiftboxView::PlayIdleAnimation);
    f.Value("Earned", &AnimatedGiftboxView::EarnedMark);
    f.Value("Received", &AnimatedGiftboxView::ReceivedStateObject);
}

void AnimatedGiftboxView::Setup(GiftboxState state, Engine::Callback<> onClickAction) {
    BaseGiftboxView::Setup(state, std::move(onClickAction));
    const bool isOpened = state == GiftboxState::Opened, isAvailable = state == GiftboxState::Available;
    Animation->Owner().SetActive(!isOpened);
    if (EarnedMark) EarnedMark->SetActive(isAvailable);
    if (ReceivedStateObject) ReceivedStateObject->SetActive(isOpened);
    // The wrapper and the button inside it may each be missing. An opened box can't be clicked,
    // and a later `Setup` with another state allows it again.
    if (Button && Button->Button()) Button->Button()->SetInteractable(!isOpened);
    // The animation's object is inactive for an opened box, so there is nothing to play.
    if (isOpened) return;
    Animation->SetupAnimation(isAvailable ? AvailableState : IdleState, true);
    Animation->RewindToStartFrame();
    // An available box always moves. With `PlayIdleAnimation` off, an unavailable one gets the
    // time scale 0 and rests on the first frame of `IdleState`.
    Animation->SetupTimeScale(isAvailable || PlayIdleAnimation ? 1 : 0);
}

// ---- StaticGiftBoxView

void StaticGiftBoxView::Describe(Engine::Fields<StaticGiftBoxView>& f) {
    f.Base<BaseGiftboxView>();
    f.Value("Unavailable", &StaticGiftBoxView::UnavailableView).Required();
    f.Value("Available", &StaticGiftBoxView::AvailableView).Required();
    f.Value("Opened", &StaticGiftBoxView::OpenedView).Required();
}

// The state is compared with each view's own value, so no two views are active together.
void StaticGiftBoxView::Setup(GiftboxState state, Engine::Callback<> onClickAction) {
    BaseGiftboxView::Setup(state, std::move(onClickAction));
    UnavailableView->SetActive(state == GiftboxState::Unavailable);
    AvailableView->SetActive(state == GiftboxState::Available);
    OpenedView->SetActive(state == GiftboxState::Opened);
}

}  // namespace Zadodir
