// Turns the text of an effect or a piece of music into notes for instruments.
#pragma once

#include <string>
#include <vector>

#include "tools/sound/Harmony.h"
#include "tools/sound/Instrument.h"

namespace Tools {

// What one instrument plays in a score.
struct Part {
    std::string Player;
    std::vector<Note> Notes;
    float Decibels = 0;  // how much louder this part is than one with 0
    float Pan = 0;
    float Room = 0;  // how much of the part goes into the reverb
    const SoundLine* Line = nullptr;
};

struct Score {
    std::string Name;
    bool Loops = false;
    bool Stereo = false;
    bool IsMusic = false;
    float Length = 0;       // seconds; 0: an effect that ends when all notes have faded
    float Loudness = -20;   // decibels, measured as the ear hears it
    float RoomSeconds = 1;  // how long the reverb lasts
    std::vector<Part> Parts;
    // The chords of music, each with the second at which it begins.
    std::vector<std::pair<float, Chord>> Harmony;
};

using Players = std::function<const Instrument*(std::string_view name)>;
Score ReadEffect(const SoundLine& line, const Players& players);
Score ReadMusic(const SoundLine& line, const Players& players);

}  // namespace Tools
