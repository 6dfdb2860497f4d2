// Plays everything that the player hears: short sounds, sounds that can be stopped, the scene's music and the noise of
// the street. There is one for the whole game; most callers go through SoundHelper.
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
    static constexpr float RetryInterval = 30;  // seconds, while no music can be had
    static constexpr double AtOnce = 0.03;      // seconds in which the same sound is heard only once

    Engine::Ref<Engine::AudioSource> DefaultSoundAudioSource;  // for groups that the mixer doesn't have
    Engine::Ref<AudioSourceWrapper> MusicAudioSource;
    Engine::Ref<AtmosphereAudioSourceWrapper> AtmosphereAudioSource;

    // Begins the music of the coming scene; resolves when it plays, or can't. One without music of its own changes
    // nothing.
    Engine::Promise<> OnSceneLoad(const SceneName& sceneName);

    // ---- Once
    void Caching(const SoundId& soundId);  // starts to load what isn't there
    void Play(const SoundId& soundId);
    void Play(const SoundRow& row);  // if its clip is there
    float GetClipDuration(const SoundId& soundId);

    // ---- With a key
    void PlayInPool(const SoundId& soundId, const SoundKey& key, bool loop, bool ignorePause);
    void StopInPool(const SoundKey& key, float fadeOut);
    void PauseInPool(const SoundKey& key) { _pool.Pause(key); }
    void UnPauseInPool(const SoundKey& key) { _pool.UnPause(key); }

    // ---- Music and street
    void PlayAtmosphereSound(const SoundId& soundId);
    void StopAtmosphereSound();
    void StopMusic() { MusicAudioSource->Stop(); }
    void PauseMusic() { MusicAudioSource->Pause(); }
    void UnPauseMusic() { MusicAudioSource->UnPause(); }
    void ChangeMusicVolume(float volume);  // of both
    void ChangeMusicVolumeTemporary(float volume, float duration);

    // Everything but the music.
    void Pause() { Engine::AudioMixer::Current().SetListenerPaused(true); }
    void UnPause() { Engine::AudioMixer::Current().SetListenerPaused(false); }

    // ---- The catalogue
    SoundRow GetSoundInfo(const SoundId& soundId) const;  // one of the sound's rows, by chance; or none
    std::vector<SoundRow> GetAllSoundInfos(const SoundId& soundId) const;
    const Engine::AudioGroup* GetSoundMixerGroup(const std::string& groupName) const;  // none is logged
    Engine::Ref<Engine::AudioSource> GetSoundAudioSource(const std::string& groupName);

    static void Describe(Engine::Fields<SoundManager>& f);

    void Started() override;
    void Destroyed() override;
    void CheckDescription() override {}
    void AfterLevelStarted() override {}

private:
    Engine::Promise<ClipRef> LoadSound(const SoundRow& row);

    void ForgetClips();
    void PrepareCommonClips();
    Engine::Promise<> StartMusic();
    Engine::Promise<> PlayMusic(SoundRow row, bool loop);  // resolves either way
    void PlayMusicImmediately(const SoundRow& row, const ClipRef& clip, bool loop);
    Engine::Task StartMusicPlayingLoop();
    void LeaveTrack(const SoundRow& next);

    // Since the last scene with music; the common ones for longer.
    std::unordered_map<SoundRow, ClipRef> _clips;
    std::unordered_map<ClipRef, double> _begun;  // when each was last played once
    std::unordered_map<std::string, Engine::Ref<Engine::AudioSource>> _soundSources;  // by group
    mutable std::minstd_rand _variants;  // of their own, as no sound may change what happens in the game
    AudioContentLoader _loader{*this};
    AudioSourcePool _pool{*this};
    MusicQueue _musicQueue;
    // What comes late is heard only if nothing else was asked for in the meantime.
    uint32_t _musicWish = 0, _streetWish = 0;
    SoundRow _lastMusicInfo;  // what the music source has played last
    Engine::TaskHandle _musicPlayingLoop;
    Engine::Sequence _musicVolumeSeq;
};

}  // namespace Zadodir
