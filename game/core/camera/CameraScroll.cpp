/*
 * Keeps a wanted position, `_position`, and copies it to the rig in `MoveRig`. Drags and setters
 * change only the wanted position, clamped to a range that comes from the room's size and the
 * controller's `Data`. `LateStep` clamps it again, moves the rig, and then measures or applies the
 * speed. Without a controller, the component switches itself off in `Created`.
 */
#include "game/core/camera/CameraScroll.h"

#include "engine/object/Object.h"
#include "engine/time/Clock.h"
#include "game/core/camera/CameraScrollController.h"

namespace Zadodir {

using Engine::Clamp;
using Engine::Vec2;

void CameraScroll::Describe(Engine::Fields<CameraScroll>& f) {
    f.Value("inertia", &CameraScroll::Inertia);
    f.Value("deceleration", &CameraScroll::DecelerationRate);
    f.Value("controller", &CameraScroll::Controller);
}

// ---- Life ----------------------------------------------------------------------------------------------

void CameraScroll::Created() {
    // Not clamped here, since the room's size is only read in `Started`. The first `LateStep`
    // brings it into the range.
    if (Controller) _position = Controller->InitialPosition;
    MoveRig();
    if (!Controller) SetEnabled(false);
}

void CameraScroll::Started() {
    if (Controller) {
        if (Controller->Content) _size = Controller->Content->Size();
        Controller->Init(this);
    }
    // Replaces whatever sensitivity was set before this point.
    ScrollSensitivity = 1.5f;
}

void CameraScroll::Disabled() {
    // Another scroll may have been enabled in the meantime and must stay the instance.
    if (_instance.Get() == this) _instance = nullptr;
}

void CameraScroll::LateStep() {
    // Whoever wants to block moves has to clear this again in each frame. It also has to be true
    // before `ApplyInertia`, whose `SetPosition` would otherwise do nothing.
    IsAllowed = true;
    _position = ClampPosition(_position);  // the view may have become wider since the last frame
    MoveRig();
    ApplyInertia();
}

void CameraScroll::MoveRig() {
    Owner().SetLocalPosition({_position.X, _position.Y, Owner().LocalPosition().Z});
}

void CameraScroll::ApplyInertia() {
    const Vec2 rig = Owner().LocalPosition().XY();
    const float delta = Engine::Clock::Current().Delta();
    if (Inertia && delta > 0) {
        // The slowdown below only multiplies, so it would never quite reach zero. Under one unit
        // per second, the glide ends.
        if (_velocity.Length() < 1) _velocity = {};
        if (_dragging) {
            // Blends in the rig's measured speed, so that one jerky frame doesn't decide the
            // glide. A frame of 0.02 s counts for 0.2 of the result.
            _velocity = Engine::Lerp(_velocity, (rig - _prevPosition) / delta, delta * 10);
        } else {
            // The power makes the slowdown independent of the frame rate. With a rate of 0.001,
            // about half the speed is left after 0.1 s.
            _velocity = _velocity * std::pow(DecelerationRate, delta);
            // The rig has already been moved in this frame, so this step shows in the next one.
            SetPosition(_position + _velocity * delta);
        }
    }
    _prevPosition = rig;
}

// ---- Where it can go -----------------------------------------------------------------------------------

static Tarvik::CamData DataOf(const CameraScroll& scroll) {
    return scroll.Controller ? scroll.Controller->Data : Tarvik::CamData();
}

float CameraScroll::CameraAdditionalWidth() const {
    return DataOf(*this).CameraAdditionalWidth * 0.5f;
}
float CameraScroll::CameraAdditionalHeight() const {
    return DataOf(*this).CameraViewHalfHeight;
}
float CameraScroll::AvailableWidthForCamera() const {
    return _size.X - DataOf(*this).CameraViewDefaultWidth - CameraAdditionalWidth();
}
float CameraScroll::AvailableHeightForCamera() const {
    return _size.Y - DataOf(*this).CameraViewHeight;
}

// How much less the view shows on each side than without zoom.
static Vec2 LeftFreeByZoom(const CameraScroll& scroll) {
    const Tarvik::CamData data = DataOf(scroll);
    // With a `CameraViewHeight` of 10 and a half height of 4, one unit is free above and below,
    // and 1.5 at each side for an aspect of 1.5. Never negative, so a larger view doesn't shrink
    // the range.
    const float above = std::max(data.CameraViewHeight / 2 - data.CameraViewHalfHeight, 0.f);
    return {above * data.CurrentAspect, above};
}

float CameraScroll::ClampPositionX(float value) const {
    const float free = LeftFreeByZoom(*this).X;
    // For a room 40 wide, a default view of 20 and an additional width of 1, the range is 1 to 19.
    // With 1.5 free by zoom, it is -0.5 to 20.5.
    return Clamp(value, CameraAdditionalWidth() - free, AvailableWidthForCamera() + free);
}
float CameraScroll::ClampPositionY(float value) const {
    // Without vertical moves, the value is ignored and the rig stays at its height.
    if (!Controller || !Controller->AllowYMoving) return Owner().LocalPosition().Y;
    const float free = LeftFreeByZoom(*this).Y;
    return Clamp(value, -free, AvailableHeightForCamera() + free);
}
Vec2 CameraScroll::ClampPosition(Vec2 value) const {
    return {ClampPositionX(value.X), ClampPositionY(value.Y)};
}

// ---- Where it is ---------------------------------------------------------------------------------------

void CameraScroll::SetPosition(Vec2 position) {
    if (IsAllowed) _position = ClampPosition(position);
}
void CameraScroll::SetPositionX(float value, bool force) {
    // `force` overrides `IsAllowed`, but not the range.
    if (IsAllowed || force) _position.X = ClampPositionX(value);
}
void CameraScroll::SetPositionY(float value, bool force) {
    if (IsAllowed || force) _position.Y = ClampPositionY(value);
}

float CameraScroll::NormalizedPosition() const {
    const float room = AvailableWidthForCamera();
    // A room no wider than the view leaves nothing to divide by.
    return room > 0 ? _position.X / room : 0;
}
float CameraScroll::GetPositionXFromNormalized(float value) const {
    return ClampPositionX(AvailableWidthForCamera() * value);
}

void CameraScroll::SetInstantPosition(float x) {
    SetPositionX(x);
    MoveRig();
    // During a drag, `ApplyInertia` derives the speed from the distance to `_prevPosition`, so the
    // jump must not show up there.
    _prevPosition = _position;
}
void CameraScroll::SetInstantPosition(Vec2 position) {
    // Y has to be set first, because the call below moves the rig on both axes.
    if (Controller && Controller->AllowYMoving) SetPositionY(position.Y);
    SetInstantPosition(position.X);
}

void CameraScroll::OnDrag(Vec2 delta) {
    // The rig moves against the finger, so the room follows it: at a sensitivity of 1.5, 10 pixels
    // to the right move the rig 15 units to the left.
    SetPosition(_position - delta * ScrollSensitivity);
}

}  // namespace Zadodir
