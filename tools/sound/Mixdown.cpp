/*
 * Places the notes of a part on one mono track, then balances the tracks and blends them into a
 * finished recording. Each track is measured alone, scaled and panned; some of it may also enter a
 * reverb shared by the parts, whose echoes land on the same two sides. Rumble is cut next, and a
 * loop's tail is folded onto its beginning. One gain for the wanted loudness follows, then the
 * limiter and, unless the sound loops, a fade. The order matters, as each step builds on the
 * levels and the length left by the one before.
 */
#include "tools/sound/Mixdown.h"

#include "tools/sound/Dsp.h"

namespace Tools {

static constexpr float Rate = SoundRate;
static constexpr float Ceiling = 0.89f;  // the highest peak; packing into an OGG file can add a little

// Notes may come in any order and overlap, since each is added to what the track already holds.
// `Start` must not be negative, because it becomes an unsigned index.
std::vector<float> RecordPart(const Part& part, const Instrument& player) {
    std::vector<float> track;
    uint32_t seed = 1;
    for (const Note& note : part.Notes) {
        std::vector<float> sound = player.Play(note, seed += 77);
        auto at = static_cast<size_t>(note.Start * Rate);
        if (track.size() < at + sound.size()) {
            // Reserves twice what is needed, so that a long row of notes doesn't copy the whole
            // track each time it grows a little.
            if (track.capacity() < at + sound.size()) track.reserve(2 * (at + sound.size()));
            track.resize(at + sound.size());
        }
        for (size_t i = 0; i < sound.size(); ++i) track[at + i] += sound[i];
    }
    return track;
}

namespace {

// A ring buffer: Out gives the value that In stored `frames` calls ago, and 0 until then. In each
// step Out must be read before In, which overwrites that very value.
class Delay {
public:
    explicit Delay(size_t frames) : _line(frames) {}
    float Out() const { return _line[_at]; }
    void In(float value) {
        _line[_at] = value;
        if (++_at == _line.size()) _at = 0;
    }
    size_t Frames() const { return _line.size(); }

private:
    std::vector<float> _line;
    size_t _at = 0;
};

// A reverb of eight echoes that feed each other.
class Walls {
public:
    explicit Walls(float seconds) {
        float size = std::clamp(std::sqrt(seconds / 1.5f), 0.25f, 1.1f);
        for (int frames : {953, 1093, 1277, 1447, 1627, 1823, 2011, 2237}) {
            _echoes.emplace_back(static_cast<size_t>(static_cast<float>(frames) * size));
            // Makes each echo lose 60 dB in `seconds`, whatever its length, as exp(-6.9) is about
            // 0.001. With 1.5 seconds, the echo of 953 frames keeps exp(-6.9 * 953 / 48000), about
            // 0.87, per round.
            _kept.push_back(std::exp(-6.9f * static_cast<float>(_echoes.back().Frames()) / (seconds * Rate)));
        }
        for (int frames : {149, 211, 307, 431})
            _spread.emplace_back(static_cast<size_t>(static_cast<float>(frames) * size) + 1);
        _rumble.Set(180, 1.41f, Rate);
    }

    void Run(float in, float& left, float& right) {
        _rumble.Run(in);
        in = _rumble.High;
        // Smears a click into many before it reaches the echoes, yet passes all frequencies
        // equally loud, because the 0.6 subtracted ahead is matched by the 0.6 fed back.
        for (Delay& spread : _spread) {
            float out = spread.Out() - 0.6f * in;
            spread.In(in + 0.6f * out);
            in = out;
        }
        float echo[8];
        for (size_t i = 0; i < 8; ++i) {
            _soft[i] += 0.55f * (_echoes[i].Out() - _soft[i]);  // each reflection loses high frequencies
            echo[i] = _soft[i] * _kept[i];
        }
        left += echo[0] - echo[2] + echo[4] - echo[6];
        right += echo[1] - echo[3] + echo[5] - echo[7];
        // Adds and subtracts the echoes in pairs 1, 2 and 4 places apart, after which each holds a
        // share of all eight. This alone would raise the energy eightfold; 0.35355339, 1 over the
        // root of 8, brings it back, so that only `_kept` and `_soft` make the reverb fade.
        for (size_t half = 1; half < 8; half *= 2) {
            for (size_t i = 0; i < 8; ++i) {
                if (i & half) continue;
                float a = echo[i], b = echo[i | half];
                echo[i] = a + b, echo[i | half] = a - b;
            }
        }
        for (size_t i = 0; i < 8; ++i) _echoes[i].In(in + echo[i] * 0.35355339f);
    }

private:
    std::vector<Delay> _echoes, _spread;
    std::vector<float> _kept;
    float _soft[8] = {};
    Filter _rumble;
};

// Weights frequencies as the ear does, with the K-weighting of ITU-R BS.1770.
struct EarFilter {
    struct Stage {
        double B0, B1, B2, A1, A2, S1 = 0, S2 = 0;
        double Run(double in) {
            double out = B0 * in + S1;
            S1 = B1 * in - A1 * out + S2;
            S2 = B2 * in - A2 * out;
            return out;
        }
    };
    Stage Shelf, Bass;

