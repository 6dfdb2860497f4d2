// Reads the names of chords, such as "Cm7", and chooses the pitches that play them.
#pragma once

#include <vector>

#include "tools/sound/SoundText.h"

namespace Tools {

struct Chord {
    int Root = 0;            // 0 to 11, C is 0
    int Bass = 0;            // the same as Root, but E in "C/E"
    std::vector<int> Tones;  // semitones above the root, such as 0, 4 and 7 in "C"

    // How many semitones step `number` of the chord's scale lies above the root, which is step 1.
    int Step(int number) const;
};

Chord ReadChord(const SoundLine& line, std::string_view name);

// Returns as many pitches of the chord as `voices` says, between `low` and `high` and near the pitches
// `before`. Returns none if there is no room for them.
std::vector<int> LayOut(const Chord& chord, size_t voices, int low, int high, const std::vector<int>& before);

}  // namespace Tools
