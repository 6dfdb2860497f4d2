/*
 * Mixes clips into a stereo float stream. Play puts a voice's state in `_new`; the mixing side
 * takes it into `_voices`, which it uses without a lock, and passes ended ones back through
 * `_ended`, to be freed by a later Play. `_gate` guards these two lists, while a voice's settings
 * travel through atomics. Mix works in pieces of RampFrames: it steps the voices, then limits
 * their sum. Advance moves the same voices by the clock, without output unless it is recording,
 * and must not run at the same time as Mix.
 */
#include "engine/audio/AudioMixer.h"

#include "engine/core/Math.h"
#include "engine/data/Type.h"

namespace Engine {

// A change of volume is spread over this many frames, about 5 ms, to avoid clicks.
static constexpr size_t RampFrames = 256;

// The state of one voice, which the game's thread and the mixing thread share.
struct Voice::State {
    // Set by the game.
    std::atomic<float> Volume, Pan;
    std::atomic<bool> Loop, Paused, IgnoresListenerPause;
    std::atomic<const AudioGroup*> Group;
    std::atomic<bool> Stopped = false;
    // Set by the mixer. Position counts the clip's frames in 32.32 fixed point, so that steps add up exactly.
    std::atomic<uint64_t> Position = 0;
    std::atomic<bool> Ended = false;

    const std::shared_ptr<const AudioClip> Clip;
    // Rounded up, so that a clip isn't a hair short of End after its exact duration, which would
    // keep it alive for another step. A clip at the mixer's own rate moves by exactly 1 << 32.
    const uint64_t Stride;  // how far Position moves per frame of the output
    const uint64_t End;
    // The levels reached at the end of the last piece, where the next ramp begins. They and
    // Sounded belong to the mixing side alone and so aren't atomic.
    float Left = 0, Right = 0;
    bool Sounded = false;

    State(std::shared_ptr<const AudioClip> clip, const VoiceSettings& s)
        : Volume(s.Volume),
          Pan(s.Pan),
          Loop(s.Loop),
          Paused(s.Paused),
          IgnoresListenerPause(s.IgnoresListenerPause),
          Group(s.Group),
          Clip(std::move(clip)),
          Stride(((static_cast<uint64_t>(Clip->Rate()) << 32) + AudioMixer::Rate - 1) / AudioMixer::Rate),
          End(static_cast<uint64_t>(Clip->Frames()) << 32) {}

