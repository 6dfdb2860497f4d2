// Sets the volumes of music and sounds by the player's switches. Both are silent while the game has no focus
// or a video advert is open.
#pragma once

#include "engine/audio/AudioMixer.h"
#include "game/core/basics/GameComponent.h"

namespace Zadodir {

struct AppFocusChanged;
struct Settings_MusicChanged;
struct Settings_SoundChanged;

class AudioSettings final : public GameComponent {
public:
    const Engine::AudioGroup* MusicMixerGroup = nullptr;  // unused, as each track names its own group
    // The group of a new source in `AudioSourcePool`, until a sound is played on it.
    const Engine::AudioGroup* SoundMixerGroup = nullptr;
    std::string MusicVolumeParameter, SoundVolumeParameter;
    float MuteVolumeValue = Engine::AudioMixer::SilentDecibels;

    static Engine::Ref<AudioSettings> Instance();
    static bool IsAppVisible() { return _appFocus && !_videoAd; }

    static void UpdateVideoAdMute(bool isMuted);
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
