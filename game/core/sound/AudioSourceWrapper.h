// An audio source whose volume is the one that the game sets, multiplied by the clip's own volume.
#pragma once

#include "engine/audio/AudioSource.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class AudioSourceWrapper : public BaseWrapper<Engine::AudioSource> {
public:
    static constexpr float ChangeVolumeSpeed = 3;  // per second

    Engine::Ref<Engine::AudioSource> AudioSource() const { return Value(); }

    bool IsPlaying() const { return Value()->IsPlaying(); }  // also true while paused
    bool Loops() const { return Value()->Loops(); }
    void SetLoop(bool loop) { Value()->SetLoop(loop); }
    void SetClip(std::shared_ptr<const Engine::AudioClip> clip, float clipVolume);

    // The volume that the game has set, without the clip's own.
    float Volume() const { return _sourceVolume; }
    void ChangeVolume(float newVolume);  // gradually, with ChangeVolumeSpeed
    float GetChangeVolumeDuration(float newValue) const;

    void Play() { Value()->Play(); }
    void Pause() { Value()->Pause(); }
    void UnPause() { Value()->Resume(); }
    void Stop() { Value()->Stop(); }

protected:
    virtual float FullVolume() const { return _sourceVolume * _clipVolume; }
    void RecalculateVolume() { Value()->SetVolume(FullVolume()); }

private:
    void SetVolume(float volume);

    float _sourceVolume = 1, _clipVolume = 0;
    Engine::OwnedTween _changeVolumeTween;
};

// An audio source whose volume also depends on how far the camera is from the sound.
class AtmosphereAudioSourceWrapper final : public AudioSourceWrapper {
public:
    void SetAtmosphereVolume(float newVolume, float panStereo);

protected:
    float FullVolume() const override { return AudioSourceWrapper::FullVolume() * _atmosphereVolume; }

private:
    float _atmosphereVolume = 0;
};

}  // namespace Zadodir
