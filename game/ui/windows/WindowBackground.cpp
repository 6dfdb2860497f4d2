#include "game/ui/windows/WindowBackground.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

void WindowBackground::Describe(Engine::Fields<WindowBackground>& f) {
    f.Value("FadeTime", &WindowBackground::FadeTime);
    f.Value("WaitTime", &WindowBackground::WaitTime);
    f.Value("OverrideCanvas", &WindowBackground::OverrideCanvas);
}

void WindowBackground::Init() {
    Owner().GetOrAdd<Engine::CanvasGroup>()->SetAlpha(0);
    Get<Engine::Button>()->Clicked.Add({this, &WindowBackground::OnClick});
}

// Not while the window still appears: the second tap of a hasty finger was meant for what has opened it.
void WindowBackground::OnClick() {
    WindowManager& windows = WindowManager::Current();
    Engine::Ref<WindowController> top = windows.CurrentWindow();
    if (top && top->IsVisible()) windows.TryToHideByBackgroundClick();
}

void WindowBackground::Fade(float alpha, void (WindowBackground::*done)()) {
    _fade =
        Engine::FadeTo(Get<Engine::CanvasGroup>(), alpha, FadeTime).Delay(WaitTime).OnComplete({this, done});
}

// Whatever was under way is there.
void WindowBackground::ResetFade() {
    if (_fade.IsAlive()) {
        _fade.Complete(Engine::Callbacks::Run);
        _fade.Kill();
    }
    _fade = {};
    if (_inShow) OnFadedOut();
    if (_inHide && _inShow) _inShow = false, _shown = true;
}

void WindowBackground::OnFadedIn() {
    if (_inShow) _inShow = false, _shown = true;
}

void WindowBackground::OnFadedOut() {
    if (_inHide) Owner().SetActive(false);
}

void WindowBackground::Show(bool force) {
    ResetFade();
    if (_shown) return;
    Owner().SetActive(true);
    _inHide = false;
    if (force) {
        Get<Engine::CanvasGroup>()->SetAlpha(1);
        _inShow = false;
        _shown = true;
    } else {
        Fade(1, &WindowBackground::OnFadedIn);
        _inShow = true;
    }
}

void WindowBackground::Hide(bool force) {
    ResetFade();
    if (_shown) {
        Fade(0, &WindowBackground::OnFadedOut);
        _shown = false;
        _inHide = true;
    } else if (force) {
        Owner().SetActive(false);
    }
}

void WindowBackground::Resetup() {
    ResetFade();
    Get<Engine::CanvasGroup>()->SetAlpha(0);
    Owner().SetActive(false);
    _shown = _inHide = _inShow = false;
}

}  // namespace Zadodir
