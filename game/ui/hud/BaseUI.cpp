/*
 * Slides HUD elements between a shown and a hidden position. Both follow from _hideProgress: the
 * element stands at _startLocalPosition plus that share of MoveDirectionVector. Show and Hide
 * either tween the progress or jump to its end, and a layout group can replace the start position
 * at any time through StandAsShown and ResetStartLocalPosition.
 */
#include "game/ui/hud/BaseUI.h"

#include "engine/tween/TweenNode.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

using Engine::Vec3;
using Tarvik::EventManager;

void BaseUI::Describe(Engine::Fields<BaseUI>& f) {
    f.Value("ignored_by_ui_manager", &BaseUI::IgnoredByUIManager);
    f.Value("move", &BaseUI::MoveDirectionVector);
    f.Value("behaviour", &BaseUI::Behaviour);
}

void BaseUI::Init() {
    CommonUIElement::Init();
    // Takes out the present offset, since Init can run on an element that is already hidden. With
    // a move of 0,-400 and a progress of 1, a position of -40,-360 gives the shown position
    // -40,40.
    _startLocalPosition = Vec3((Vec3(Owner().AnchoredPosition()) - LocalHideOffset()).XY());
    EventManager::Subscribe<UiManager_AddUiElementRequest>(this, &BaseUI::OnAddUIElementRequest);
    if (Behaviour == WindowClosedUIBehaviour::AutoHide) Hide(true);
}

void BaseUI::Destroyed() {
    // Includes inactive buttons, whose listeners have to go as well.
    for (const Engine::Ref<Engine::Button>& button :
         Owner().AllBelow<Engine::Button>(Engine::Inactive::Include))
        if (button) button->Clicked.RemoveAll();
}

// ---- Sliding in and out ------------------------------------------------------------------------------

void BaseUI::Show(bool force) {
    if (force) {
        // A slide still running would go on to overwrite the position set by the jump.
        TweenHelper::ResetSequence(Seq);
        SetHideProgress(0);
        _isShown = true;
        FireShown();
        OnVisibleChanged();
    } else if (!_isShown) {
        Slide(0, true);
        _isShown = true;
        // Taps are allowed from the start of the slide, not from its end.
        SetInteractable(true);
    }
}

void BaseUI::Hide(bool force) {
    if (force) {
        TweenHelper::ResetSequence(Seq);
        _isShown = false;
        SetHideProgress(1);
        OnVisibleChanged();
    } else if (_isShown) {
        Slide(1, false);
        _isShown = false;
    }
}

void BaseUI::Slide(float progress, bool tells) {
    constexpr float FullSlide = 0.5f;
    // The time shrinks with the distance left: from a progress of 0.4 back to 0 takes 0.4 * 0.5 =
    // 0.2 seconds.
    Seq = TweenHelper::CreateSequence(this).Append(TweenTo(Engine::Ref<BaseUI>(this), &BaseUI::HideProgress,
                                                           &BaseUI::SetHideProgress, progress,
                                                           std::abs(progress - _hideProgress) * FullSlide));
    // Only sliding in announces UiShown; OnVisibleChanged follows in both directions.
    if (tells) Seq.Call({this, &BaseUI::FireShown});
    Seq.Call({this, &BaseUI::OnVisibleChanged});
}

void BaseUI::FireShown() {
    EventManager::Fire(UiShown{this});
}

void BaseUI::OnWindowHidden() {
    if (Behaviour == WindowClosedUIBehaviour::AutoHide) Hide(false);
    if (Behaviour == WindowClosedUIBehaviour::AutoShow) Show(false);
}

// ---- Position ----------------------------------------------------------------------------------------

void BaseUI::SetHideProgress(float progress) {
    _hideProgress = progress;
    UpdatePosition();
}

void BaseUI::UpdatePosition() {
    Owner().SetAnchoredPosition((_startLocalPosition + LocalHideOffset()).XY());
}

void BaseUI::StandAsShown() {
    // Leaves _hideProgress alone, so the next UpdatePosition applies the offset again.
    Owner().SetAnchoredPosition(Owner().AnchoredPosition() - LocalHideOffset().XY());
}

void BaseUI::ResetStartLocalPosition() {
    // Expects the element to stand at its shown position, without the offset. A hidden element
    // placed at y = 40 with a move of -400 keeps 40 as its start and returns to -360.
    _startLocalPosition = Vec3(Owner().AnchoredPosition());
    UpdatePosition();
}

// ---- The registry ------------------------------------------------------------------------------------

void BaseUI::OnAddUIElementRequest() {
    if (IgnoredByUIManager) return;
    if (Engine::Ref<UiManager> manager = UiManager::Instance()) manager->TryAddUi(this);
    // One answered request is enough, so later ones don't add the element again.
    EventManager::Unsubscribe<UiManager_AddUiElementRequest>(this, &BaseUI::OnAddUIElementRequest);
}

}  // namespace Zadodir
