/*
 * Takes a window through its states and keeps animations, events and waiting callbacks in step
 * with them. Show, Hide and Suspend change the state first, then end the old sequence and start
 * another. Its callbacks OnShown, OnHidden and OnSuspended check the state again, since it may
 * have changed by then. State events come from ChangeState, which KillSilently avoids. At the end
 * of a normal closing, OnHidden resolves the promise of those who wait, ends the opening and
 * informs WindowManager.
 */
#include "game/ui/windows/WindowController.h"

#include "engine/platform/Console.h"
#include "engine/ui/Canvas.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Sequence;
using Tarvik::EventManager;

void WindowController::Describe(Engine::Fields<WindowController>& f) {
    f.Value("ShowHideAnimation", &WindowController::ShowHideAnimation);
    f.List("SubAnimations", &WindowController::SubAnimations);
    f.Value("background_hide", &WindowController::BackgroundHide);
    f.Value("HideButton", &WindowController::HideButton);
    f.List("HideButtons", &WindowController::HideButtons);
    f.Value("OverrideCanvas", &WindowController::OverrideCanvas);
    f.Value("with_background", &WindowController::WithBackground);
    f.Value("apply_color_correction", &WindowController::ApplyColorCorrection);
    f.Value("not_scaled", &WindowController::NotScaled);
}

void WindowController::TryInit() {
    // Show and DelayedShow both come through here, so the animations are set up once, before their
    // first use.
    if (_isInit) return;
    if (!ShowHideAnimation) ShowHideAnimation = Get<WindowShowHideAnimation>();
    if (ShowHideAnimation)
        ShowHideAnimation->Init();
    else
        Engine::Console::Error("This window has no animation: " + Owner().Name());
    for (const Ref<WindowShowHideAnimation>& part : SubAnimations)
        if (part) part->Init();
    SetCanBeHiddenByPlayer(true);
    _isInit = true;
}

void WindowController::Enabled() {
    // Follows the object's active state, so SetActive in ChangeState, OnSuspended or ProcessHide
    // also changes the manager's list of active windows.
    if (WindowManager::Exists()) WindowManager::Current().AddActiveWindow(this);
}

void WindowController::Disabled() {
    if (WindowManager::Exists()) WindowManager::Current().RemoveActiveWindow(*this);
}

void WindowController::SetCanBeHiddenByPlayer(bool can) {
    // A call with the present value leaves the buttons untouched, so a button assigned later gets
    // no listener from it.
    if (can == _canBeHiddenByPlayer) return;
    _canBeHiddenByPlayer = can;
    auto setUp = [&](const Ref<ButtonWrapper>& button) {
        if (!button) return;
        // Also removes listeners that other code has added to these buttons.
        button->RemoveAllListeners();
        if (can) button->AddListener({this, &WindowController::CommonHide});
    };
    setUp(HideButton);
    for (const Ref<ButtonWrapper>& button : HideButtons) setUp(button);
}

void WindowController::SetControlState(bool enable) {
    if (ShowHideAnimation && ShowHideAnimation->FadeGroup)
        ShowHideAnimation->FadeGroup->SetInteractable(enable);
}

// ---- States

void WindowController::ChangeState(WindowState newState, bool force) {
    // A repeated state fires no events. OnShown depends on this after WakeUp, which has already
    // set Shown.
    if (newState == _state) return;
    _state = newState;
    SetControlState(IsInteractable());
    switch (newState) {
        case WindowState::Hidden:
            EventManager::Fire(Window_Hide{this});
            break;
        case WindowState::Appear:
            // The object is active before the event goes out, so handlers find a window that is
            // already registered.
            Owner().SetActive(true);
            EventManager::Fire(Window_Appear{this});
            break;
        case WindowState::Shown:
            EventManager::Fire(Window_Show{this});
            break;
        case WindowState::Disappear:
            EventManager::Fire(Window_Disappear{this});
            break;
        case WindowState::Suspended:
            break;
    }
    EventManager::Fire(Window_StateChanged{this, newState, force});
    // Tests the field and not `newState`: a handler of the events above may have shown the window
    // again, and it must stay active then.
    if (_state == WindowState::Hidden) ProcessHide();
}

void WindowController::ProcessHide() {
    EventManager::Instance().CleanUp();  // removes subscriptions that have ended
    Owner().SetActive(false);
    if (Cached()) Owner().SetParent(CacheRoot, Engine::Keep::Local);
}

