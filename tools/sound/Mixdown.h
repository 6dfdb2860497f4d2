// Records the parts of a score and mixes them into one sound.
#pragma once

#include <vector>

#include "tools/sound/Score.h"

namespace Tools {

struct Recording {
    int Channels = 1;
    std::vector<float> Samples;  // with two channels, left and right alternate

    size_t Frames() const { return Samples.size() / static_cast<size_t>(Channels); }
};

// Records one part alone, on one channel.
std::vector<float> RecordPart(const Part& part, const Instrument& player);

// `parts` are the recordings of the score's parts in their order.
Recording MixDown(const Score& score, std::vector<std::vector<float>> parts);

// The loudness as the ear hears it, in decibels: of the whole recording, or only of its loudest moment.
float Loudness(const Recording& recording, bool loudestMoment);

}  // namespace Tools
