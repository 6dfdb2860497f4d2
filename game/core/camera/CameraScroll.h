// Moves the rig that carries a room's camera: with the finger, and gliding on when it lets go. The rig's place is the
// left and lower edge of what a screen of 16:9 would show, counted from those edges of the room.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CameraScrollController;

class CameraScroll final : public Engine::Component {
public:
    bool Inertia = true;
    float DecelerationRate = 0.001f;  // of its speed, this is left after a second
    float ScrollSensitivity = 1;      // units for each pixel under the finger
    Engine::Ref<CameraScrollController> Controller;
    // Off: whatever doesn't force it leaves the view alone, until the end of the frame.
    bool IsAllowed = true;

    // The one that is switched on; absent when there is none.
    static Engine::Ref<CameraScroll> Instance() { return _instance; }

    // ---- Where it can go: whoever is nearer sees less, and so gets further
    float CameraAdditionalWidth() const;  // that the screen shows on each side, beyond 16:9
    float CameraAdditionalHeight() const;
    float AvailableWidthForCamera() const;
    float AvailableHeightForCamera() const;
    float ClampPositionX(float value) const;
    float ClampPositionY(float value) const;
    Engine::Vec2 ClampPosition(Engine::Vec2 value) const;

    // ---- Where it is. It always stays inside the room.
    Engine::Vec2 Position() const { return _position; }
    void SetPosition(Engine::Vec2 position);
    void SetPositionX(float value, bool force = false);
    void SetPositionY(float value, bool force = false);
    float NormalizedPosition() const;  // 0 at the left end, 1 at the right
    void SetNormalizedPosition(float value) { SetPositionX(GetPositionXFromNormalized(value)); }
    void ForceNormalizedPosition(float value) { SetPositionX(GetPositionXFromNormalized(value), true); }
    float GetPositionXFromNormalized(float value) const;
    // The rig moves in this very call, and the jump gives it no speed.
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
