// A finger or the mouse, and what a component implements to hear of it.
//
// An event goes to the frontmost object under the pointer or, when that does not want it, to the nearest one
// above it that does. There every active component with the interface is called.
#pragma once

#include "engine/object/Object.h"

namespace Engine {

// Input keeps a pointer up to date for as long as it lives, so a component may hold a reference to it.
struct Pointer {
    int Id = 0;          // fingers count from 0; the mouse is 0
    Vec2 Position;       // on the screen, in pixels from the bottom left
    Vec2 Delta;          // movement since the last step
    Vec2 PressPosition;  // where the pointer went down last
    Vec2 Wheel;          // notches turned; up and right are positive
    bool IsDown = false;
    bool IsDragging = false;  // moved far enough while something that can be dragged is pressed
    Ref<Object> Pressed;      // the frontmost object under the pointer when it went down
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
// Called after the release, when it happened over the same object and nothing was dragged.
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
