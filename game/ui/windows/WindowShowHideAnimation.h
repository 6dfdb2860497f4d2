// Makes the animations with which a window, or a part of it, appears and disappears.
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
    Engine::Ref<Engine::CanvasGroup> FadeGroup;  // by default the canvas group on the same object

    void Init();
    Engine::Sequence GetShowSequence();  // also puts the window into its start state
    Engine::Sequence GetHideSequence();
    float GetShowCallbackTime() const;  // seconds until the window counts as shown
    void Reset();                       // undoes the effects of an interrupted animation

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
