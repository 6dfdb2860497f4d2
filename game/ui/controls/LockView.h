// Padlocks: at rest they show the frame at 0.1 s of their animation; a tap wiggles them, and unlocking plays
// it all.
#pragma once

#include "engine/time/Task.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

class ButtonWrapper;

class LockView : public Engine::Component {
public:
    static constexpr const char* AnimationName = "animation";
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
    void Unlock();  // plays what is set up from its start

private:
    Engine::Task RestAfterWiggle();

    Engine::TaskHandle _wiggle;
};

// In a canvas. Whoever else listens to taps on it goes on doing so.
class GraphicsLockView : public LockView {
public:
    void SetupLockedState() override;
    void PlayUnlockAnimation() override;

    void Created() override;

private:
    void PlayTapAnimation();

    bool _isInit = false;
};

// In the world.
class AnimationLockView : public LockView {
public:
    void SetupLockedState() override;
    void PlayUnlockAnimation() override { Unlock(); }

    void Created() override { SetupLockedState(); }

private:
    void PlayTapAnimation();
};

}  // namespace Zadodir
