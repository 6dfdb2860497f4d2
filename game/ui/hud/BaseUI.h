// A part of the HUD that slides off the screen and back, also by itself when windows open and close.
//
//     PlayButton : MainButton  text="Play" anchor=bottom-right at=-40,40  + BaseUI move=0,-400
#pragma once

#include "engine/data/Enum.h"
#include "engine/tween/Tween.h"
#include "game/ui/hud/CommonUIElement.h"

namespace Zadodir {

// What it does when the windows have closed.
NAMED_ENUM(WindowClosedUIBehaviour, None = 0, AutoShow = 1, AutoHide = 2)

class BaseUI : public CommonUIElement {
public:
    bool IgnoredByUIManager = false;
    Engine::Vec3 MoveDirectionVector;  // from where it is shown to where it is hidden
    WindowClosedUIBehaviour Behaviour = WindowClosedUIBehaviour::AutoShow;
    Engine::Sequence Seq;

    bool IsShown() const { return _isShown; }  // or on its way in
    bool IsSequencePlaying() const { return Seq.IsPlaying(); }
    Engine::Vec3 StartLocalPosition() const { return _startLocalPosition; }  // when it is fully shown
    Engine::Vec3 LocalHideOffset() const { return MoveDirectionVector * _hideProgress; }
    // How far it is away from there, in the world.
    Engine::Vec3 CurrentHideOffset() const { return LocalHideOffset() * Owner().ParentScale().X; }

    void Init() override;
    // A slide takes half a second, and less from halfway; forced, it is there at once.
    virtual void Show(bool force);
    virtual void Hide(bool force);
    virtual void SetInteractable(bool /*enable*/) {}
    virtual void OnVisibleChanged() {}  // it has arrived
    void OnWindowHidden();

    void StandAsShown();             // without its slide, while a layout looks for its place
    void ResetStartLocalPosition();  // it is fully shown where it stands now
    void UpdatePosition();

    static void Describe(Engine::Fields<BaseUI>& f);

    void Destroyed() override;

private:
    void Slide(float progress, bool tells);
    float HideProgress() const { return _hideProgress; }
    void SetHideProgress(float progress);
    void FireShown();
    void OnAddUIElementRequest();

    float _hideProgress = 0;  // 1: hidden
    Engine::Vec3 _startLocalPosition;
    bool _isShown = true;
};

}  // namespace Zadodir
