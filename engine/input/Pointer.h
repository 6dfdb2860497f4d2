// A finger or the mouse, and the interfaces through which components hear of it.
//
// An event goes to the object under the pointer, or to the one that was pressed. When no active component there has the
// event's interface, the event goes to the nearest object above that has such a component.
#pragma once

#include "engine/object/Object.h"

namespace Engine {

// Input keeps each Pointer for as long as Input lives, so a component may hold a reference to it.
struct Pointer {
    int Id = 0;     // fingers count from 0; the mouse is 0
    Vec2 Position;  // on the screen, in pixels from the bottom left
    Vec2 Delta;     // movement within this frame
    Vec2 PressPosition;
    Vec2 Wheel;  // notches turned; up and right are positive
    bool IsDown = false;
    // something that can be dragged was pressed, and the pointer has moved far enough since
    bool IsDragging = false;
    Ref<Object> Pressed;  // the frontmost object under the pointer when it went down
};

struct TakesPresses {
    virtual void PointerPressed(const Pointer& pointer) = 0;

protected:
    ~TakesPresses() = default;
};
// Called on the object that was pressed, wherever the pointer is let go.
struct TakesReleases {
    virtual void PointerReleased(const Pointer& pointer) = 0;

protected:
    ~TakesReleases() = default;
};
// Called after the release when the press was a tap on the object, not a drag.
struct TakesClicks {
    virtual void PointerClicked(const Pointer& pointer) = 0;

protected:
    ~TakesClicks() = default;
};
// Called right after the press, before it is clear whether the pointer will move.
struct TakesDragChances {
    virtual void DragPossible(const Pointer& pointer) = 0;

protected:
    ~TakesDragChances() = default;
};
struct TakesDragStarts {
    virtual void DragStarted(const Pointer& pointer) = 0;

protected:
    ~TakesDragStarts() = default;
};
struct TakesDrags {
    virtual void Dragged(const Pointer& pointer) = 0;

protected:
    ~TakesDrags() = default;
};
struct TakesDragEnds {
    virtual void DragEnded(const Pointer& pointer) = 0;

protected:
    ~TakesDragEnds() = default;
};
struct TakesWheel {
    virtual void WheelTurned(const Pointer& pointer) = 0;

protected:
    ~TakesWheel() = default;
};

}  // namespace Engine
