// Plays the game's music, sounds and background noise. Most callers use SoundHelper.
#pragma once

#include <random>

#include "framework/app/SingleBehaviour.h"
#include "game/core/sound/AudioSourcePool.h"
#include "game/core/sound/AudioSourceWrapper.h"
#include "game/core/sound/MusicQueue.h"
#include "game/core/sound/SoundId.h"

namespace Zadodir {

class SoundManager final : public Tarvik::ImmortalSingleton<SoundManager> {
public:
    static constexpr float RetryInterval = 30;  // seconds until the next attempt when no music can be loaded
    static constexpr double AtOnce = 0.03;      // Play doesn't start a clip again within this many seconds

    // Used by Play for sounds whose group the mixer lacks.
    Engine::Ref<Engine::AudioSource> DefaultSoundAudioSource;
    Engine::Ref<AudioSourceWrapper> MusicAudioSource;
    Engine::Ref<AtmosphereAudioSourceWrapper> AtmosphereAudioSource;

    // Stops the sounds that have a key, and starts the music of the next scene. Does neither if that isn't
    // the title screen, a kitchen or a room.
    Engine::Promise<> OnSceneLoad(const SceneName& sceneName);

    // ---- Short sounds
    void Caching(const SoundId& soundId);  // loads the sound's missing clips
    void Play(const SoundId& soundId);
    void Play(const SoundRow& row);  // does nothing if its clip isn't loaded
    float GetClipDuration(const SoundId& soundId);

    // ---- Sounds that can be stopped by their key
    void PlayInPool(const SoundId& soundId, const SoundKey& key, bool loop, bool ignorePause);
    void StopInPool(const SoundKey& key, float fadeOut);
    void PauseInPool(const SoundKey& key) { _pool.Pause(key); }
    void UnPauseInPool(const SoundKey& key) { _pool.UnPause(key); }

    // ---- Music and background noise
    void PlayAtmosphereSound(const SoundId& soundId);
    void StopAtmosphereSound();
    void StopMusic() { MusicAudioSource->Stop(); }
    void PauseMusic() { MusicAudioSource->Pause(); }
    void UnPauseMusic() { MusicAudioSource->UnPause(); }
    void ChangeMusicVolume(float volume);  // also changes the volume of the background noise
    void ChangeMusicVolumeTemporary(float volume, float duration);

    // Pause and UnPause don't affect the music.
    void Pause() { Engine::AudioMixer::Current().SetListenerPaused(true); }
    void UnPause() { Engine::AudioMixer::Current().SetListenerPaused(false); }

    // ---- The catalogue
    SoundRow GetSoundInfo(const SoundId& soundId) const;  // a random variant of the sound, or null
    std::vector<SoundRow> GetAllSoundInfos(const SoundId& soundId) const;
    const Engine::AudioGroup* GetSoundMixerGroup(const std::string& groupName) const;  // logs a missing group
    Engine::Ref<Engine::AudioSource> GetSoundAudioSource(const std::string& groupName);

    static void Describe(Engine::Fields<SoundManager>& f);

    void Started() override;
    void CheckDescription() override {}
    void AfterLevelStarted() override {}

private:
    Engine::Promise<ClipRef> LoadSound(const SoundRow& row);

    void ForgetClips();
    void PrepareCommonClips();
    Engine::Promise<> StartMusic();
    Engine::Promise<> PlayMusic(SoundRow row, bool loop);  // resolves even if the track can't be loaded
    void PlayMusicImmediately(const SoundRow& row, const ClipRef& clip, bool loop);
    Engine::Task StartMusicPlayingLoop();
    void LeaveTrack(const SoundRow& next);

    std::unordered_map<SoundRow, ClipRef> _clips;
    std::unordered_map<ClipRef, double> _begun;  // the real time at which Play last started each clip
    std::unordered_map<std::string, Engine::Ref<Engine::AudioSource>> _soundSources;  // by group
    // Picks the variants of sounds. It is separate, so that sounds don't change the game's other random
    // numbers.
    mutable std::minstd_rand _variants;
    AudioContentLoader _loader{*this};
    AudioSourcePool _pool{*this};
    MusicQueue _musicQueue;
    // Music and background noise are only played if their counter hasn't changed while the clip was being
    // loaded.
    uint32_t _musicWish = 0, _streetWish = 0;
    SoundRow _lastMusicInfo;
    Engine::TaskHandle _musicPlayingLoop;
    Engine::OwnedSequence _musicVolumeSeq;
};

}  // namespace Zadodir
