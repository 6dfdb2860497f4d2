#include "game/core/sound/SoundManager.h"

#include "engine/time/Clock.h"
#include "framework/bundles/IBundlesLoader.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/AudioSettings.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Engine::AudioSource;
using Engine::Promise;
using Engine::Ref;
using Engine::Task;
using Tarvik::Log;

void SoundManager::Describe(Engine::Fields<SoundManager>& f) {
    f.Value("default", &SoundManager::DefaultSoundAudioSource).Required();
    f.Value("music", &SoundManager::MusicAudioSource).Required();
    f.Value("atmosphere", &SoundManager::AtmosphereAudioSource).Required();
}

void SoundManager::Started() {
    MusicAudioSource->AudioSource()->SetIgnoresListenerPause(true);
}

// ---- The catalogue -------------------------------------------------------------------------------------

std::vector<SoundRow> SoundManager::GetAllSoundInfos(const SoundId& soundId) const {
    std::vector<SoundRow> rows;
    if (!soundId.IsValid()) {
        Log::TraceError(GameLogTag::Audio, "Sound id is invalid");
        return rows;
    }
    if (!GameState::HasInstance()) return rows;
    const auto& catalogue = GameState::Instance().Get<SoundController>().SoundConfig();
    if (!catalogue) return rows;
    for (const SoundInfo& row : catalogue->Sounds)
        if (row.Id == soundId.Value()) rows.emplace_back(catalogue, &row);
    if (rows.empty())
        Log::TraceErrorFormat(GameLogTag::Audio, "No sound infos found for id {0}", soundId.Value());
    return rows;
}

SoundRow SoundManager::GetSoundInfo(const SoundId& soundId) const {
    std::vector<SoundRow> rows = GetAllSoundInfos(soundId);
    if (rows.empty()) return nullptr;
    return rows[_variants() % rows.size()];
}

const Engine::AudioGroup* SoundManager::GetSoundMixerGroup(const std::string& groupName) const {
    const std::string path = "Master/" + groupName;
    const Engine::AudioGroup* group = Engine::AudioMixer::Current().FindGroup(path);
    if (!group)
        Log::TraceErrorFormat(GameLogTag::Audio,
                              "SoundManager.GetMixerGroup(): Audio mixer group \"{0}\" not found", path);
    return group;
}

Ref<AudioSource> SoundManager::GetSoundAudioSource(const std::string& groupName) {
    Ref<AudioSource>& source = _soundSources[groupName];
    if (source) return source;
    const Engine::AudioGroup* group = GetSoundMixerGroup(groupName);
    if (!group) return DefaultSoundAudioSource;
    source = &Owner().Add<AudioSource>();
    source->SetPlayOnStart(false);
    source->SetGroup(group);
    return source;
}

// ---- Clips ---------------------------------------------------------------------------------------------

Promise<ClipRef> SoundManager::LoadSound(const SoundRow& row) {
    if (auto clip = _clips.find(row); clip != _clips.end()) return Promise<ClipRef>::Resolved(clip->second);
    Ref<SoundManager> self = this;
    return _loader.AsyncLoad(row).Then([self, row](const ClipRef& clip) {
        self->_clips.emplace(row, clip);
        return clip;
    });
}

void SoundManager::Caching(const SoundId& soundId) {
    for (const SoundRow& row : GetAllSoundInfos(soundId)) LoadSound(row);
}

void SoundManager::Play(const SoundId& soundId) {
    if (SoundRow row = GetSoundInfo(soundId)) Play(row);
}
void SoundManager::Play(const SoundRow& row) {
    auto clip = _clips.find(row);
    if (clip == _clips.end()) return;
    // The same clip several times at once would only be louder.
    const double now = Engine::Clock::Current().RealTime();
    const auto [begun, isFirst] = _begun.try_emplace(clip->second, now);
    if (!isFirst && now - begun->second < AtOnce) return;
    begun->second = now;
    GetSoundAudioSource(row->Group)->PlayOneShot(clip->second, row->Volume);
}

