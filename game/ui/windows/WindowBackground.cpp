#include "game/ui/windows/WindowBackground.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

void WindowBackground::Describe(Engine::Fields<WindowBackground>& f) {
    f.Value("fade_time", &WindowBackground::FadeTime);
    f.Value("wait_time", &WindowBackground::WaitTime);
    f.Value("OverrideCanvas", &WindowBackground::OverrideCanvas);
}

void WindowBackground::Init() {
    Owner().GetOrAdd<Engine::CanvasGroup>()->SetAlpha(0);
    Get<Engine::Button>()->Clicked.Add({this, &WindowBackground::OnClick});
}

// Taps are ignored until the top window is shown. Otherwise the second tap of a double tap could close it.
void WindowBackground::OnClick() {
    WindowManager& windows = WindowManager::Current();
    Engine::Ref<WindowController> top = windows.CurrentWindow();
    if (top && top->IsVisible()) windows.TryToHideByBackgroundClick();
}

// Starts with the present transparency, so that the screen doesn't flicker between two windows.
void WindowBackground::Fade(float alpha, bool atOnce) {
    _fade.Kill();
    Engine::Ref<Engine::CanvasGroup> group = Get<Engine::CanvasGroup>();
    if (atOnce) {
        group->SetAlpha(alpha);
        OnFaded();
    } else {
        _fade = Engine::FadeTo(group, alpha, FadeTime)
                    .Delay(WaitTime)
                    .OnComplete({this, &WindowBackground::OnFaded});
    }
}

void WindowBackground::OnFaded() {
    if (!_isShown) Owner().SetActive(false);
}

// Fades in. With `force`, or if it is already there from another window, it shows at once.
void WindowBackground::Show(bool force) {
    const bool atOnce = force || _isShown;
    _isShown = true;
    Owner().SetActive(true);
    Get<Engine::CanvasGroup>()->SetBlocksTouches(true);
    Fade(1, atOnce);
}

// Lets taps through at once, while it still fades.
void WindowBackground::Hide(bool force) {
    Get<Engine::CanvasGroup>()->SetBlocksTouches(false);
    if (std::exchange(_isShown, false))
        Fade(0, false);
    else if (force)
        Resetup();
}

void WindowBackground::Resetup() {
    _isShown = false;
    Fade(0, true);
}

}  // namespace Zadodir
