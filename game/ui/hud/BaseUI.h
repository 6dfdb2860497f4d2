// HUD elements that can slide off the screen and back.
//
//     PlayButton : MainButton  text="Play" anchor=bottom-right at=-40,40  + BaseUI move=0,-400
#pragma once

#include "engine/data/Enum.h"
#include "engine/tween/Tween.h"
#include "game/ui/hud/CommonUIElement.h"

namespace Zadodir {

// How an element reacts when all windows have closed.
NAMED_ENUM(WindowClosedUIBehaviour, None = 0, AutoShow = 1, AutoHide = 2)

class BaseUI : public CommonUIElement {
public:
    bool IgnoredByUIManager = false;
    Engine::Vec3 MoveDirectionVector;  // from the shown position to the hidden one
    WindowClosedUIBehaviour Behaviour = WindowClosedUIBehaviour::AutoShow;
    Engine::OwnedSequence Seq;

    bool IsShown() const { return _isShown; }  // also true while the element slides in
    bool IsSequencePlaying() const { return Seq.IsPlaying(); }
    Engine::Vec3 StartLocalPosition() const { return _startLocalPosition; }  // the shown position
    Engine::Vec3 LocalHideOffset() const { return MoveDirectionVector * _hideProgress; }
    // The present distance from the shown position, in world units.
    Engine::Vec3 CurrentHideOffset() const { return LocalHideOffset() * Owner().ParentScale().X; }

    void Init() override;
    // The slide takes half a second, or less if it starts halfway. With `force`, the element jumps to its place.
    virtual void Show(bool force);
    virtual void Hide(bool force);
    virtual void SetInteractable(bool /*enable*/) {}
    virtual void OnVisibleChanged() {}  // called at the end of a slide, and after a jump
    void OnWindowHidden();

    void StandAsShown();             // puts the element at its shown position until the next UpdatePosition
    void ResetStartLocalPosition();  // takes the present position as the shown one
    void UpdatePosition();

    static void Describe(Engine::Fields<BaseUI>& f);

    void Destroyed() override;

private:
    void Slide(float progress, bool tells);
    float HideProgress() const { return _hideProgress; }
    void SetHideProgress(float progress);
    void FireShown();
    void OnAddUIElementRequest();

    float _hideProgress = 0;  // 0: shown, 1: hidden
    Engine::Vec3 _startLocalPosition;
    bool _isShown = true;
};

}  // namespace Zadodir
