// How the game makes and ends its movements: an owner holds at most one sequence, and ends it before it
// begins another.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class TweenHelper {
public:
    // Bears the owner's name while logs are on, for those who look for faults.
    static Engine::Sequence CreateSequence(Engine::Ref<Engine::Component> owner);
    // Ends the sequence, at its end values if it is to be completed. Answers none, for the owner's field.
    static Engine::Sequence ResetSequence(const Engine::Sequence& seq, bool complete = true,
                                          bool withCallbacks = false);
    static Engine::Sequence ReplaceSequence(Engine::Ref<Engine::Component> owner, const Engine::Sequence& seq,
                                            bool complete = true, bool withCallbacks = false);
    static void CheckSequences();  // ends all that still moves, as the scenes go
};

}  // namespace Zadodir