// ---- Animations. A window without one appears and disappears at once.

void WindowController::ResetSequence() {
    // Waiting callbacks of the old sequence run here, which is why callers change the state first.
    // An OnHidden left over from a closing finds Appear after Show, and returns.
    TweenHelper::ResetSequence(_seq, Engine::Callbacks::Run);
    // The list is emptied first, so a callback that starts new part animations doesn't change it
    // during the loop.
    for (Sequence& part : std::exchange(_partSequences, {}))
        TweenHelper::ResetSequence(part, Engine::Callbacks::Run);
}

// Stops the window's animations and undoes their effects.
void WindowController::StopMoving() {
    // Unlike in ResetSequence, the waiting callbacks are dropped, so none of them can change the
    // state.
    _seq.Kill();
    for (const Sequence& part : std::exchange(_partSequences, {})) part.Kill();
    if (ShowHideAnimation) ShowHideAnimation->Reset();
    for (const Ref<WindowShowHideAnimation>& part : SubAnimations)
        if (part) part->Reset();
}

Sequence WindowController::ShowSequence() {
    return ShowHideAnimation ? ShowHideAnimation->GetShowSequence() : TweenHelper::CreateSequence(this);
}
Sequence WindowController::HideSequence() {
    return ShowHideAnimation ? ShowHideAnimation->GetHideSequence() : TweenHelper::CreateSequence(this);
}
float WindowController::ShowCallbackTime() const {
    return ShowHideAnimation ? ShowHideAnimation->GetShowCallbackTime() : 0;
}

void WindowController::ShowParts(bool force) {
    for (const Ref<WindowShowHideAnimation>& part : SubAnimations) {
        if (!part) continue;
        // The last HideParts has switched the part off.
        part->Owner().SetActive(true);
        _partSequences.push_back(part->GetShowSequence());
        if (force) _partSequences.back().Complete();
    }
}

void WindowController::HideParts(bool force) {
    for (const Ref<WindowShowHideAnimation>& part : SubAnimations) {
        if (!part) continue;
        part->Owner().SetActive(true);
        // The sequence is kept so that ResetSequence and StopMoving can reach it. The part stays
        // active until its own animation ends.
        _partSequences.push_back(part->GetHideSequence().Call(
            {part.Get(), [part = part.Get()] { part->Owner().SetActive(false); }}));
        // Callbacks must run here, or the part would stay active. ShowParts has none to run.
        if (force) _partSequences.back().Complete(Engine::Callbacks::Run);
    }
}

// ---- Showing

// Whoever taps where a window opens by itself or comes back has meant what was there before. WindowManager does the same
// for the back key, and for taps beside the window.
static void IgnoreTapsOnCross(const WindowController& window) {
    const auto ignore = [](const Ref<ButtonWrapper>& button) {
        if (button) button->Owner().GetOrAdd<TapGuard>()->IgnoreTaps();
    };
    ignore(window.HideButton);
    std::ranges::for_each(window.HideButtons, ignore);
}

void WindowController::Show(bool force) {
    // Set to true by CommonHide alone, so it tells a closing by button from the other ways.
    RegularHide = false;
    if (!force && !CanShow()) return;
    TryInit();
    // If a callback of the last closing shows the window again, its content is still needed.
    _mustDeInit = false;
    ChangeState(WindowState::Appear, force);
    IgnoreTapsOnCross(*this);
    ResetSequence();
    _seq = ShowSequence();
    // A forced opening adds no callbacks to the sequence. OnShown is called directly, and
    // Window_AnimationComplete isn't fired.
    if (force) {
        _seq.Complete();
        OnShown();
    } else {
        // OnShown may come before the animation ends, so the window can count as shown while it
        // still moves.
        _seq.CallAt(ShowCallbackTime(), {this, &WindowController::OnShown});
        _seq.Call({this, &WindowController::OnAnimationComplete});
    }
    ShowParts(force);
    UpdateUiState();
}

void WindowController::OnShown() {
    if (!IsInteractable()) return;  // the window was closed or suspended meanwhile
    ChangeState(WindowState::Shown, false);
    // A new promise takes the place of the old one before the callbacks run. If one of them waits
    // again, it waits for the next showing.
    std::exchange(_shown, {}).Resolve();
}

void WindowController::OnAnimationComplete() {
    EventManager::Fire(Window_AnimationComplete{this});
}

