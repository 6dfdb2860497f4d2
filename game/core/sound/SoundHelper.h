// The short way to make something heard. Nothing happens while there is no sound manager.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/core/sound/SoundKey.h"

namespace Zadodir {

class SoundHelper {
public:
    // Once, and without delay: a sound whose clip still has to be fetched is heard only from the next time on.
    static void PlaySound(const SoundId& id);
    static void Prepare(const SoundId& id);  // fetches it, so that it is heard the first time as well
    static void PlayAtmosphericSound(const SoundId& id);
    // All that PlaySound has begun of a group of the catalogue.
    static void PauseGroup(const std::string& group);
    static void UnPauseGroup(const std::string& group);
    static void StopGroup(const std::string& group);

    static void ChangeMusicVolume(float volume);
    static void ChangeMusicVolumeTemporary(float volume, float duration);
    static void PauseMusic();
    static void UnPauseMusic();
    static void PauseAll();  // but for the music
    static void UnPauseAll();

    // Sounds that can be stopped, by whoever makes them. Each key has one at a time.
    static void PlayInPool(const SoundId& id, const SoundKey& key, bool loop);
    static void StopInPool(const SoundKey& key, float fadeOut = 0);
    static void PauseInPool(const SoundKey& key);
    static void UnPauseInPool(const SoundKey& key);

    static float GetClipDuration(const SoundId& id);  // 0 while it isn't there
};

}  // namespace Zadodir
