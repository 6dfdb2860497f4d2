#include "game/core/sound/AudioSettings.h"

#include "engine/object/Scene.h"
#include "framework/events/EventManager.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

using Engine::AudioMixer;
using Tarvik::EventManager;

void AudioSettings::Describe(Engine::Fields<AudioSettings>& f) {
    f.Value("music_group", &AudioSettings::MusicMixerGroup);
    f.Value("music_parameter", &AudioSettings::MusicVolumeParameter);
    f.Value("sound_group", &AudioSettings::SoundMixerGroup);
    f.Value("sound_parameter", &AudioSettings::SoundVolumeParameter);
    f.Value("mute", &AudioSettings::MuteVolumeValue);
}

Engine::Ref<AudioSettings> AudioSettings::Instance() {
    return Engine::Scenes::Current().Get<AudioSettings>();
}

void AudioSettings::Started() {
    EventManager::Subscribe<Settings_MusicChanged>(this, &AudioSettings::OnMusicChanged);
    EventManager::Subscribe<Settings_SoundChanged>(this, &AudioSettings::OnSoundChanged);
    EventManager::Subscribe<AppFocusChanged>(this, &AudioSettings::OnFocusChanged);
    _fullMusicVolumeValue = AudioMixer::Current().GetParameter(MusicVolumeParameter).value_or(0);
    _fullSoundVolumeValue = AudioMixer::Current().GetParameter(SoundVolumeParameter).value_or(0);
    UpdateAllVolume();
}

void AudioSettings::OnMusicChanged(const Settings_MusicChanged& e) {
    UpdateMusic(e.MusicEnabled);
}
void AudioSettings::OnSoundChanged(const Settings_SoundChanged& e) {
    UpdateSound(e.SoundEnabled);
}
void AudioSettings::OnFocusChanged(const AppFocusChanged& e) {
    _appFocus = e.Focus;
    UpdateAllVolume();
}
void AudioSettings::UpdateVideoAdMute(bool isMuted) {
    _videoAd = isMuted;
    if (const Engine::Ref<AudioSettings> settings = Instance()) settings->UpdateAllVolume();
}

void AudioSettings::UpdateAllVolume() {
    const SoundController* switches =
        GameState::HasInstance() ? &GameState::Instance().Get<SoundController>() : nullptr;
    UpdateMusic(IsAppVisible() && (!switches || switches->MusicEnabled()));
    UpdateSound(IsAppVisible() && (!switches || switches->SoundsEnabled()));
}

void AudioSettings::UpdateMusic(bool on) {
    AudioMixer::Current().SetParameter(MusicVolumeParameter, on ? _fullMusicVolumeValue : MuteVolumeValue);
}
void AudioSettings::UpdateSound(bool on) {
    AudioMixer::Current().SetParameter(SoundVolumeParameter, on ? _fullSoundVolumeValue : MuteVolumeValue);
}

}  // namespace Zadodir
