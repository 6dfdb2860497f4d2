// Plays, pauses and stops sounds. Does nothing while there is no sound manager.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/core/sound/SoundKey.h"

namespace Zadodir {

class SoundHelper {
public:
    // Plays the sound once. If its clip isn't loaded yet, nothing is heard, and the clip is loaded for the
    // next time.
    static void PlaySound(const SoundId& id);
    static void Prepare(const SoundId& id);  // loads the clip, so that the sound is heard the first time, too
    static void PlayAtmosphericSound(const SoundId& id);
    // PauseGroup, UnPauseGroup and StopGroup act on all sounds that PlaySound has started in a group of
    // SoundConfig.
    static void PauseGroup(const std::string& group);
    static void UnPauseGroup(const std::string& group);
    static void StopGroup(const std::string& group);

    static void ChangeMusicVolume(float volume);
    static void ChangeMusicVolumeTemporary(float volume, float duration);
    static void PauseMusic();
    static void UnPauseMusic();
    static void PauseAll();  // pauses all sounds except the music
    static void UnPauseAll();

    // Sounds that can be stopped. Each key has one at a time.
    static void PlayInPool(const SoundId& id, const SoundKey& key, bool loop);
    static void StopInPool(const SoundKey& key, float fadeOut = 0);
    static void PauseInPool(const SoundKey& key);
    static void UnPauseInPool(const SoundKey& key);

    static float GetClipDuration(const SoundId& id);  // 0 until the clip is loaded
};

}  // namespace Zadodir
