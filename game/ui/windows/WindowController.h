// A window's life: it appears, is shown, may wait under another one, and leaves. Every step is announced, and the
// WindowManager acts on that.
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
    // ---- Said by the template
    Engine::Ref<WindowShowHideAnimation> ShowHideAnimation;           // not said: that of its own object
    std::vector<Engine::Ref<WindowShowHideAnimation>> SubAnimations;  // parts that come and go with it
    bool BackgroundHide = false;                                      // a tap beside the window closes it
    Engine::Ref<ButtonWrapper> HideButton;
    std::vector<Engine::Ref<ButtonWrapper>> HideButtons;
    Engine::Ref<Engine::Canvas> OverrideCanvas;  // its own; says where the background stands
    bool WithBackground = true;                  // dims and blurs what is behind
    bool ApplyColorCorrection = false;           // tints it, too
    bool NotScaled = false;                      // as high as the screen, whatever is cut off at the sides

    Engine::Ref<Engine::Object> CacheRoot;  // where it waits for its next opening, when it is kept
    bool RegularHide = false;               // the player has closed it

    // Animated ones do nothing when the window is there, or on its way, already.
    void Show(bool force = false);
    void Hide(bool force = false);
    void HideWhenSeen();            // at once, or when it comes back from under another window
    void CommonHide();              // what the close buttons do
    void DelayedShow(float delay);  // in seconds
    void Suspend();                 // stays open, unseen, under another window
    void WakeUp();
    void Kill();          // at once; nobody is told that it has hidden but by events
    void KillSilently();  // and not even by them

    // Each holds for one time, then there is a new one.
    const Engine::Promise<>& Shown() const { return _shown; }
    const Engine::Promise<>& Hidden() const { return _hidden; }
    void ResetWindow();  // for a new opening
    void ResetSequence();

    void UpdateUiState();  // as the top window wants it
    void SetControlState(bool enable);
    void TryInit();

    WindowState State() const { return _state; }
    bool IsSuspended() const { return _state == WindowState::Suspended; }
    bool IsVisible() const { return _state == WindowState::Shown; }
    bool IsMoving() const { return _seq.IsPlaying(); }  // it may be visible before it has come to rest
    bool IsInteractable() const { return _state == WindowState::Appear || _state == WindowState::Shown; }
    // On its way out, until all who waited for its end know.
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
    Engine::Sequence _seq;
    std::vector<Engine::Sequence> _partSequences;
    bool _isInit = false;
    bool _mustDeInit = false;  // this opening has ended, and its content still stands
    bool _canBeHiddenByPlayer = false;
};

}  // namespace Zadodir
