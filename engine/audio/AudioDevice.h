// Plays the mixer's sound through the speakers. Without a device, Step moves the mixer on.
#pragma once

#include <cstdint>

namespace Engine {

class AudioMixer;

class AudioDevice {
public:
    explicit AudioDevice(AudioMixer& mixer) : _mixer(mixer) {}
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    bool Open();  // false when there is no device; the game then plays on in silence
    void SetSuspended(bool);
    void Step(float delta);

private:
    AudioMixer& _mixer;
    uint32_t _device = 0;
};

}  // namespace Engine
