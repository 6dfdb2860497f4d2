/*
 * Starts and steers the mixer voices of one component. Play keeps a single main voice, while
 * PlayOneShot collects further voices in a list. Setters store a value for voices begun later and
 * also pass it on to the running ones, mostly through ForEachVoice.
 */
#include "engine/audio/AudioSource.h"

namespace Engine {

void AudioSource::Describe(Fields<AudioSource>& f) {
    f.Value("clip", &AudioSource::_clip);
    f.Value("group", &AudioSource::_group);
    f.Value("volume", &AudioSource::_volume);
    f.Value("pan", &AudioSource::_pan);
    f.Value("loop", &AudioSource::_loop);
    f.Value("play_on_start", &AudioSource::_playOnStart);
    f.Value("ignores_listener_pause", &AudioSource::_ignoresListenerPause);
}

void AudioSource::Enabled() {
    if (_playOnStart) Play();
}

void AudioSource::Disabled() {
    Stop();
}

Voice AudioSource::Begin(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop) {
    if (!clip || !IsEnabled() || !Owner().IsActive()) return {};
    return AudioMixer::Current().Play(clip, {.Volume = volume,
                                             .Pan = _pan,
                                             .Loop = loop,
                                             .IgnoresListenerPause = _ignoresListenerPause,
                                             .Group = _group});
}

void AudioSource::Play() {
    // A playback outlives its last handle, so overwriting `_voice` without this stop would leave
    // the old sound running beyond reach.
    _voice.Stop();
    _voice = Begin(_clip, _volume, _loop);
}

void AudioSource::PlayOneShot(std::shared_ptr<const AudioClip> clip, float volumeFactor) {
    // One-shots that have ended are dropped here, so the list doesn't grow with each call. Paused
    // ones still count as playing and stay.
    std::erase_if(_oneShots, [](const OneShot& shot) { return !shot.Sound.IsPlaying(); });
    // The factor is kept so that SetVolume can scale again: volume 0.5 with factor 0.8 plays at
    // 0.4, and after SetVolume(1) at 0.8.
    _oneShots.push_back({Begin(clip, _volume * volumeFactor, false), volumeFactor});
}

template <class Change>
void AudioSource::ForEachVoice(const Change& change) {
    change(_voice, 1.f);
    for (OneShot& shot : _oneShots) change(shot.Sound, shot.Factor);
}

void AudioSource::Pause() {
    ForEachVoice([](Voice& voice, float) { voice.SetPaused(true); });
}
void AudioSource::Resume() {
    ForEachVoice([](Voice& voice, float) { voice.SetPaused(false); });
}
void AudioSource::Stop() {
    ForEachVoice([](Voice& voice, float) { voice.Stop(); });
    _oneShots.clear();
}

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    // Setting the same clip again must not interrupt it.
    if (clip == _clip) return;
    _voice.Stop();
    _clip = std::move(clip);
}
void AudioSource::SetVolume(float volume) {
    _volume = volume;
    ForEachVoice([&](Voice& voice, float factor) { voice.SetVolume(volume * factor); });
}
void AudioSource::SetPan(float pan) {
    _pan = pan;
    ForEachVoice([&](Voice& voice, float) { voice.SetPan(pan); });
}
void AudioSource::SetLoop(bool loop) {
    _loop = loop;
    // One-shots are left out: they always begin without a loop.
    _voice.SetLoop(loop);
}
void AudioSource::SetGroup(const AudioGroup* group) {
    _group = group;
    ForEachVoice([&](Voice& voice, float) { voice.SetGroup(group); });
}
void AudioSource::SetIgnoresListenerPause(bool ignores) {
    _ignoresListenerPause = ignores;
    ForEachVoice([&](Voice& voice, float) { voice.SetIgnoresListenerPause(ignores); });
}

}  // namespace Engine
