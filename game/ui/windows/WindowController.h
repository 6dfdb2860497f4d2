// Shows, suspends and hides a window, with its animations and events.
#pragma once

#include "engine/time/Promise.h"
#include "game/ui/UiTypes.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/WindowShowHideAnimation.h"

namespace Engine {
class Canvas;
}

namespace Zadodir {

class WindowController final : public Engine::Component {
public:
    // ---- Set by the template
    // By default the animation on the window's own object.
    Engine::Ref<WindowShowHideAnimation> ShowHideAnimation;
    std::vector<Engine::Ref<WindowShowHideAnimation>> SubAnimations;
    bool BackgroundHide = false;  // a tap beside the window closes it
    Engine::Ref<ButtonWrapper> HideButton;
    std::vector<Engine::Ref<ButtonWrapper>> HideButtons;
    // The window's own canvas, if any; the background goes right behind it.
    Engine::Ref<Engine::Canvas> OverrideCanvas;
    bool WithBackground = true;         // darkens and blurs the scene behind
    bool ApplyColorCorrection = false;  // also tints the scene behind
    bool NotScaled = false;  // scales with the screen's height alone, and may be cut off at the sides

    Engine::Ref<Engine::Object> CacheRoot;  // the parent to which a cached window returns when it has closed
    bool RegularHide = false;               // set by CommonHide, until the next Show

    // Unless forced, Show only acts on a hidden or suspended window, and Hide on one that is appearing or
    // shown.
    void Show(bool force = false);
    void Hide(bool force = false);
    void HideWhenSeen();            // hides now, or when the window reappears from under another one
    void CommonHide();              // called by the close buttons, and by a tap beside the window
    void DelayedShow(float delay);  // in seconds. The game doesn't use it yet.
    void Suspend();                 // hides the window while another one covers it; it stays open
    void WakeUp();
    void Kill();          // hides at once, without resolving Hidden or calling the window's DeInit
    void KillSilently();  // like Kill, and without events

    // When one of these promises is resolved, a new one takes its place for the next time.
    const Engine::Promise<>& Shown() const { return _shown; }
    const Engine::Promise<>& Hidden() const { return _hidden; }
    void ResetWindow();  // called by WindowManager before it opens the window
    void ResetSequence();

    void UpdateUiState();  // hides or shows the HUD for the window on top
    void SetControlState(bool enable);
    void TryInit();

    WindowState State() const { return _state; }
    bool IsSuspended() const { return _state == WindowState::Suspended; }
    bool IsVisible() const { return _state == WindowState::Shown; }
    // May still be true when the window already counts as shown.
    bool IsMoving() const { return _seq.IsPlaying(); }
    bool IsInteractable() const { return _state == WindowState::Appear || _state == WindowState::Shown; }
    // True from the beginning of the window's disappearance until its DeInit is called.
    bool IsLeaving() const {
        return _state == WindowState::Disappear || (_state == WindowState::Hidden && _mustDeInit);
    }
    bool CanShow() const { return _state == WindowState::Hidden || _state == WindowState::Suspended; }
    bool CanHide() const { return IsInteractable(); }
    bool Cached() const { return CacheRoot.IsAlive(); }

    bool CanBeHiddenByPlayer() const { return _canBeHiddenByPlayer; }
    void SetCanBeHiddenByPlayer(bool can);
    bool CanBeHiddenByBackgroundClick() const { return BackgroundHide && _canBeHiddenByPlayer; }

    Engine::Ref<BaseWindow> Window() const { return Get<BaseWindow>(); }

    static void Describe(Engine::Fields<WindowController>& f);

    void Created() override { TryInit(); }
    void Enabled() override;
    void Disabled() override;

private:
    void ChangeState(WindowState newState, bool force);
    void ProcessHide();
    void OnShown();
    void OnHidden();
    void EndOpening();
    void OnAnimationComplete();
    void OnSuspended();
    Engine::Sequence ShowSequence();
    Engine::Sequence HideSequence();
    float ShowCallbackTime() const;
    void ShowParts(bool force);
    void HideParts(bool force);
    void StopMoving();

    WindowState _state = WindowState::Hidden;
    Engine::Promise<> _shown, _hidden;
    Engine::OwnedSequence _seq;
    std::vector<Engine::Sequence> _partSequences;
    bool _isInit = false;
    bool _mustDeInit = false;  // the window's DeInit is due
    bool _canBeHiddenByPlayer = false;
};

}  // namespace Zadodir
