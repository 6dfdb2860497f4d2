/*
 * Ties sound into the asset system: one loader serves both file suffixes, and the groups of a data
 * file are handed to the current mixer.
 */
#include "engine/audio/AudioAssets.h"

#include "engine/assets/AssetFiles.h"

namespace Engine {

void AudioLevels::Describe(Fields<AudioLevels>& f) {
    f.List("Groups", &AudioLevels::Groups);
}

void AudioLevels::Apply() {
    if (auto levels = Assets::Current().Find<AudioLevels>("AudioLevels"))
        AudioMixer::Current().SetGroups(levels->Groups);
}

void RegisterAudioAssets() {
    for (const char* suffix : {".ogg", ".wav"}) {
        // FromFile tells the formats apart by their first bytes, so a wrong suffix does no harm.
        AssetFiles::AddKind<AudioClip>(suffix, [](const AssetFile& file) -> std::shared_ptr<const Asset> {
            return AudioClip::FromFile(file.Name, std::as_bytes(std::span(file.Bytes)), file.Owner);
        });
    }
}

}  // namespace Engine
