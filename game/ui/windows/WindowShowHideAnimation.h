// How a window, or a part that comes and goes with it, appears and leaves. It only makes the movements; whoever asks
// plays them.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/UiTypes.h"

namespace Zadodir {

class WindowShowHideAnimation final : public Engine::Component {
public:
    StartAnimType StartAnim = StartAnimType::FromLeft;
    EndAnimType EndAnim = EndAnimType::ScaleDown;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;  // one at its own object serves as well

    void Init();
    Engine::Sequence GetShowSequence();  // the window stands at its start at once
    Engine::Sequence GetHideSequence();
    float GetShowCallbackTime() const;  // from when on the window counts as shown
    void Reset();  // as it was before it first moved, after a movement that was cut short

    static void Describe(Engine::Fields<WindowShowHideAnimation>& f);

private:
    Engine::Sequence MoveIn(Engine::Vec2 direction);
    Engine::Sequence MoveAway(Engine::Vec2 direction);
    Engine::Sequence ShowForEvent();
    void SetAlpha(float alpha) const;
    void ResetScale();
    void ResetPosition() { Owner().SetAnchoredPosition(_initPos); }

    Engine::Vec2 _initPos;
    bool _isInit = false;
};

}  // namespace Zadodir
