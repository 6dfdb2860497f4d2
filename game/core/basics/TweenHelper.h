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
    // Ends what the field holds, at its end values if it is to be completed, and empties the field.
    static void ResetSequence(Engine::Sequence& field, bool complete = true, bool withCallbacks = false);
    static void ResetTween(Engine::Tween& field, bool complete = true, bool withCallbacks = false);
    // The same, and begins another one there.
    static Engine::Sequence ReplaceSequence(Engine::Ref<Engine::Component> owner, Engine::Sequence& field,
                                            bool complete = true, bool withCallbacks = false);
    static void SetPaused(const Engine::Sequence& seq, bool paused) { paused ? seq.Pause() : seq.Play(); }
    static void CheckSequences();  // ends all that still moves, as the scenes go

    // Sends an item to where another object is, past a third one if there is any: at the end of the sequence,
    // taking on the size of its goal, or at a moment of it. Without an item or a goal nothing happens.
    static void SendItemTo(const Engine::Sequence& seq, Engine::Ref<Engine::Object> item,
                           Engine::Ref<Engine::Object> goal, Engine::Ref<Engine::Object> past = {},
                           float speedScale = 1);
    static void SendItemToInsert(const Engine::Sequence& seq, Engine::Ref<Engine::Object> item,
                                 Engine::Ref<Engine::Object> goal, Engine::Ref<Engine::Object> past,
                                 float delay);
    // Shows the effect, lets it rise by this much, and takes it away again.
    static void DoRewardEffect(Engine::Ref<Engine::Object> effect, float height);
};

}  // namespace Zadodir
