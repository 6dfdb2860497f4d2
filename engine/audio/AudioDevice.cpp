/*
 * Lets SDL's audio thread pull sound from the mixer while a device is open, and has the game's
 * clock move the mixer otherwise.
 */
#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include "engine/audio/AudioMixer.h"

namespace Engine {

bool AudioDevice::Open() {
    if (_device) return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioMixer::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = &_mixer;
    wanted.callback = [](void* mixer, Uint8* out, int bytes) {
        // A frame is two floats, so 8192 bytes are 1024 frames.
        static_cast<AudioMixer*>(mixer)->Mix(reinterpret_cast<float*>(out), bytes / (2 * sizeof(float)));
    };
    _mixer.SetHeard(true);
    _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_device)
        SDL_PauseAudioDevice(_device, 0);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO), _mixer.SetHeard(false);
    return _device;
}

AudioDevice::~AudioDevice() {
    if (!_device) return;
    // Closing waits for a running callback, so the mixer is no longer in use afterwards.
    SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    _mixer.SetHeard(false);
}

void AudioDevice::SetSuspended(bool suspended) {
    // The mixer stands still while suspended, as Step does nothing when a device is open.
    if (_device) SDL_PauseAudioDevice(_device, suspended);
}

void AudioDevice::Step(float delta) {
    if (!_device) _mixer.Advance(delta);
}

}  // namespace Engine
