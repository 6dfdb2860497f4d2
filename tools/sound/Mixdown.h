// Mixes the recorded parts of a score: places them, adds the room's echo, and brings the whole to its loudness.
#pragma once

#include <vector>

#include "tools/sound/Score.h"

namespace Tools {

struct Recording {
    int Channels = 1;
    std::vector<float> Samples;  // two channels alternate

    size_t Frames() const { return Samples.size() / static_cast<size_t>(Channels); }
};

// Records one part alone, on one channel, with its instrument's own loudness.
std::vector<float> RecordPart(const Part& part, const Instrument& player);

// `parts` are the recordings of the score's parts in their order.
Recording MixDown(const Score& score, std::vector<std::vector<float>> parts);

// The loudness as the ear hears it, in decibels: of the whole recording, or only of its loudest moment.
float Loudness(const Recording& recording, bool loudestMoment);

}  // namespace Tools
