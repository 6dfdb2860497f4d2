// The dark sheet behind windows. A tap on it closes the top window if that allows it.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"

namespace Engine {
class Canvas;
}

namespace Zadodir {

class WindowBackground final : public Engine::Component {
public:
    float FadeTime = 0.5f;  // seconds that a fade takes, after a delay of WaitTime seconds
    float WaitTime = 0.15f;
    Engine::Ref<Engine::Canvas> OverrideCanvas;

    void Init();
    void Show(bool force);
    void Hide(bool force);
    void Resetup();  // hides the background at once

    static void Describe(Engine::Fields<WindowBackground>& f);

private:
    void Fade(float alpha, bool atOnce);
    void OnFaded();
    void OnClick();

    Engine::OwnedTween _fade;
    bool _isShown = false;  // also true while it fades in
};

}  // namespace Zadodir
