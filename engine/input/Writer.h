// Interface of components that take text from the keyboard. Only one of them has the keyboard at a time, see
// Input::StartWriting.
#pragma once

#include <string_view>

#include "engine/core/Math.h"

namespace Engine {

// Back is also the Escape key. Control, T, Y and F1 are for the team's tools.
enum class Key { Other, Back, Enter, Erase, EraseNext, Left, Right, Home, End, Control, T, Y, F1 };

struct Writer {
    virtual void Written(std::string_view text) = 0;
    virtual void KeyTyped(Key key) = 0;  // called repeatedly while the key is held
    virtual void WritingEnded() = 0;     // this Writer no longer has the keyboard
    // The part of the screen, in pixels, that the keyboard must not cover.
    virtual Rect WritingPlace() const = 0;

protected:
    ~Writer() = default;
};

}  // namespace Engine
