/*
 * Stands between a `CameraScroll` and those who move it: the player's drags are passed on to it,
 * and the game's messages become jumps or tweens. It also keeps `Data`, the measures of the view
 * from which `CameraScroll` calculates its range, and renews them whenever `Camera_HasChanged`
 * arrives. Nothing can be moved until the scroll has called `Init`, which sets `_owner`.
 */
#include "game/core/camera/CameraScrollController.h"

#include "engine/tween/TweenNode.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/camera/CameraScroll.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

using Engine::Pointer;
using Engine::Vec2;

void CameraScrollController::Describe(Engine::Fields<CameraScrollController>& f) {
    f.Value("start", &CameraScrollController::InitialPosition);
    f.Value("offset", &CameraScrollController::TargetingOffset);
    f.Value("content", &CameraScrollController::Content).Required();
    f.Value("moves_up", &CameraScrollController::AllowYMoving);
    f.Value("moves", &CameraScrollController::AllowMoving);
}

void CameraScrollController::Enabled() {
    _subscriptions.When<Camera_HasChanged>(this, &CameraScrollController::OnCameraHasChanged);
    _subscriptions.When<ScrollMoveTo>(this, &CameraScrollController::ScrollMove);
    _subscriptions.When<ScrollStop>(this, &CameraScrollController::StopScrolling);
}

void CameraScrollController::Disabled() {
    _subscriptions.End();
    // The scroll would otherwise go on while this component is disabled.
    StopScrolling();
}

void CameraScrollController::Init(Engine::Ref<CameraScroll> owner) {
    _owner = owner;
    // Noted before `OnCameraHasChanged`, which needs it as the size without zoom.
    if (Engine::Ref<Engine::Camera> camera = Camera()) _widestSize = camera->Size;
    OnCameraHasChanged();
}

Engine::Ref<Engine::Camera> CameraScrollController::Camera() {
    // Found once and then kept; it is looked up again only when the reference is empty. The
    // scene's `DefaultCamera` comes before the main camera.
    if (_cam) return _cam;
    Engine::Ref<DefaultCamera> holder = DefaultCamera::Instance();
    return _cam = holder ? holder->Camera() : Engine::Camera::Main();
}

// A pinch may have made `camera->Size` smaller, so `_widestSize` keeps the size of the view without zoom.
void CameraScrollController::OnCameraHasChanged() {
    const Engine::Ref<Engine::Camera> camera = Camera();
    // Without a camera, `Data` keeps its former values.
    if (!camera) return;
    // If a pinch reduces the size from 10 to 6, `Data` is still made for 10, and only the half
    // height becomes 6. That difference is what widens the range of `CameraScroll`. Before `Init`,
    // `_widestSize` is 0 and the camera's own size is taken.
    Data = Tarvik::CamData(camera->Aspect(), std::max(_widestSize, camera->Size));
    Data.CameraViewHalfHeight = camera->Size;
}

// ---- Moved by the game -----------------------------------------------------------------------------------

void CameraScrollController::ScrollMove(const ScrollMoveTo& e) {
    // A forced move jumps at once, the others glide. Both subtract `TargetingOffset`: with an
    // offset of 10, a goal of 30 puts the rig at 20, if its range allows that.
    if (!e.Force)
        SetScrollTo({e.X, AllowYMoving ? e.Y : 0});
    else if (_owner)
        _owner->SetInstantPosition(Vec2{e.X, e.Y} - TargetingOffset);
}

void CameraScrollController::SetScrollTo(Vec2 canvasPos) {
    TweenHelper::ReplaceSequence(this, _sequence);
    // Each step of the tween goes through `SetInstantPosition`, so it is clamped and gives the rig
    // no speed that would carry it past the goal.
    auto move = [](CameraScroll& scroll, Vec2 position) { scroll.SetInstantPosition(position); };
    _sequence.Append(
        Engine::TweenTo(_owner, &CameraScroll::Position, move, canvasPos - TargetingOffset, ScrollDuration));
}

void CameraScrollController::StopScrolling() {
    TweenHelper::ResetSequence(_sequence);
}

// ---- Moved by the player --------------------------------------------------------------------------------

void CameraScrollController::DragPossible(const Pointer&) {
    // A touch stops the glide even if no drag follows, because the speed is cleared here and not
    // in `DragStarted`.
    if (TakesDragsNow()) _owner->OnInitializePotentialDrag();
}
void CameraScrollController::DragStarted(const Pointer&) {
    if (TakesDragsNow()) _owner->OnBeginDrag();
}
void CameraScrollController::Dragged(const Pointer& pointer) {
    // Vertical movement is dropped here unless the room may move up and down.
    if (TakesDragsNow()) _owner->OnDrag({pointer.Delta.X, AllowYMoving ? pointer.Delta.Y : 0});
}
void CameraScrollController::DragEnded(const Pointer&) {
    if (TakesDragsNow()) _owner->OnEndDrag();
}

}  // namespace Zadodir
