// Interface of components that take what the player writes. One at a time has the device's keyboard, see
// Input::StartWriting.
#pragma once

#include <string_view>

#include "engine/core/Math.h"

namespace Engine {

// Back is also escape. Control, T, Y and F1 are for the team's tools.
enum class Key { Other, Back, Enter, Erase, EraseNext, Left, Right, Home, End, Control, T, Y, F1 };

struct Writer {
    virtual void Written(std::string_view text) = 0;
    virtual void KeyTyped(Key key) = 0;     // again and again while it is held
    virtual void WritingEnded() = 0;        // the player has closed the keyboard, or writes elsewhere
    virtual Rect WritingPlace() const = 0;  // in pixels of the screen, so that the keyboard doesn't cover it

protected:
    ~Writer() = default;
};

}  // namespace Engine
