// The assets for sound: clips, and the mixer's groups with their levels.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/audio/AudioMixer.h"

namespace Engine {

// As a data file:
//
//     AudioLevels
//       Groups
//         - {path=Master/Music decibels=-2 parameter=MusicVolume}
class AudioLevels : public DataAsset {
public:
    std::vector<AudioGroupInfo> Groups;

    static void Describe(Fields<AudioLevels>& f);

    // Gives the mixer the groups of the data file "AudioLevels", if there is one. Call it when the content is open.
    static void Apply();
};

void RegisterAudioAssets();

}  // namespace Engine
