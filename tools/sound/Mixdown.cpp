#include "tools/sound/Mixdown.h"

#include "tools/sound/Dsp.h"

namespace Tools {

static constexpr float Rate = SoundRate;
static constexpr float Ceiling = 0.89f;  // a little room for what packing adds

std::vector<float> RecordPart(const Part& part, const Instrument& player) {
    std::vector<float> track;
    uint32_t seed = 1;
    for (const Note& note : part.Notes) {
        std::vector<float> sound = player.Play(note, seed += 77);
        auto at = static_cast<size_t>(note.Start * Rate);
        if (track.size() < at + sound.size()) {
            if (track.capacity() < at + sound.size()) track.reserve(2 * (at + sound.size()));
            track.resize(at + sound.size());
        }
        for (size_t i = 0; i < sound.size(); ++i) track[at + i] += sound[i];
    }
    return track;
}

// ---- Room --------------------------------------------------------------------------------------------

namespace {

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

// Eight echoes that feed each other until nobody can tell them apart.
class Room {
public:
    explicit Room(float seconds) {
        float size = std::clamp(std::sqrt(seconds / 1.5f), 0.25f, 1.1f);
        for (int frames : {953, 1093, 1277, 1447, 1627, 1823, 2011, 2237}) {
            _echoes.emplace_back(static_cast<size_t>(static_cast<float>(frames) * size));
            _kept.push_back(std::exp(-6.9f * static_cast<float>(_echoes.back().Frames()) / (seconds * Rate)));
        }
        for (int frames : {149, 211, 307, 431})
            _spread.emplace_back(static_cast<size_t>(static_cast<float>(frames) * size) + 1);
        _rumble.Set(180, 1.41f, Rate);
    }

    void Run(float in, float& left, float& right) {
        _rumble.Run(in);
        in = _rumble.High;
        for (Delay& spread : _spread) {
            float out = spread.Out() - 0.6f * in;
            spread.In(in + 0.6f * out);
            in = out;
        }
        float echo[8];
        for (size_t i = 0; i < 8; ++i) {
            _soft[i] += 0.55f * (_echoes[i].Out() - _soft[i]);  // walls swallow the high end first
            echo[i] = _soft[i] * _kept[i];
        }
        left += echo[0] - echo[2] + echo[4] - echo[6];
        right += echo[1] - echo[3] + echo[5] - echo[7];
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

// The ear's own weighting: it hardly minds the bass and is keen above 1500 Hz (ITU-R BS.1770).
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
    // Power in steps of 50 ms; a moment is 200 ms, which is about what the ear sums up.
    constexpr size_t step = SoundRate / 20, moment = 4;
    auto channels = static_cast<size_t>(recording.Channels);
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
    // Pauses don't count: first what is all but silent, then what is 10 dB below the rest.
    auto mean = [&](double least) {
        double sum = 0, count = 0;
        for (double m : moments)
            if (m > least) sum += m, ++count;
        return count > 0 ? sum / count : 0;
    };
    return Decibels(mean(mean(1e-7) / 10));
}

static float GainOf(float decibels) {
    return std::pow(10.f, decibels / 20);
}

// Turns the loudest moments down so smoothly that nothing is bent. A loop goes on at its beginning.
static void HoldBelowCeiling(Recording& recording, bool loops) {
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
        float place = static_cast<float>(i) / block - 0.5f;
        int whole = static_cast<int>(std::floor(place));
        float a = smooth[at(whole)], b = smooth[at(whole + 1)];
        float gain = a + (b - a) * (place - static_cast<float>(whole));
        for (size_t c = 0; c < channels; ++c) recording.Samples[i * channels + c] *= gain;
    }
}

Recording MixDown(const Score& score, std::vector<std::vector<float>> parts) {
    size_t frames = 0;
    for (auto& track : parts) frames = std::max(frames, track.size());
    bool hasRoom = std::ranges::any_of(score.Parts, [](const Part& part) { return part.Room > 0; });
    if (hasRoom) frames += static_cast<size_t>(score.RoomSeconds * Rate);
    auto length = static_cast<size_t>(std::lround(score.Length * Rate));
    if (score.Loops) frames = std::max(frames, length);

    std::vector<float> left(frames), right(frames), room(hasRoom ? frames : 0);
    for (size_t p = 0; p < parts.size(); ++p) {
        const Part& part = score.Parts[p];
        Recording alone{1, std::move(parts[p])};
        // Each part is first brought to the same loudness, so that "level" means what it says.
        float gain = GainOf(part.Decibels - 20 - Loudness(alone, !score.IsMusic));
        float angle = (part.Pan + 1) * std::numbers::pi_v<float> / 4;
        float l = gain * std::numbers::sqrt2_v<float> * std::cos(angle),
              r = gain * std::numbers::sqrt2_v<float> * std::sin(angle);
        for (size_t i = 0; i < alone.Samples.size(); ++i) {
            left[i] += l * alone.Samples[i], right[i] += r * alone.Samples[i];
            if (part.Room > 0) room[i] += gain * part.Room * alone.Samples[i];
        }
    }
    if (hasRoom) {
        Room walls(score.RoomSeconds);
        for (size_t i = 0; i < frames; ++i) walls.Run(0.5f * room[i], left[i], right[i]);
    }
    for (std::vector<float>* side : {&left, &right}) {  // no direct current, no rumble that only costs power
        Filter rumble;
        rumble.Set(score.IsMusic ? 28 : 45, 1.41f, Rate);
        for (float& s : *side) rumble.Run(s), s = rumble.High;
    }
    // What rings on after the end of a loop belongs to its beginning.
    if (score.Loops) {
        for (std::vector<float>* side : {&left, &right}) {
            for (size_t i = length; i < frames; ++i) (*side)[i % length] += (*side)[i];
            side->resize(length);
        }
        frames = length;
    }

    Recording mix{score.Stereo ? 2 : 1, {}};
    mix.Samples.reserve(frames * 2);
    for (size_t i = 0; i < frames; ++i) {
        if (score.Stereo)
            mix.Samples.push_back(left[i]), mix.Samples.push_back(right[i]);
        else
            mix.Samples.push_back(0.5f * (left[i] + right[i]));
    }
    float peak = 0;
    for (float s : mix.Samples) peak = std::max(peak, std::abs(s));
    if (peak == 0) return mix;
    // A click can be so short that it would have to break through the ceiling to sound that loud.
    float gain = std::min(GainOf(score.Loudness - Loudness(mix, !score.IsMusic)), 1.4f * Ceiling / peak);
    for (float& s : mix.Samples) s *= gain;
    HoldBelowCeiling(mix, score.Loops);

    if (!score.Loops) {  // ends where it can't be heard any more
        auto channels = static_cast<size_t>(mix.Channels);
        size_t end = mix.Samples.size();
        while (end > 0 && std::abs(mix.Samples[end - 1]) < 0.0005f) --end;
        size_t kept = std::min(end / channels + SoundRate / 50, mix.Frames());
        if (length > 0) kept = std::min(kept, length);
        mix.Samples.resize(kept * channels);
        size_t fade = std::min<size_t>(kept, SoundRate / 50);
        for (size_t i = 0; i < fade * channels; ++i)
            mix.Samples[mix.Samples.size() - 1 - i] *=
                static_cast<float>(i / channels) / static_cast<float>(fade);
    }
    return mix;
}

}  // namespace Tools
