#include "game/core/sound/AudioSourceWrapper.h"

#include "engine/tween/TweenNode.h"

namespace Zadodir {

void AudioSourceWrapper::SetClip(std::shared_ptr<const Engine::AudioClip> clip, float clipVolume) {
    _clipVolume = clipVolume;
    Value()->SetClip(std::move(clip));
    RecalculateVolume();
}

void AudioSourceWrapper::SetVolume(float volume) {
    _sourceVolume = volume;
    RecalculateVolume();
}

float AudioSourceWrapper::GetChangeVolumeDuration(float newValue) const {
    return std::abs(newValue - _sourceVolume) / ChangeVolumeSpeed;
}

void AudioSourceWrapper::ChangeVolume(float newVolume) {
    _changeVolumeTween.Kill();
    _changeVolumeTween =
        Engine::TweenTo(Engine::Ref<AudioSourceWrapper>(this), &AudioSourceWrapper::Volume,
                        &AudioSourceWrapper::SetVolume, newVolume, GetChangeVolumeDuration(newVolume));
}

void AtmosphereAudioSourceWrapper::SetAtmosphereVolume(float newVolume, float panStereo) {
    _atmosphereVolume = newVolume;
    Value()->SetPan(panStereo);
    RecalculateVolume();
}

}  // namespace Zadodir