float SoundManager::GetClipDuration(const SoundId& soundId) {
    SoundRow row = GetSoundInfo(soundId);
    auto clip = _clips.find(row);
    return clip == _clips.end() ? 0 : clip->second->Length();
}

// ---- With a key ----------------------------------------------------------------------------------------

void SoundManager::PlayInPool(const SoundId& soundId, const SoundKey& key, bool loop, bool ignorePause) {
    SoundRow row = GetSoundInfo(soundId);
    if (!row || row->AssetName.empty() || row->BundleName.empty())
        return Log::TraceErrorFormat(GameLogTag::Audio, "SoundManager: Invalid sound info for id {0}!",
                                     soundId);
    _pool.Book(key, row);
    Ref<SoundManager> self = this;
    auto play = [self, row, key, loop, ignorePause](const ClipRef& clip) {
        self->_pool.Play(key, row, clip, self->GetSoundMixerGroup(row->Group), loop, ignorePause);
    };
    auto giveUp = [self, row, key](const std::exception&) {
        if (self) self->_pool.GiveUp(key, row);
    };
    LoadSound(row).Then(play).Catch(giveUp);
}

void SoundManager::StopInPool(const SoundKey& key, float fadeOut) {
    if (fadeOut > 0)
        _pool.FadeOut(key, fadeOut);
    else
        _pool.Stop(key);
}

// ---- Background noise ----------------------------------------------------------------------------------

void SoundManager::PlayAtmosphereSound(const SoundId& soundId) {
    SoundRow row = GetSoundInfo(soundId);
    if (!row) return;
    Ref<SoundManager> self = this;
    const uint32_t wish = ++_streetWish;
    LoadSound(row).Then([self, row, wish](const ClipRef& clip) {
        if (self->_streetWish != wish) return;
        AtmosphereAudioSourceWrapper& source = *self->AtmosphereAudioSource;
        const Engine::AudioGroup* group = self->GetSoundMixerGroup(row->Group);
        source.SetClip(clip, row->Volume);
        source.AudioSource()->SetGroup(group ? group : self->GetSoundMixerGroup("Sounds/Atmosphere"));
        source.SetLoop(true);
        source.Play();
    });
}

void SoundManager::StopAtmosphereSound() {
    ++_streetWish;
    AtmosphereAudioSource->Stop();
}

void SoundManager::ChangeMusicVolume(float volume) {
    AtmosphereAudioSource->ChangeVolume(volume);
    MusicAudioSource->ChangeVolume(volume);
}

void SoundManager::ChangeMusicVolumeTemporary(float volume, float duration) {
    TweenHelper::ReplaceSequence(this, _musicVolumeSeq);
    ChangeMusicVolume(volume);
    auto goBack = [this] { ChangeMusicVolume(1); };
    _musicVolumeSeq.Wait(duration - 2 * MusicAudioSource->GetChangeVolumeDuration(volume))
        .Call({this, goBack});
}

// ---- Music ---------------------------------------------------------------------------------------------

Promise<> SoundManager::OnSceneLoad(const SceneName& sceneName) {
    if (Ref<AudioSettings> settings = Get<AudioSettings>())
        settings->UpdateAllVolume();  // the game state may have been reloaded with other settings
    if (ToMusicSceneType(sceneName.Type) == MusicSceneType::NotSupported) return Promise<>::Resolved();
    _pool.Clear();
    ForgetClips();
    PrepareCommonClips();
    ++_musicWish;
    _musicPlayingLoop.Stop();
    _musicQueue.OnSceneLoad(sceneName);
    return StartMusic();
}

