// Reads chords by name, and lays them out for a player's hand.
#pragma once

#include <vector>

#include "tools/sound/SoundText.h"

namespace Tools {

struct Chord {
    int Root = 0;            // 0 to 11, C is 0
    int Bass = 0;            // the lowest note: the root, unless "C/E" names another
    std::vector<int> Tones;  // semitones above the root: first, third, fifth, seventh or sixth, ninth …

    // The semitones from the root to a step of the scale. Steps count from 1, the root. Where the chord has a
    // tone of its own on a step, that one counts.
    int Step(int number) const;
};

Chord ReadChord(const SoundLine& line, std::string_view name);

// Returns the pitches of the chord with this many voices between `low` and `high`, moving as little as possible from
// `before`.
std::vector<int> LayOut(const Chord& chord, size_t voices, int low, int high, const std::vector<int>& before);

}  // namespace Tools