    bool Step(float* out, size_t frames, bool listenerPaused);
    void AddTo(float* out, size_t frames, uint64_t at, bool loop, float left, float right);
};

// Returns whether the voice goes on.
bool Voice::State::Step(float* out, size_t frames, bool listenerPaused) {
    bool stopped = Stopped;
    bool held = stopped || Paused || (listenerPaused && !IgnoresListenerPause);
    bool loop = Loop;
    uint64_t at = Position;
    if (out) {
        // A held voice aims at zero volume, so it fades out instead of breaking off.
        float volume = held ? 0 : std::max(Volume.load(), 0.f);
        if (const AudioGroup* group = Group) volume *= group->Gain();
        float pan = Clamp(Pan.load(), -1.f, 1.f);
        // The far side is turned down and the near one stays: a pan of 0.5 gives 0.5 left and 1
        // right.
        float left = volume * std::min(1 - pan, 1.f), right = volume * std::min(1 + pan, 1.f);
        // A new sound isn't faded in: a fade would soften its beginning.
        if (!Sounded && !held) Left = left, Right = right;
        Sounded |= !held;
        if (Left != 0 || Right != 0 || left != 0 || right != 0) AddTo(out, frames, at, loop, left, right);
    }
    // A held voice keeps its place, also while it fades out.
    if (stopped) return out && (Left != 0 || Right != 0);
    if (held) return true;
    at += frames * Stride;
    if (at >= End && !loop) {
        Ended = true;
        return false;
    }
    // Keeps what is left over, so that a loop has no gap: a 100-frame clip at 90 that moves by 256
    // goes on at 46.
    Position = at % End;
    return true;
}

void Voice::State::AddTo(float* out, size_t frames, uint64_t at, bool loop, float left, float right) {
    const int16_t* data = Clip->Data();
    const size_t count = Clip->Frames(), ready = Clip->FramesReady();
    const bool stereo = Clip->Channels() == 2;
    constexpr float unit = 1 / 32768.f;
    // Comes to 1 / 256 for pieces of up to 256 frames, so a short piece covers only part of the
    // way: 64 frames take a level from 0 to 0.25 of its target, the next 64 to 0.4375.
    const float share = std::min(1.f, static_cast<float>(frames) / RampFrames) / static_cast<float>(frames);
    const float leftStep = (left - Left) * share, rightStep = (right - Right) * share;
    float l = Left * unit, r = Right * unit;
    for (size_t i = 0; i < frames; ++i, at += Stride, l += leftStep * unit, r += rightStep * unit) {
        if (at >= End) {
            if (!loop) break;
            at %= End;
        }
        // The upper half is the frame, the lower half the place between it and the next: at 2.5,
        // frames 2 and 3 count half each. The last frame is joined to the first in a loop,
        // otherwise to itself.
        size_t here = at >> 32, next = here + 1;
        if (next == count) next = loop ? 0 : here;
        // Frames that aren't unpacked yet are silent, but the position moves on, so the voice
        // keeps its time.
        if (std::max(here, next) >= ready) continue;
        float between = static_cast<float>(static_cast<uint32_t>(at)) * 0x1p-32f;
        if (stereo) {
            float a = data[2 * here], b = data[2 * here + 1];
            out[2 * i] += l * (a + (data[2 * next] - a) * between);
            out[2 * i + 1] += r * (b + (data[2 * next + 1] - b) * between);
        } else {
            float a = data[here];
            a += (data[next] - a) * between;
            out[2 * i] += l * a;
            out[2 * i + 1] += r * a;
        }
    }
    // A fade ends when what is left of it can't be heard.
    auto reach = [&](float from, float step, float to) {
        float now = from + step * static_cast<float>(frames);
        return std::abs(to - now) < 1e-5f ? to : now;
    };
    // Landing exactly on the target matters: Step compares the levels with 0 to skip silent voices
    // and to drop stopped ones.
    Left = reach(Left, leftStep, left);
    Right = reach(Right, rightStep, right);
}

bool Voice::IsPlaying() const {
    return _state && !_state->Stopped && !_state->Ended;
}
void Voice::Stop() {
    if (_state) _state->Stopped = true;
}
void Voice::SetPaused(bool paused) {
    if (_state) _state->Paused = paused;
}
void Voice::SetVolume(float volume) {
    if (_state) _state->Volume = volume;
}
void Voice::SetPan(float pan) {
    if (_state) _state->Pan = pan;
}
void Voice::SetLoop(bool loop) {
    if (_state) _state->Loop = loop;
}
void Voice::SetGroup(const AudioGroup* group) {
    if (_state) _state->Group = group;
}
void Voice::SetIgnoresListenerPause(bool ignores) {
    if (_state) _state->IgnoresListenerPause = ignores;
}
float Voice::Time() const {
    if (!_state) return 0;
    return static_cast<float>(static_cast<double>(_state->Position) * 0x1p-32 / _state->Clip->Rate());
}

bool TextForm<const AudioGroup*>::Read(std::string_view text, std::string_view, const AudioGroup*& group) {
    // An unknown path fails and leaves `group` as it was; an empty text succeeds, even without a
    // mixer.
    const AudioGroup* found = AudioMixer::Exists() ? AudioMixer::Current().FindGroup(text) : nullptr;
    if (found || text.empty()) group = found;
    return found || text.empty();
}
std::string TextForm<const AudioGroup*>::Write(const AudioGroup* const& group, std::string_view) {
    return group ? group->Path() : "";
}

void AudioGroupInfo::Describe(Fields<AudioGroupInfo>& f) {
    f.Value("path", &AudioGroupInfo::Path);
    f.Value("decibels", &AudioGroupInfo::Decibels);
    f.Value("parameter", &AudioGroupInfo::Parameter);
}

AudioMixer::AudioMixer(const std::vector<AudioGroupInfo>& groups) {
    SetGroups(groups);
}
AudioMixer::~AudioMixer() = default;

static float GainOf(float decibels) {
    return decibels <= AudioMixer::SilentDecibels ? 0 : std::pow(10.f, decibels / 20);
}

// Groups are matched by path and changed in place, and none is removed, because voices hold plain
// pointers to them. For the groups listed, levels set by SetParameter are overwritten.
void AudioMixer::SetGroups(const std::vector<AudioGroupInfo>& groups) {
    for (const AudioGroupInfo& info : groups) {
        auto same = [&](const auto& group) { return group->_path == info.Path; };
        auto found = std::ranges::find_if(_groups, same);
        if (found == _groups.end()) {
            _groups.push_back(std::make_unique<AudioGroup>());
            found = _groups.end() - 1;
        }
        (*found)->_path = info.Path;
        (*found)->_parameter = info.Parameter;
        (*found)->_decibels = info.Decibels;
    }
    ApplyLevels();
}

void AudioMixer::ApplyLevels() {
    for (auto& group : _groups) {
        float gain = 1;
        // The gain includes the groups above in the path: with Master at -6 and Master/Music at
        // -2, music gets -8 decibels, about 0.4. The slash keeps Master from matching
        // Master2/Music.
        for (auto& above : _groups)
            if (above == group || group->_path.starts_with(above->_path + "/"))
                gain *= GainOf(above->_decibels);
        group->_gain = gain;
    }
}

const AudioGroup* AudioMixer::FindGroup(std::string_view path) const {
    // A full path wins over an ending: Music finds Master/Music only if no group is called just
    // that.
    for (auto& group : _groups)
        if (group->_path == path) return group.get();
    if (path.empty()) return nullptr;
    for (auto& group : _groups)
        if (group->_path.ends_with("/" + std::string(path))) return group.get();
    return nullptr;
}

std::optional<float> AudioMixer::GetParameter(std::string_view name) const {
    for (auto& group : _groups)
        if (!name.empty() && group->_parameter == name) return group->_decibels;
    return std::nullopt;
}

bool AudioMixer::SetParameter(std::string_view name, float decibels) {
    for (auto& group : _groups) {
        if (name.empty() || group->_parameter != name) continue;
        group->_decibels = decibels;
        // Groups below this one depend on its level, so the gains are worked out again.
        ApplyLevels();
        return true;
    }
    return false;
}

Voice AudioMixer::Play(std::shared_ptr<const AudioClip> clip, const VoiceSettings& settings) {
    Voice voice;
    if (!clip) return voice;
    if (_heard) {
        // Waits for the first two seconds, then has the rest unpacked while the voice plays.
        clip->WaitForBeginning();
        clip->Unpack();
    }
    voice._state = std::make_shared<Voice::State>(std::move(clip), settings);
    // `ended` outlives `lock`, so that the mixing thread needn't wait while the voices are freed.
    std::vector<std::shared_ptr<Voice::State>> ended;
    std::scoped_lock lock(_gate);
    ended.swap(_ended);
    _new.push_back(voice._state);
    return voice;
}

void AudioMixer::TakeNewVoices() {
    std::scoped_lock lock(_gate);
    _voices.insert(_voices.end(), _new.begin(), _new.end());
    _new.clear();
}

void AudioMixer::Advance(double seconds) {
    _owedFrames += std::max(seconds, 0.0) * Rate;
    // Whole frames are played and the fraction is kept: two calls that owe 0.6 each give 0, then
    // 1, with 0.2 left.
    auto frames = static_cast<size_t>(_owedFrames);
    _owedFrames -= static_cast<double>(frames);
    if (_recording) {
        _recording->resize(_recording->size() + 2 * frames);
        return Mix(_recording->data() + _recording->size() - 2 * frames, frames);
    }
    TakeNewVoices();
    Step(nullptr, frames);
}

void AudioMixer::Mix(float* out, size_t frames) {
    std::fill_n(out, 2 * frames, 0.f);
    TakeNewVoices();
    // Short pieces let levels and limiter follow changes quickly: 600 frames become 256, 256 and
    // 88.
    for (size_t done = 0; done < frames; done += RampFrames) {
        size_t count = std::min(RampFrames, frames - done);
        Step(out + 2 * done, count);
        Limit(out + 2 * done, count);
    }
}

void AudioMixer::Step(float* out, size_t frames) {
    bool paused = _listenerPaused;
    // Each voice is stepped exactly once, and those that ended stay intact from `gone` on, which
    // remove_if wouldn't promise.
    auto gone = std::stable_partition(_voices.begin(), _voices.end(),
                                      [&](auto& voice) { return voice->Step(out, frames, paused); });
    if (gone == _voices.end()) return;
    std::scoped_lock lock(_gate);
    _ended.insert(_ended.end(), std::make_move_iterator(gone), std::make_move_iterator(_voices.end()));
    _voices.erase(gone, _voices.end());
}

// When the mix is too loud, turns it down for a while and rounds off the peaks that are left.
void AudioMixer::Limit(float* out, size_t frames) {
    constexpr float ceiling = 0.9f, release = 0.04f;
    float peak = 0;
    for (size_t i = 0; i < 2 * frames; ++i) peak = std::max(peak, std::abs(out[i]));
    float wanted = peak > ceiling ? ceiling / peak : 1;
    // Down at once, up slowly: a peak of 1.8 asks for 0.5 by the end of this piece, and a quiet
    // piece after it brings back 4% of the gap, to 0.52.
    float to = wanted < _limit ? wanted : _limit + (wanted - _limit) * release;
    // The slow return would only creep towards 1; this ends it, so that quiet mixes pass unchanged
    // again.
    if (to > 0.9999f) to = 1;
    if (_limit == 1 && to == 1) return;
    float gain = _limit, step = (to - _limit) / static_cast<float>(frames);
    for (size_t i = 0; i < frames; ++i, gain += step) {
        for (float* sample : {out + 2 * i, out + 2 * i + 1}) {
            float value = *sample * gain, over = std::abs(value) - ceiling;
            // Peaks early in a piece come before the gain is down. A value of 1 becomes 0.9 + 0.1
            // * tanh(1), about 0.976, and no result goes beyond 1.
            if (over > 0)
                value = std::copysign(ceiling + (1 - ceiling) * std::tanh(over / (1 - ceiling)), value);
            *sample = value;
        }
    }
    _limit = to;
}

}  // namespace Engine
