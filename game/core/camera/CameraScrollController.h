// Lets the player drag a room, and the game scroll to a part of it. Must be on the object that receives the drags.
#pragma once

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"
#include "framework/app/CameraUtility.h"
#include "framework/events/Subscriptions.h"

namespace Zadodir {

class CameraScroll;
struct ScrollMoveTo;

class CameraScrollController final : public Engine::Component,
                                     public Engine::TakesDragChances,
                                     public Engine::TakesDragStarts,
                                     public Engine::TakesDrags,
                                     public Engine::TakesDragEnds {
public:
    static constexpr float ScrollDuration = 0.75f;

    Engine::Vec2 InitialPosition;
    Engine::Vec2 TargetingOffset;         // subtracted from the goals of `SetScrollTo` and `ScrollMoveTo`
    Engine::Ref<Engine::Object> Content;  // an object as large as the room
    bool AllowYMoving = false;
    bool AllowMoving = true;  // the player can drag the room
    Tarvik::CamData Data;

    Engine::Ref<Engine::Camera> Camera();
    void Init(Engine::Ref<CameraScroll> owner);

    // Takes `ScrollDuration`. A scroll that is under way jumps to its goal first.
    void SetScrollTo(Engine::Vec2 canvasPos);
    void StopScrolling();

    static void Describe(Engine::Fields<CameraScrollController>& f);

    void Enabled() override;
    void Disabled() override;
    void DragPossible(const Engine::Pointer& pointer) override;
    void DragStarted(const Engine::Pointer& pointer) override;
    void Dragged(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer& pointer) override;

private:
    void OnCameraHasChanged();
    void ScrollMove(const ScrollMoveTo& e);
    bool TakesDragsNow() const { return _owner && AllowMoving; }

    Engine::Ref<CameraScroll> _owner;
    Engine::Ref<Engine::Camera> _cam;
    float _widestSize = 0;
    Engine::OwnedSequence _sequence;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
