// A finger or the mouse, and the interfaces through which components hear of it.
//
// Presses and the wheel go to the object under the pointer, all other events to the object that was pressed. When that has
// no active component for the event, the nearest object above it that has one gets the event.
#pragma once

#include "engine/object/Object.h"

namespace Engine {

// Input never removes a Pointer, so a component may hold a reference to it.
struct Pointer {
    int Id = 0;     // fingers count from 0; the mouse is 0
    Vec2 Position;  // on the screen, in pixels from the bottom left
    Vec2 Delta;     // movement within this frame
    Vec2 PressPosition;
    Vec2 Wheel;  // notches turned; up and right are positive
    bool IsDown = false;
    // True once the pressed pointer has moved further than `Input::DragThreshold`, if the pressed object or
    // one above it takes drags.
    bool IsDragging = false;
    Ref<Object> Pressed;  // what Input::TopmostAt found when the pointer went down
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
