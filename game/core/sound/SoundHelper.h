// Short calls to the SoundManager. They do nothing while there is none.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/core/sound/SoundKey.h"

namespace Zadodir {

class SoundHelper {
public:
    // Loads the sound's clip if needed. If that takes time, nothing is played, not even later.
    static void PlaySound(const SoundId& id);
    static void Prepare(const SoundId& id);  // loads the sound's clips ahead of time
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
    static void PauseAll();  // doesn't affect the music
    static void UnPauseAll();

    // Sounds that can be stopped by their key. Each key has one at a time.
    static void PlayInPool(const SoundId& id, const SoundKey& key, bool loop);
    static void StopInPool(const SoundKey& key, float fadeOut = 0);
    static void PauseInPool(const SoundKey& key);
    static void UnPauseInPool(const SoundKey& key);

    static float GetClipDuration(const SoundId& id);  // 0 while the clip isn't loaded
};

}  // namespace Zadodir
