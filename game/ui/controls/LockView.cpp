/*
 * Moves a padlock's animation clip between resting, wiggling and unlocking. Setup holds the frame
 * at TapAnimationStart; a tap lets the clip run on from there, and a task then rewinds it to the
 * same frame. Unlock removes the tap listener and stops that task before it rewinds the clip.
 */
#include "game/ui/controls/LockView.h"

#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void LockView::Describe(Engine::Fields<LockView>& f) {
    PARTS(f, Animation, LockTapButton);
}

void LockView::ShowRestingFrame() {
    Animation->SetupAnimation(AnimationName, false);
    Animation->RewindToTime(TapAnimationStart);
}

void LockView::Wiggle() {
    Animation->SetupTimeScale(1);
    _wiggle = Run(RestAfterWiggle());
}

Engine::Task LockView::RestAfterWiggle() {
    // The wait is 0.415 - 0.1 = 0.315 seconds, which fits the wiggle at the time scale of 1 set in
    // Wiggle.
    co_await Engine::Seconds(TapAnimationEnd - TapAnimationStart);
    Animation->RewindToTime(TapAnimationStart);
    Animation->SetupPause(true);
}

void LockView::Unlock() {
    LockTapButton->RemoveAllListeners();
    // A rest still pending would rewind and pause the clip in the middle of the unlocking.
    _wiggle.Stop();
    Animation->RewindToStartFrame();
    Animation->SetupTimeScale(1);
}

// ---- In a canvas -------------------------------------------------------------------------------------

void GraphicsLockView::Created() {
    if (!_isInit) SetupLockedState();
}

void GraphicsLockView::SetupLockedState() {
    LockTapButton->AddListener({this, &GraphicsLockView::PlayTapAnimation});
    ShowRestingFrame();
    Animation->SetupTimeScale(0);
    _isInit = true;
}

void GraphicsLockView::PlayTapAnimation() {
    if (!IsAnimStarted()) Wiggle();
}

void GraphicsLockView::PlayUnlockAnimation() {
    Animation->SetupAnimation(AnimationName, false);
    Unlock();
    // Keeps a later Created from locking the padlock again.
    _isInit = true;
}

// ---- In the world ------------------------------------------------------------------------------------

void AnimationLockView::SetupLockedState() {
    LockTapButton->RemoveAllAndAddListener({this, &AnimationLockView::PlayTapAnimation});
    ShowRestingFrame();
    Animation->SetupPause(true);
}

void AnimationLockView::PlayTapAnimation() {
    if (IsAnimStarted()) return;
    Animation->SetupPause(false);
    Wiggle();
}

}  // namespace Zadodir
