// Plays sounds for its object: one clip that may loop, and any number of others on top.
#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/object/Component.h"

namespace Engine {

class AudioSource : public Component {
public:
    static void Describe(Fields<AudioSource>& f);

    void Play();  // plays from the beginning, even when paused
    void Pause();
    void Resume();
    void Stop();
    // True until the clip has ended or was stopped, also while it is paused. One-shots don't count.
    bool IsPlaying() const { return _voice.IsPlaying(); }
    float Time() const { return _voice.Time(); }  // seconds into the clip

    // Plays another clip on top, any number at once. Pause and Stop affect these clips too.
    void PlayOneShot(std::shared_ptr<const AudioClip> clip, float volumeFactor = 1);

    const std::shared_ptr<const AudioClip>& Clip() const { return _clip; }
    void SetClip(std::shared_ptr<const AudioClip> clip);  // setting another clip stops the present one
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    float Pan() const { return _pan; }
    void SetPan(float pan);  // -1 left, 1 right
    bool Loops() const { return _loop; }
    void SetLoop(bool loop);
    const AudioGroup* Group() const { return _group; }
    void SetGroup(const AudioGroup* group);
    void SetPlayOnStart(bool play) { _playOnStart = play; }
    bool IgnoresListenerPause() const { return _ignoresListenerPause; }
    void SetIgnoresListenerPause(bool ignores);

    void Enabled() override;
    void Disabled() override;

private:
    struct OneShot {
        Voice Sound;
        float Factor;
    };

    Voice Begin(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop);
    template <class Change>
    void ForEachVoice(const Change& change);

    std::shared_ptr<const AudioClip> _clip;
    const AudioGroup* _group = nullptr;
    float _volume = 1;
    float _pan = 0;
    bool _loop = false;
    bool _playOnStart = true;
    bool _ignoresListenerPause = false;

    Voice _voice;
    std::vector<OneShot> _oneShots;
};

}  // namespace Engine
