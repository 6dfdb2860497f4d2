// Brings the mixer in line with the player's switches, and silences it while nobody looks at the game.
#pragma once

#include "engine/audio/AudioMixer.h"
#include "game/core/basics/GameComponent.h"

namespace Zadodir {

struct AppFocusChanged;
struct Settings_MusicChanged;
struct Settings_SoundChanged;

class AudioSettings final : public GameComponent {
public:
    const Engine::AudioGroup* MusicMixerGroup = nullptr;     // without effect: tunes name their group
    const Engine::AudioGroup* SoundMixerGroup = nullptr;     // also that of sounds which can be stopped
    std::string MusicVolumeParameter, SoundVolumeParameter;  // of the mixer
    float MuteVolumeValue = Engine::AudioMixer::SilentDecibels;

    static Engine::Ref<AudioSettings> Instance();  // absent where no scene has one
    static bool IsAppVisible() { return _appFocus && !_videoAd; }

    static void UpdateVideoAdMute(bool isMuted);  // also between two scenes
    void UpdateAllVolume();
    void UpdateMusic(bool on);
    void UpdateSound(bool on);

    static void Describe(Engine::Fields<AudioSettings>& f);

    void Started() override;

private:
    void OnMusicChanged(const Settings_MusicChanged& e);
    void OnSoundChanged(const Settings_SoundChanged& e);
    void OnFocusChanged(const AppFocusChanged& e);

    float _fullMusicVolumeValue = 0, _fullSoundVolumeValue = 0;

    static inline bool _appFocus = true, _videoAd = false;
};

}  // namespace Zadodir
