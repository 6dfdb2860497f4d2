// Mixes all voices. The audio device takes the samples from Mix; without one, Advance moves the voices on.
#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Service.h"
#include "engine/data/Value.h"

namespace Engine {

template <class T>
class Fields;

// A volume that many voices share. The volumes of the groups above it in Path() apply, too.
class AudioGroup {
public:
    const std::string& Path() const { return _path; }  // "Master/Sounds/Atmosphere"
    float Gain() const { return _gain.load(std::memory_order_relaxed); }

private:
    friend class AudioMixer;
    std::string _path;
    std::string _parameter;
    float _decibels = 0;
    std::atomic<float> _gain = 1;  // includes the gains of the groups above
};

// In files a group is named by its path or the end of it.
template <>
struct TextForm<const AudioGroup*> {
    static bool Read(std::string_view text, std::string_view format, const AudioGroup*& group);
    static std::string Write(const AudioGroup* const& group, std::string_view format);
};

struct AudioGroupInfo {
    std::string Path;
    float Decibels = 0;
    std::string Parameter;  // the group's name in GetParameter and SetParameter, if it has one

    static void Describe(Fields<AudioGroupInfo>& f);
};

// One playback of a clip. Copies refer to the same playback, which goes on when the last copy is gone.
class Voice {
public:
    Voice() = default;

    bool IsPlaying() const;  // true until the clip's end or Stop, also while paused
    void Stop();
    void SetPaused(bool paused);
    void SetVolume(float volume);
    void SetPan(float pan);  // -1 left, 1 right
    void SetLoop(bool loop);
    void SetGroup(const AudioGroup* group);  // nullptr: no group changes the volume
    void SetIgnoresListenerPause(bool ignores);
    float Time() const;  // seconds into the clip

private:
    friend class AudioMixer;
    struct State;
    std::shared_ptr<State> _state;
};

struct VoiceSettings {
    float Volume = 1;
    float Pan = 0;
    bool Loop = false;
    bool Paused = false;
    bool IgnoresListenerPause = false;
    const AudioGroup* Group = nullptr;
};

class AudioMixer : public Service<AudioMixer> {
public:
    static constexpr int Rate = 48000;
    static constexpr float SilentDecibels = -80;

    explicit AudioMixer(const std::vector<AudioGroupInfo>& groups = {});
    ~AudioMixer();
    // Updates volumes and parameter names, and adds new groups. Existing groups stay valid.
    void SetGroups(const std::vector<AudioGroupInfo>& groups);

    Voice Play(std::shared_ptr<const AudioClip> clip, const VoiceSettings& settings = {});

    // Finds "Master/Sounds/Stove" by its whole path or by the end of it, "Sounds/Stove" or "Stove".
    const AudioGroup* FindGroup(std::string_view path) const;
    std::optional<float> GetParameter(std::string_view name) const;  // decibels
    bool SetParameter(std::string_view name, float decibels);

    void SetListenerPaused(bool paused) { _listenerPaused = paused; }

    // Without a device: advances the voices by this time.
    void Advance(double seconds);
    // Writes the next frames, left and right in turn, between -1 and 1. A device calls this on its own
    // thread.
    void Mix(float* out, size_t frames);
    // Without a device: appends the mix to `recording` from now on; nullptr ends the recording.
    void SetRecording(std::vector<float>* recording) {
        _recording = recording, _heard = recording != nullptr;
    }
    // Whether a device or a recording takes the mix. Otherwise Play leaves OGG clips packed.
    void SetHeard(bool heard) { _heard = heard; }
    bool IsHeard() const { return _heard; }

private:
    void TakeNewVoices();
    void Step(float* out, size_t frames);
    void Limit(float* out, size_t frames);
    void ApplyLevels();

    std::vector<std::unique_ptr<AudioGroup>> _groups;
    std::atomic<bool> _listenerPaused = false;
    bool _heard = false;
    double _owedFrames = 0;
    std::vector<float>* _recording = nullptr;

    std::mutex _gate;  // held only to move a few pointers
    std::vector<std::shared_ptr<Voice::State>> _new;
    std::vector<std::shared_ptr<Voice::State>> _ended;  // freed on the game's thread

    // Used only within Mix and Advance.
    std::vector<std::shared_ptr<Voice::State>> _voices;
    float _limit = 1;
};

}  // namespace Engine
