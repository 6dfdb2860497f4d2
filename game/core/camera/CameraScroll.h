// Moves the rig that carries a room's camera, and lets it glide on after a drag. The rig's position is the
// lower left corner of what a 16:9 screen would show without zoom, relative to the same corner of the room.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CameraScrollController;

class CameraScroll final : public Engine::Component {
public:
    bool Inertia = true;
    float DecelerationRate = 0.001f;  // the part of the speed that is left after a second
    float ScrollSensitivity = 1;      // world units that the rig moves for each pixel of a drag
    Engine::Ref<CameraScrollController> Controller;
    // If false, only forced moves work until the next `LateStep`.
    bool IsAllowed = true;

    static Engine::Ref<CameraScroll> Instance() { return _instance; }

    // ---- The rig's range, which grows when the view is zoomed in
    // `CameraAdditionalWidth` is how much more the screen shows on each side than a 16:9 screen, without
    // zoom. Can be negative.
    float CameraAdditionalWidth() const;
    float CameraAdditionalHeight() const;
    float AvailableWidthForCamera() const;
    float AvailableHeightForCamera() const;
    float ClampPositionX(float value) const;
    float ClampPositionY(float value) const;
    Engine::Vec2 ClampPosition(Engine::Vec2 value) const;

    // ---- The rig's position, which the setters keep inside the range
    Engine::Vec2 Position() const { return _position; }
    void SetPosition(Engine::Vec2 position);
    void SetPositionX(float value, bool force = false);
    void SetPositionY(float value, bool force = false);
    float NormalizedPosition() const;  // from 0 at the left to 1 at the right, on a 16:9 screen without zoom
    void SetNormalizedPosition(float value) { SetPositionX(GetPositionXFromNormalized(value)); }
    void ForceNormalizedPosition(float value) { SetPositionX(GetPositionXFromNormalized(value), true); }
    float GetPositionXFromNormalized(float value) const;
    // Moves the rig immediately, without giving it any speed.
    void SetInstantPosition(float x);
    void SetInstantPosition(Engine::Vec2 position);

    // ---- From the finger
    void OnInitializePotentialDrag() { _velocity = {}; }
    void OnBeginDrag() { _dragging = true; }
    void OnDrag(Engine::Vec2 delta);  // in pixels
    void OnEndDrag() { _dragging = false; }

    static void Describe(Engine::Fields<CameraScroll>& f);

    void Created() override;
    void Enabled() override { _instance = this; }
    void Started() override;
    void LateStep() override;
    void Disabled() override;

private:
    void MoveRig();
    void ApplyInertia();

    static inline Engine::Ref<CameraScroll> _instance;

    Engine::Vec2 _position, _velocity, _size, _prevPosition;
    bool _dragging = false;
};

}  // namespace Zadodir
