// Animated padlocks, which wiggle when they are tapped.
#pragma once

#include "engine/time/Task.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

class ButtonWrapper;

// Derived classes decide how the clip is held while locked: GraphicsLockView sets its time scale
// to 0, AnimationLockView pauses it.
class LockView : public Engine::Component {
public:
    static constexpr const char* AnimationName = "animation";
    // Seconds into the clip. The wiggle lies between them, and its first frame is also the resting
    // one.
    static constexpr float TapAnimationStart = 0.1f, TapAnimationEnd = 0.415f;

    Engine::Ref<BaseAnimationWrapper> Animation;
    Engine::Ref<ButtonWrapper> LockTapButton;

    virtual void SetupLockedState() = 0;
    virtual void PlayUnlockAnimation() = 0;
    bool IsAnimStarted() const { return Animation->TimeScale() > 0; }

    static void Describe(Engine::Fields<LockView>& f);

protected:
    void ShowRestingFrame();
    void Wiggle();
    void Unlock();

private:
    Engine::Task RestAfterWiggle();

    // The pending rest after a wiggle, kept so that Unlock can stop it.
    Engine::TaskHandle _wiggle;
};

// A padlock in a canvas.
class GraphicsLockView : public LockView {
public:
    void SetupLockedState() override;
    void PlayUnlockAnimation() override;

    void Created() override;

private:
    void PlayTapAnimation();

    // Set by SetupLockedState or PlayUnlockAnimation, whichever runs first; Created then leaves
    // the padlock as it is.
    bool _isInit = false;
};

// A padlock in the world.
class AnimationLockView : public LockView {
public:
    void SetupLockedState() override;
    void PlayUnlockAnimation() override { Unlock(); }

    void Created() override { SetupLockedState(); }

private:
    void PlayTapAnimation();
};

}  // namespace Zadodir