// Drops all loaded clips except the common ones of the present catalogue.
void SoundManager::ForgetClips() {
    const auto& catalogue = GameState::Instance().Get<SoundController>().SoundConfig();
    _begun.clear();
    std::erase_if(_clips, [&](const auto& clip) {
        const SoundRow& row = clip.first;
        const bool isOld = row.owner_before(catalogue) || catalogue.owner_before(row);
        return isOld || row->BundleName != SoundController::CommonSoundBundleName;
    });
}

// Loads the common clips ahead of time, as Play is silent while a clip is missing.
void SoundManager::PrepareCommonClips() {
    const auto& catalogue = GameState::Instance().Get<SoundController>().SoundConfig();
    if (!catalogue) return;
    for (const SoundInfo& row : catalogue->Sounds)
        if (row.BundleName == SoundController::CommonSoundBundleName) LoadSound({catalogue, &row});
}

// Begins with a track that is already on the device, if there is one.
Promise<> SoundManager::StartMusic() {
    const std::vector<SoundRow>& tracks = _musicQueue.TracksList();
    if (tracks.empty()) return Promise<>::Resolved();
    auto first = std::ranges::find_if(tracks, [](const SoundRow& track) {
        return Tarvik::IBundlesLoader::Current().IsBundleDownloaded(track->BundleName);
    });
    SoundRow track = first == tracks.end() ? tracks[0] : *first;
    Ref<SoundManager> self = this;
    return PlayMusic(track, tracks.size() == 1).Then([self, track, wish = _musicWish] {
        if (self->_musicWish != wish) return;  // a later OnSceneLoad has replaced this request
        self->MusicAudioSource->ChangeVolume(1);
        self->_musicQueue.Remove(track);
        self->_musicPlayingLoop = self->Run(self->StartMusicPlayingLoop());
    });
}

Promise<> SoundManager::PlayMusic(SoundRow row, bool loop) {
    Promise<> over;
    Ref<SoundManager> self = this;
    auto play = [self, row, loop, wish = _musicWish](const ClipRef& clip) {
        if (self->_musicWish == wish) self->PlayMusicImmediately(row, clip, loop);
    };
    LoadSound(row).Then(play).Finally([over] { over.Resolve(); });
    return over;
}

void SoundManager::PlayMusicImmediately(const SoundRow& row, const ClipRef& clip, bool loop) {
    MusicAudioSource->SetLoop(loop);
    if (_lastMusicInfo && _lastMusicInfo->AssetName == row->AssetName && MusicAudioSource->IsPlaying())
        return;
    LeaveTrack(row);
    const Engine::AudioGroup* group = GetSoundMixerGroup(row->Group);
    MusicAudioSource->SetClip(clip, row->Volume);
    MusicAudioSource->AudioSource()->SetGroup(group ? group : GetSoundMixerGroup("Music"));
    MusicAudioSource->Play();
    _lastMusicInfo = row;
}

// Loads the next track while the present one plays. If the next one isn't loaded by the end, the present one
// is played again.
Task SoundManager::StartMusicPlayingLoop() {
    while (true) {
        SoundRow next = _musicQueue.GetNextTrack();
        if (!next) co_return;
        Promise<ClipRef> loading = LoadSound(next);
        while (MusicAudioSource->IsPlaying()) {
            co_await Engine::NextFrame();
        }
        SoundRow track = loading.State() == Engine::PromiseState::Resolved ? next : _lastMusicInfo;
        if (track) {
            Promise<> begun = PlayMusic(track, false);
            co_await begun;
        }
        if (!MusicAudioSource->IsPlaying()) {  // no music could be loaded
            co_await Engine::Seconds(RetryInterval);
        }
    }
}

void SoundManager::LeaveTrack(const SoundRow& next) {
    if (!_lastMusicInfo || _lastMusicInfo->AssetName == next->AssetName) return;
    _clips.erase(_lastMusicInfo);
    if (_lastMusicInfo->BundleName != next->BundleName)
        Tarvik::IBundlesLoader::Current().UnloadBundle(_lastMusicInfo->BundleName);
}

}  // namespace Zadodir
