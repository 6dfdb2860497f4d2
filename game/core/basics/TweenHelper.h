// Creates and ends sequences and tweens, and adds common movements to them.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class TweenHelper {
public:
    // Names the sequence after its owner while logs are enabled.
    static Engine::Sequence CreateSequence(Engine::Ref<Engine::Component> owner);
    // End the animation in the field, at its final values, and empty the field. `Kill` ends it where it is.
    static void ResetSequence(Engine::Sequence& field, Engine::Callbacks callbacks = Engine::Callbacks::Skip);
    static void ResetTween(Engine::Tween& field, Engine::Callbacks callbacks = Engine::Callbacks::Skip);
    static Engine::Sequence ReplaceSequence(Engine::Ref<Engine::Component> owner, Engine::Sequence& field,
                                            Engine::Callbacks callbacks = Engine::Callbacks::Skip);
    static void SetPaused(const Engine::Sequence& seq, bool paused) { paused ? seq.Pause() : seq.Play(); }
    static void CheckSequences();  // ends all sequences and tweens, if any is playing

    // Adds a flight of `item` to `goal`, by way of `past` if that is given. SendItemTo appends the flight and
    // gives the item the goal's scale. SendItemToInsert starts the flight at `delay` seconds of the sequence.
    static void SendItemTo(const Engine::Sequence& seq, Engine::Ref<Engine::Object> item,
                           Engine::Ref<Engine::Object> goal, Engine::Ref<Engine::Object> past = {},
                           float speedScale = 1);
    static void SendItemToInsert(const Engine::Sequence& seq, Engine::Ref<Engine::Object> item,
                                 Engine::Ref<Engine::Object> goal, Engine::Ref<Engine::Object> past,
                                 float delay);
    // Shows the effect, lets it rise by `height`, and hides it again.
    static void DoRewardEffect(Engine::Ref<Engine::Object> effect, float height);
};

}  // namespace Zadodir