void WindowController::DelayedShow(float delay) {
    TryInit();
    // Suspend starts to hide the window, and ResetSequence finishes that at once through
    // OnSuspended. The window is therefore out of sight during the delay.
    Suspend();
    ResetSequence();
    _seq = TweenHelper::CreateSequence(this).Wait(delay).Call({this, [this] { Show(); }});
}

void WindowController::WakeUp() {
    // Goes straight to Shown, so Window_Appear isn't fired a second time and CanShow isn't asked.
    ChangeState(WindowState::Shown, false);
    IgnoreTapsOnCross(*this);
    ResetSequence();
    // ChangeState activates the object only for Appear, so it has to be done here.
    Owner().SetActive(true);
    _seq = ShowSequence();
    // The state is Shown already, but OnShown still resolves _shown, which HideWhenSeen waits for.
    _seq.CallAt(ShowCallbackTime(), {this, &WindowController::OnShown});
    ShowParts(false);
}

// ---- Hiding

void WindowController::CommonHide() {
    RegularHide = true;
    Hide();
}

void WindowController::Hide(bool force) {
    if (!force && !CanHide()) return;
    ChangeState(WindowState::Disappear, false);
    ResetSequence();
    HideParts(force);
    // A forced closing skips the window's own hide animation. Its parts have already been
    // completed by HideParts.
    if (force)
        OnHidden();
    else
        _seq = HideSequence().Call({this, &WindowController::OnHidden});
}

void WindowController::HideWhenSeen() {
    if (!IsSuspended()) return Hide();
    // A suspended window can't be seen closing, so this waits until WakeUp or Show leads to
    // OnShown. The reference is checked because the window may be destroyed before that.
    _shown.Then([self = Ref<WindowController>(this)] {
        if (self) self->Hide();
    });
}

void WindowController::OnHidden() {
    if (_state != WindowState::Disappear) return;  // the window was shown again, or is already hidden
    // Set before the events of Hidden. If a handler shows the window again, Show clears the flag,
    // and EndOpening below leaves the content alone.
    _mustDeInit = true;
    ChangeState(WindowState::Hidden, false);
    UpdateUiState();
    std::exchange(_hidden, {}).Resolve();
    EndOpening();
    if (WindowManager::Exists()) WindowManager::Current().OnWindowGone(*this);
}

// Calls the window's DeInit if it is due.
void WindowController::EndOpening() {
    // The flag is cleared before the call, so one closing leads to one DeInit at most.
    if (!std::exchange(_mustDeInit, false)) return;
    if (Ref<BaseWindow> window = Window()) window->EndOpening();
}

void WindowController::ResetWindow() {
    _mustDeInit |= IsSuspended();  // a suspended window still needs its DeInit
    EndOpening();
    _shown = {};  // callbacks that still wait since the last opening must not be called in the next
    _hidden = {};
}

void WindowController::Suspend() {
    ChangeState(WindowState::Suspended, false);
    ResetSequence();
    // The window is meant to come back, so _hidden isn't resolved and no DeInit becomes due.
    _seq = HideSequence().Call({this, &WindowController::OnSuspended});
    HideParts(false);
}

void WindowController::OnSuspended() {
    // WakeUp sets Shown before it runs this callback through ResetSequence. Without the check,
    // that would be a needless switch off and on.
    if (IsSuspended()) Owner().SetActive(false);
}

void WindowController::Kill() {
    StopMoving();
    // Skips Disappear and fires Window_Hide at once. Unlike OnHidden, this neither resolves
    // _hidden nor ends the opening.
    ChangeState(WindowState::Hidden, false);
    if (WindowManager::Exists()) WindowManager::Current().OnWindowGone(*this);
}

void WindowController::KillSilently() {
    StopMoving();
    // Kept for the next scene, the window must not answer what happens there.
    if (Ref<BaseWindow> window = Window()) window->_subscriptions.End();
    // Written directly, so no event tells of the closing. ProcessHide then clears away the
    // subscriptions ended above and returns a cached window to its root.
    _state = WindowState::Hidden;
    ProcessHide();
}

void WindowController::UpdateUiState() {
    // After a closing, the window now on top decides the state of the UI. If there is none, this
    // one does.
    Ref<WindowController> top = WindowManager::Exists() ? WindowManager::Current().CurrentWindow() : nullptr;
    if (!top) top = this;
    if (Ref<BaseWindow> window = top->Window()) window->UpdateUiState(top->IsInteractable());
}

}  // namespace Zadodir