    // The coefficients are worked out for SoundRate, as those in the standard's tables hold for
    // 48000 Hz. `k`, `q` and `a0` are used twice, so Shelf must be finished before they change.
    EarFilter() {
        auto tangent = [](double hertz) { return std::tan(std::numbers::pi * hertz / SoundRate); };
        double k = tangent(1681.97445), q = 0.70717524, high = std::pow(10, 3.99984385 / 20),
               band = std::pow(high, 0.49966677);
        double a0 = 1 + k / q + k * k;
        Shelf = {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0,
                 (high - band * k / q + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
        k = tangent(38.135471), q = 0.50032704, a0 = 1 + k / q + k * k;
        Bass = {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    }
    double Run(double in) { return Bass.Run(Shelf.Run(in)); }
};

float Decibels(double power) {
    return static_cast<float>(-0.691 + 10 * std::log10(power + 1e-12));
}

}  // namespace

float Loudness(const Recording& recording, bool loudestMoment) {
    // `step` is 50 ms, `moment` is 200 ms.
    constexpr size_t step = SoundRate / 20, moment = 4;
    auto channels = static_cast<size_t>(recording.Channels);
    // The extra entries hold an unfinished last step and pad the end with silence, so even an
    // empty recording has one moment. One second fills 20 steps, which gives 24 entries and 21
    // overlapping moments.
    std::vector<double> power(recording.Frames() / step + moment);
    for (size_t c = 0; c < channels; ++c) {
        EarFilter ear;
        for (size_t i = 0; i < recording.Frames(); ++i) {
            double heard = ear.Run(recording.Samples[i * channels + c]);
            power[i / step] +=
                heard * heard / step * (channels == 1 ? 2 : 1);  // one channel feeds both speakers
        }
    }
    std::vector<double> moments;
    for (size_t i = 0; i + moment <= power.size(); ++i) {
        double sum = 0;
        for (size_t k = 0; k < moment; ++k) sum += power[i + k];
        moments.push_back(sum / moment);
    }
    if (loudestMoment) return Decibels(std::ranges::max(moments));
    // Leaves out pauses: moments that are 10 dB or more below the average of those that aren't silent.
    auto mean = [&](double least) {
        double sum = 0, count = 0;
        for (double m : moments)
            if (m > least) sum += m, ++count;
        return count > 0 ? sum / count : 0;
    };
    // The inner mean skips what is below about -70.7 dB; a tenth of it, 10 dB less, is the limit
    // for the outer one. If nothing passes, the mean is 0 and Decibels gives its floor, about
    // -120.7.
    return Decibels(mean(mean(1e-7) / 10));
}

static float GainOf(float decibels) {
    return std::pow(10.f, decibels / 20);
}

// Turns the recording down around peaks above Ceiling. If it `loops`, its end is followed by its beginning.
static void HoldBelowCeiling(Recording& recording, bool loops) {
    // A block lasts 1 ms. `least` looks one block further than `smooth` averages, so a peak's
    // block and both its neighbours, between which the gain is interpolated, average only values
    // low enough for that peak.
    constexpr int block = 32, reach = 6;
    auto channels = static_cast<size_t>(recording.Channels);
    int count = static_cast<int>((recording.Frames() + block - 1) / block);
    auto at = [&](int i) {
        return static_cast<size_t>(loops ? (i % count + count) % count : std::clamp(i, 0, count - 1));
    };
    std::vector<float> allowed(static_cast<size_t>(count), 1), least = allowed, smooth = allowed;
    for (size_t i = 0; i < recording.Samples.size(); ++i) {
        float peak = std::abs(recording.Samples[i]);
        if (peak > Ceiling)
            allowed[i / channels / block] = std::min(allowed[i / channels / block], Ceiling / peak);
    }
    if (std::ranges::min(allowed) == 1) return;
    for (int i = 0; i < count; ++i)
        for (int k = -reach - 1; k <= reach + 1; ++k)
            least[at(i)] = std::min(least[at(i)], allowed[at(i + k)]);
    for (int i = 0; i < count; ++i) {
        float sum = 0;
        for (int k = -reach; k <= reach; ++k) sum += least[at(i + k)];
        smooth[at(i)] = sum / (2 * reach + 1);
    }
    for (size_t i = 0; i < recording.Frames(); ++i) {
        // A block's gain holds at its middle: frame 16 is at place 0 and frame 32 halfway to the
        // next block. Frame 0 is at -0.5 and takes in the last block of a loop, or else block 0
        // again.
        float place = static_cast<float>(i) / block - 0.5f;
        int whole = static_cast<int>(std::floor(place));
        float a = smooth[at(whole)], b = smooth[at(whole + 1)];
        float gain = a + (b - a) * (place - static_cast<float>(whole));
        for (size_t c = 0; c < channels; ++c) recording.Samples[i * channels + c] *= gain;
    }
}

namespace {

struct Mix {
    std::vector<float> Left, Right;
    std::vector<float> Room;  // the signal that goes into the reverb; empty: no reverb

    void Add(const Part& part, const Recording& alone, float gain) {
        // Keeps the summed power of both sides the same for each Pan. At 0 both factors are
        // `gain`; at -1 the left one is 1.41 times `gain` and the right one 0.
        const float angle = (part.Pan + 1) * std::numbers::pi_v<float> / 4;
        const float l = gain * std::numbers::sqrt2_v<float> * std::cos(angle),
                    r = gain * std::numbers::sqrt2_v<float> * std::sin(angle);
        for (size_t i = 0; i < alone.Samples.size(); ++i) {
            Left[i] += l * alone.Samples[i], Right[i] += r * alone.Samples[i];
            if (part.Room > 0) Room[i] += gain * part.Room * alone.Samples[i];
        }
    }

    void AddEchoes(float seconds) {
        if (Room.empty()) return;
        Walls walls(seconds);
        for (size_t i = 0; i < Room.size(); ++i) walls.Run(0.5f * Room[i], Left[i], Right[i]);
    }

    // Must run before CloseLoop: the filter starts from rest, so in a closed loop its first
    // samples wouldn't continue its last.
    void CutBelow(float hertz) {
        for (std::vector<float>* side : {&Left, &Right}) {
            Filter rumble;
            rumble.Set(hertz, 1.41f, Rate);
            for (float& s : *side) rumble.Run(s), s = rumble.High;
        }
    }

    // Adds the sound that rings on after the end of a loop to its beginning.
    void CloseLoop(size_t length) {
        for (std::vector<float>* side : {&Left, &Right}) {
            // A tail longer than the loop goes round more than once: with a length of 64000, frame
            // 130000 is added to frame 2000.
            for (size_t i = length; i < side->size(); ++i) (*side)[i % length] += (*side)[i];
            side->resize(length);
        }
    }

    Recording Join(bool stereo) const {
        Recording joined{stereo ? 2 : 1, {}};
        joined.Samples.reserve(Left.size() * 2);
        for (size_t i = 0; i < Left.size(); ++i) {
            if (stereo)
                joined.Samples.push_back(Left[i]), joined.Samples.push_back(Right[i]);
            else
                joined.Samples.push_back(0.5f * (Left[i] + Right[i]));
        }
        return joined;
    }
};

// Cuts off the silence at the end and all after `longest` frames (0: no limit), then fades the last 20 ms
// out.
void EndSoftly(Recording& recording, size_t longest) {
    const auto channels = static_cast<size_t>(recording.Channels);
    size_t end = recording.Samples.size();
    while (end > 0 && std::abs(recording.Samples[end - 1]) < 0.0005f) --end;
    size_t kept = std::min(end / channels + SoundRate / 50, recording.Frames());
    if (longest > 0) kept = std::min(kept, longest);
    recording.Samples.resize(kept * channels);
    const size_t fade = std::min<size_t>(kept, SoundRate / 50);
    for (size_t i = 0; i < fade * channels; ++i)
        recording.Samples[recording.Samples.size() - 1 - i] *=
            static_cast<float>(i / channels) / static_cast<float>(fade);
}

}  // namespace

Recording MixDown(const Score& score, std::vector<std::vector<float>> parts) {
    size_t frames = 0;
    for (auto& track : parts) frames = std::max(frames, track.size());
    const bool hasRoom = std::ranges::any_of(score.Parts, [](const Part& part) { return part.Room > 0; });
    if (hasRoom) frames += static_cast<size_t>(score.RoomSeconds * Rate);
    const auto length = static_cast<size_t>(std::lround(score.Length * Rate));
    if (score.Loops) frames = std::max(frames, length);

    Mix mix{std::vector<float>(frames), std::vector<float>(frames), std::vector<float>(hasRoom ? frames : 0)};
    for (size_t p = 0; p < parts.size(); ++p) {
        // A part at -26 dB with Decibels 3 gets 3 - 20 + 26 = 9 dB, a factor of 2.8. Effects are
        // measured at their loudest moment, music as a whole without its pauses.
        const Recording alone{1, std::move(parts[p])};
        // Brings each part to the same loudness, then adds its `Decibels`.
        mix.Add(score.Parts[p], alone,
                GainOf(score.Parts[p].Decibels - 20 - Loudness(alone, !score.IsMusic)));
    }
    mix.AddEchoes(score.RoomSeconds);
    mix.CutBelow(score.IsMusic ? 28 : 45);
    if (score.Loops) mix.CloseLoop(length);

    Recording recording = mix.Join(score.Stereo);
    float peak = 0;
    for (float s : recording.Samples) peak = std::max(peak, std::abs(s));
    if (peak == 0) return recording;
    // Limits the gain: a short click would need peaks far above Ceiling to reach the wanted loudness.
    const float gain =
        std::min(GainOf(score.Loudness - Loudness(recording, !score.IsMusic)), 1.4f * Ceiling / peak);
    // No peak is above 1.4 * 0.89, about 1.25, after this, so the limiter takes off at most 3 dB.
    for (float& s : recording.Samples) s *= gain;
    HoldBelowCeiling(recording, score.Loops);
    // Music may ring on after its last bar.
    if (!score.Loops) EndSoftly(recording, score.IsMusic ? 0 : length);
    return recording;
}

}  // namespace Tools
