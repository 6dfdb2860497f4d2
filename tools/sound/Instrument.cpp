/*
 * Reads an instrument from text and renders single notes of it as samples. The constructor takes
 * the settings of the whole instrument from its line and one layer from each line below. For a
 * note, `Play` lets `Add` mix the layers into one buffer, then runs vowels, body resonances and
 * tremolo over the sum, in this order. `Add` works in blocks: it finds the pitch, has an
 * `Oscillator` fill the block, filters it and applies the loudness curve until the layer has
 * faded. Random values come from the given seed, so the same note and seed give the same sound.
 */
#include "tools/sound/Instrument.h"

#include <complex>

#include "engine/core/Text.h"
#include "tools/sound/Dsp.h"

namespace Tools {

static constexpr float Rate = SoundRate;
static constexpr float Pi = std::numbers::pi_v<float>;
static constexpr size_t Block = 32;        // frames between two updates of values that move slowly
static constexpr float Silence = 0.0006f;  // a layer that fades out ends below this level

// Pitch 69 is 440 Hz and 12 more doubles it, so 60 is about 261.6 Hz. Fractions are allowed, which
// glides and vibrato need.
static float Hertz(float semitones) {
    return 440 * std::exp2((semitones - 69) / 12);
}
// The factor per frame that leaves 1/1000 after `seconds`.
static float Fading(float seconds) {
    // exp(-6.9) is about 1/1000. Zero seconds give 0, which ends a sound after one frame; callers
    // for whom zero means "no fading" must test for it themselves.
    return seconds > 0 ? std::exp(-6.9f / (seconds * Rate)) : 0;
}

// Takes a note such as "C4" or a plain number. "A4" is 9 + 12 * 5 = 69, and "Bb3" is 11 - 1 + 48 =
// 58.
float ReadPitch(const SoundLine& line, std::string_view text) {
    static constexpr std::string_view letters = "C.D.EF.G.A.B";
    // Without the test for a dot, ".5" would match a gap in `letters` instead of being read as a
    // number.
    size_t letter = text.empty() || text[0] == '.' ? std::string_view::npos : letters.find(text[0]);
    if (letter == std::string_view::npos) return line.ToNumber(text);
    float pitch = static_cast<float>(letter);
    size_t at = 1;
    for (; at < text.size() && (text[at] == '#' || text[at] == 'b'); ++at) pitch += text[at] == '#' ? 1 : -1;
    if (at == text.size()) line.Fail("the note \"" + std::string(text) + "\" lacks its octave, as in C4");
    return pitch + 12 * (line.ToNumber(text.substr(at)) + 1);
}

// Reads a frequency or a sweep: "800", "400>1600" or "1x>4x". An "x" at either end makes the whole
// tuning relative to the note's frequency.
static Tuning ReadTuning(const SoundLine& line, std::string_view option) {
    std::string text = line.Text(option);
    if (text.empty()) return {};
    Tuning tuning;
    std::vector<std::string_view> ends = Engine::Split(text, '>');
    auto number = [&](std::string_view end) {
        if (end.ends_with('x')) tuning.Relative = true, end.remove_suffix(1);
        float value = line.ToNumber(end);
        // `Add` divides `To` by `From` and raises the result to a power, which needs both above 0.
        if (value <= 0) line.Fail(std::string(option) + " must be above 0");
        return value;
    };
    tuning.From = number(ends.front());
    tuning.To = ends.size() > 1 ? number(ends[1]) : tuning.From;
    return tuning;
}

// The first entry is the fundamental, the second has twice its frequency, and so on. A triangle
// gives 1, 0, -1/9, 0, 1/25; a saw gives 0.6, 0.3, 0.2.
static std::vector<float> ReadHarmonics(const SoundLine& line) {
    std::vector<float> harmonics;
    const std::string& shape = line.Word(1, "a shape (sine, triangle, saw, square) or the harmonics' levels");
    if (shape == "sine") return {1};
    if (shape == "triangle" || shape == "saw" || shape == "square") {
        // `Cycle` later drops those of the 100 that are too high for the note.
        for (int n = 1; n <= 100; ++n) {
            float odd = n % 2 ? 1.f : 0.f;
            harmonics.push_back(shape == "saw" ? 0.6f / static_cast<float>(n)
                                : shape == "square"
                                    ? odd / static_cast<float>(n)
                                    : odd / static_cast<float>(n * n) * (n % 4 == 1 ? 1.f : -1.f));
        }
        return harmonics;
    }
    for (size_t i = 1; i < line.Words.size(); ++i) harmonics.push_back(line.ToNumber(line.Words[i]));
    return harmonics;
}

// The kind decides which options of its own a layer reads; the ones for pitch, loudness and
// filters follow for all kinds. The order matters where a default depends on an earlier value.
static Layer ReadLayer(const SoundLine& line) {
    Layer layer;
    const std::string& kind = line.Words[0];
    if (kind == "wave") {
        layer.Harmonics = ReadHarmonics(line);
    } else if (kind == "bell") {
        layer.Kind = Layer::Source::Bell;
        line.Word(1, "partials as ratio:level:seconds");
        for (size_t i = 1; i < line.Words.size(); ++i) {
            std::vector<std::string_view> parts = Engine::Split(line.Words[i], ':');
            if (parts.size() != 3)
                line.Fail("a partial reads ratio:level:seconds, not \"" + line.Words[i] + "\"");
            layer.Partials.push_back(
                {line.ToNumber(parts[0]), line.ToNumber(parts[1]), line.ToNumber(parts[2])});
        }
    } else if (kind == "string") {
        layer.Kind = Layer::Source::String;
        layer.Bright = line.Number("bright", 0.5f, 0, 1);
        layer.Ring = line.Number("ring", 1, 0.01f, 20);
    } else if (kind == "fm") {
        layer.Kind = Layer::Source::Fm;
        layer.Ratio = line.Number("ratio", 1, 0.01f, 40);
        std::vector<float> depth = line.Numbers("depth", {1, 0});
        layer.Depth = depth[0], layer.DepthSeconds = depth[1];
    } else if (kind == "noise") {
        layer.Kind = Layer::Source::Noise;
    } else {
        line.Fail("\"" + kind + "\" is no layer; there are wave, bell, string, fm and noise");
    }
    // Bells and strings fade by themselves, so they need no release.
    bool rings = layer.Kind == Layer::Source::Bell || layer.Kind == Layer::Source::String;
    layer.Level = line.Number("level", 1, 0, 10);
    layer.Tune = line.Number("tune", 0, -60, 60);
    layer.Detune = line.Number("detune", 0, 0, 200);
    std::vector<float> drop = line.Numbers("drop", {0, 0.05f});
    layer.Drop = drop[0], layer.DropSeconds = drop[1];
    layer.Attack = line.Number("attack", layer.Attack, 0, 10);
    layer.Decay = line.Number("decay", 0, 0, 20);
    // With a decay the layer fades to nothing unless told otherwise; without one it holds its full
    // level.
    layer.Sustain = line.Number("sustain", layer.Decay > 0 ? 0 : 1, 0, 1);
    layer.Release = line.Number("release", rings || layer.Sustain == 0 ? 0 : 0.05f, 0, 10);
    // Such a layer would never get quiet, and `Add` would go on to its limit of 30 seconds.
    if (!rings && layer.Sustain > 0 && layer.Release <= 0) line.Fail("a sustained layer needs a release");
    layer.Low = ReadTuning(line, "low");
    layer.High = ReadTuning(line, "high");
    layer.Band = ReadTuning(line, "band");
    layer.Width = line.Number("width", 1, 0.02f, 8);
    std::vector<float> open = line.Numbers("open", {0, 0.1f});
    layer.Open = open[0], layer.OpenSeconds = open[1];
    return layer;
}

// The three resonances that make a vowel recognizable, with levels relative to the first.
struct Formants {
    char Name;
    float Hz[3], Level[3];
};
static constexpr Formants Vowels[] = {
    {'a', {780, 1250, 2600}, {1, 0.6f, 0.2f}},   {'e', {480, 1900, 2550}, {1, 0.35f, 0.2f}},
    {'i', {300, 2250, 3000}, {1, 0.25f, 0.15f}}, {'o', {480, 850, 2500}, {1, 0.5f, 0.08f}},
    {'u', {320, 750, 2300}, {1, 0.4f, 0.1f}},    {'m', {250, 1050, 2200}, {1, 0.22f, 0.12f}}};
// Returns null for an unknown letter. The constructor checks the letters, so `Speak` can use the
// result without a test.
static const Formants* FindVowel(char name) {
    for (const Formants& vowel : Vowels)
        if (vowel.Name == name) return &vowel;
    return nullptr;
}

// The members' initial values serve as defaults for the options.
Instrument::Instrument(const SoundLine& line) : _name(line.Word(1, "the instrument's name")) {
    if (line.Has("pitch")) _pitch = ReadPitch(line, line.Text("pitch"));
    std::vector<float> vibrato = line.Numbers("vibrato", {_vibratoRate, _vibratoCents, _vibratoAfter});
    _vibratoRate = vibrato[0], _vibratoCents = vibrato[1], _vibratoAfter = vibrato[2];
    std::vector<float> tremolo = line.Numbers("tremolo", {_tremoloRate, _tremoloDepth});
    _tremoloRate = tremolo[0], _tremoloDepth = tremolo[1];
    _body = line.Numbers("body", {});
    _vowels = line.Text("vowel");
    for (char vowel : _vowels)
        if (!FindVowel(vowel)) line.Fail("a vowel is one of a, e, i, o, u and m");
    for (const SoundLine& below : line.Below) _layers.push_back(ReadLayer(below));
    if (_layers.empty()) line.Fail("the instrument has no layers");
}

std::vector<float> Instrument::Play(const Note& note, uint32_t seed) const {
    std::vector<float> sound;
    for (const Layer& layer : _layers) {
        // `Detune` is the distance between two copies in cents. With 10 they lie 0.05 semitones
        // above and below the note. Both play at full level, so a detuned layer is also louder.
        if (layer.Detune > 0) {
            // A new seed per copy gives the two different random values, so they don't move in
            // step.
            Add(layer, note, layer.Detune / 200, ++seed, sound);
            Add(layer, note, -layer.Detune / 200, ++seed, sound);
        } else {
            Add(layer, note, 0, ++seed, sound);
        }
    }
    // Leaves 50 ms for the resonances to fade.
    if (!_vowels.empty() || !_body.empty()) sound.resize(sound.size() + SoundRate / 20);
    if (!_vowels.empty()) Speak(note, sound);
    // The resonances run one after another, so each also hears the ones before it. At its own
    // frequency a resonance raises the sound to 1.5 times.
    for (float hertz : _body) {
        Filter resonance;
        resonance.Set(hertz, 0.25f, Rate);
        for (float& s : sound) resonance.Run(s), s += 0.5f * resonance.BandAtOne();
    }
    // Comes last, so that the fading resonances pulse too. The factor starts at 1 and swings down
    // to 1 - `_tremoloDepth`.
    for (size_t i = 0; _tremoloDepth > 0 && i < sound.size(); ++i)
        sound[i] *= 1 - _tremoloDepth *
                            (0.5f - 0.5f * std::cos(2 * Pi * _tremoloRate * static_cast<float>(i) / Rate));
    return sound;
}

namespace {

// One cycle of a wave without the harmonics that the sample rate can't hold.
const std::vector<float>& Cycle(const std::vector<float>& harmonics, float highest) {
    constexpr size_t size = 2048;
    auto count =
        static_cast<size_t>(std::clamp(0.45f * Rate / highest, 1.f, static_cast<float>(harmonics.size())));
    // Rounding down to a multiple of 4 lets neighbouring notes share a cycle. A note at a
    // hundredth of the sample rate could hold 45 harmonics and gets 44.
    if (count > 8) count &= ~size_t{3};
    // One cache per thread needs no lock. A map doesn't move its entries, so the reference
    // returned here stays valid when others are added.
    thread_local std::map<std::pair<std::vector<float>, size_t>, std::vector<float>> known;
    std::vector<float>& cycle = known[{harmonics, count}];
    if (!cycle.empty()) return cycle;
    // The extra sample repeats the first one, so interpolation can read one past the last position
    // without wrapping.
    cycle.resize(size + 1);
    for (size_t n = 0; n < count; ++n)
        for (size_t i = 0; i <= size; ++i)
            cycle[i] += harmonics[n] * std::sin(2 * Pi * static_cast<float>((n + 1) * i % size) / size);
    return cycle;
}

// Makes the sound of a layer, one block after another, before filters and loudness.
class Oscillator {
public:
    // `lowest` and `highest` must enclose every frequency later passed to `Fill`: the first sets
    // the length of a string, the second the number of harmonics.
    Oscillator(const Layer& layer, const Note& note, float lowest, float highest, uint32_t seed)
        : _layer(layer), _noise(seed) {
        // Quiet notes are duller: from 0.5 at level 0 up to 1 at level 1 and above.
        float bright = 0.5f + 0.5f * std::min(note.Level, 1.f);
        _phase = 0.5f + 0.5f * _noise.Next();
        switch (layer.Kind) {
            case Layer::Source::Wave:
                _cycle = &Cycle(layer.Harmonics, highest);
                break;
            case Layer::Source::Bell:
                // A partial is a rotating arrow whose real part is heard. Starting at (0, -level)
                // makes it a sine that rises from 0, without a click.
                for (const Layer::Partial& partial : layer.Partials) {
                    float soft = partial.Ratio > 1 ? bright : 1;
                    // Equals 1 at 523 Hz. Four times that frequency halves the ringing time.
                    float small =
                        std::clamp(std::sqrt(523 / lowest), 0.45f, 1.8f);  // high bells ring shorter
                    _partials.push_back({{0, -partial.Level * soft}, Fading(partial.Seconds * small)});
                }
                break;
            case Layer::Source::Fm:
                _phase = 0, _depth = layer.Depth * bright;
                break;
            case Layer::Source::String:
                Pluck(layer.Bright * bright, lowest);
                break;
            case Layer::Source::Noise:
                break;
        }
    }

    // Writes exactly `Block` samples at one frequency. Phases and other state carry over, so that
    // blocks join without a seam.
    void Fill(float* out, float hertz) {
        float step = hertz / Rate;
        switch (_layer.Kind) {
            case Layer::Source::Wave:
                for (size_t i = 0; i < Block; ++i) {
                    // The factor must equal `size` in `Cycle`.
                    float at = _phase * 2048;
                    auto whole = static_cast<size_t>(at);
                    const float* c = _cycle->data() + whole;
                    out[i] = c[0] + (c[1] - c[0]) * (at - static_cast<float>(whole));
                    _phase += step;
                    if (_phase >= 1) _phase -= 1;
                }
                break;
            case Layer::Source::Bell:
                std::fill_n(out, Block, 0.f);
                for (size_t p = 0; p < _partials.size(); ++p) {
                    float turn = 2 * Pi * step * _layer.Partials[p].Ratio;
                    // Too close to half the sample rate to be played. While skipped, the partial
                    // neither turns nor fades.
                    if (turn > 0.9f * Pi) continue;
                    auto& [value, fading] = _partials[p];
                    // One multiplication by this factor turns the arrow by a frame and shrinks it,
                    // which saves a sine per sample.
                    float c = std::cos(turn) * fading, s = std::sin(turn) * fading;
                    float x = value.real(), y = value.imag();
                    for (size_t i = 0; i < Block; ++i) {
                        out[i] += x;
                        float next = x * c - y * s;
                        y = x * s + y * c;
                        x = next;
                    }
                    value = {x, y};
                }
                break;
            case Layer::Source::Fm: {
                float fading = Fading(_layer.DepthSeconds);
                for (size_t i = 0; i < Block; ++i) {
                    out[i] = std::sin(2 * Pi * _phase + _depth * std::sin(2 * Pi * _modulator));
                    _phase += step, _modulator += step * _layer.Ratio;
                    _phase -= std::floor(_phase), _modulator -= std::floor(_modulator);
                    // Zero seconds mean a constant depth, but `Fading` would return 0 and end the
                    // modulation at once.
                    if (_layer.DepthSeconds > 0) _depth *= fading;
                }
                break;
            }
            case Layer::Source::Noise:
                for (size_t i = 0; i < Block; ++i) out[i] = _noise.Next();
                break;
            case Layer::Source::String:
                Swing(out, hertz);
                break;
        }
    }

private:
    // Fills the delay line of a string, whose content `Swing` repeats, softer and duller each time.
    void Pluck(float bright, float lowest) {
        // Room for one period of the lowest pitch, plus 8 samples for rounding and for the four
        // points that `Swing` reads.
        _string.assign(static_cast<size_t>(Rate / lowest) + 8, 0);
        size_t period = _string.size() - 8;
        // Plucks the string at about a fifth of its length.
        auto finger = static_cast<size_t>(static_cast<float>(period) * _noise.Between(0.17f, 0.24f));
        // Balances the two parts around zero. With a period of 100 and `finger` at 20 it is -0.25:
        // 20 * 1 - 80 * 0.25 = 0.
        float rest = -static_cast<float>(finger) / static_cast<float>(period - finger);
        for (size_t i = 0; i < period; ++i) _string[i] = (i < finger ? 1 : rest) + 0.25f * _noise.Next();
        // Low strings are duller than high ones.
        _keep = std::clamp((0.5f - 0.42f * _layer.Bright) * std::pow(160 / lowest, 1.2f), 0.01f, 0.85f);
        // Filters the pluck itself and depends on how loud the note is, while `_keep` depends on
        // the layer and pitch alone.
        float keep = std::min((0.9f - 0.85f * bright) * std::sqrt(160 / lowest), 0.93f);
        float low = 0, mean = 0, power = 0;
        // Goes round twice, so that the end of `_string` leads smoothly to its beginning.
        for (size_t i = 0; i < 2 * period; ++i) {
            float& at = _string[i % period];
            low += (1 - keep) * (at - low);
            // The first round only settles the filter; the second one stores its output.
            if (i >= period) at = low, mean += low;
        }
        mean /= static_cast<float>(period);
        // A constant offset would pass the string's low-pass unchanged and circle for as long as
        // the string rings.
        for (size_t i = 0; i < period; ++i) _string[i] -= mean, power += _string[i] * _string[i];
        // Brings strings to the same effective level of 0.35, whatever the filter took away. The
        // tiny addend prevents a division by zero.
        float level = 0.35f / std::sqrt(power / static_cast<float>(period) + 1e-9f);
        for (size_t i = 0; i < period; ++i) _string[i] *= level;
        _write = period;
    }
    void Swing(float* out, float hertz) {
        // The low-pass delays the sound by about `_keep` / (1 - `_keep`) frames, one frame at 0.5.
        // Without subtracting this the string would sound flat.
        float delay = Rate / hertz - _keep / (1 - _keep);
        // The loss of one round. At 100 Hz and a `Ring` of 2 there are 200 rounds, each keeping
        // about 0.966, which leaves 1/1000.
        float loss = std::exp(-6.9f / (hertz * _layer.Ring));
        size_t size = _string.size();
        for (size_t i = 0; i < Block; ++i) {
            // Adding `size` keeps the position positive before it is cast to an unsigned type.
            float at = static_cast<float>(_write + size) - delay;
            auto whole = static_cast<size_t>(at);
            float t = at - static_cast<float>(whole);
            auto tap = [&](size_t k) { return _string[(whole + size + k - 1) % size]; };
            float a = tap(0), b = tap(1), c = tap(2), d = tap(3);
            // A cubic curve through four samples that gives `b` at `t` = 0 and `c` at 1. Rounding
            // the delay to whole frames would put high notes out of tune.
            float value =
                b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
            _loop += (1 - _keep) * (value - _loop);
            // The output is also what the next round reads, so the losses add up.
            out[i] = _string[_write] = _loop * loss;
            _write = (_write + 1) % size;
        }
    }

    const Layer& _layer;
    Noise _noise;
    float _phase = 0, _modulator = 0, _depth = 0, _loop = 0;
    const std::vector<float>* _cycle = nullptr;
    std::vector<std::pair<std::complex<float>, float>> _partials;
    std::vector<float> _string;
    float _keep = 0;  // coefficient of the string's own low-pass
    size_t _write = 0;
};

}  // namespace

// Adds one copy of a layer to `out`, which may already hold others. `out` grows as needed and
// never shrinks.
void Instrument::Add(const Layer& layer, const Note& note, float detune, uint32_t seed,
                     std::vector<float>& out) const {
    // The pitch glides evenly in semitones from `Pitch` to `Target`. A drop starts `Drop`
    // semitones off and has less than 1% left after `DropSeconds`. Vibrato starts at zero and
    // swells for a quarter of a second, so it sets in without a jump.
    auto pitchAt = [&](float t) {
        float pitch = note.Pitch + layer.Tune + detune;
        if (note.Length > 0) pitch += (note.Target - note.Pitch) * std::min(t / note.Length, 1.f);
        if (layer.Drop != 0) pitch += layer.Drop * std::exp(-5 * t / layer.DropSeconds);
        if (_vibratoCents > 0 && t > _vibratoAfter)
            pitch += _vibratoCents / 100 * std::min((t - _vibratoAfter) * 4, 1.f) *
                     std::sin(2 * Pi * _vibratoRate * (t - _vibratoAfter));
        return pitch;
    };
    // The limits cover glide, drop and vibrato, with a little to spare. Whoever adds a movement to
    // `pitchAt` must widen them too.
    float wobble = _vibratoCents / 100 + 0.01f;
    float one = note.Pitch + layer.Tune + detune, other = one + note.Target - note.Pitch;
    float lowest = Hertz(std::min(one, other) + std::min(layer.Drop, 0.f) - wobble);
    float highest = Hertz(std::max(one, other) + std::max(layer.Drop, 0.f) + wobble);
    Oscillator oscillator(layer, note, lowest, highest, seed);

    Filter low, high, band;
    float decay = Fading(layer.Decay), release = Fading(layer.Release);
    // `above` is the part of the level over the sustain, which decays; `letGo` is the factor of
    // the release.
    float above = 1 - layer.Sustain, letGo = 1;
    float dull = 0.5f + 0.5f * std::min(note.Level, 1.f);
    float level = layer.Level * note.Level;
    float block[Block];
    for (size_t at = 0;; at += Block) {
        float t = static_cast<float>(at) / Rate;
        float hertz = Hertz(pitchAt(t));
        oscillator.Fill(block, hertz);

        auto tuned = [&](const Tuning& tuning) {
            // Sweeps by equal ratios, as the ear hears them: from 400 to 1600 Hz it is at 800
            // halfway. After the note it stays at `To`.
            float along = note.Length > 0 ? std::min(t / note.Length, 1.f) : 0;
            return tuning.From * std::pow(tuning.To / tuning.From, along) * (tuning.Relative ? hertz : 1);
        };
        if (layer.Low) {
            // `Open` counts octaves: with 2 the filter starts at four times its frequency and
            // settles from there.
            float open = layer.Open != 0 ? std::exp2(layer.Open * std::exp(-5 * t / layer.OpenSeconds)) : 1;
            low.Set(tuned(layer.Low) * open * dull, 1.2f, Rate);
            for (float& s : block) low.Run(s), s = low.Low;
        }
        if (layer.High) {
            high.Set(tuned(layer.High), 1.41f, Rate);
            for (float& s : block) high.Run(s), s = high.High;
        }
        if (layer.Band) {
            // Converts a width in octaves to damping, as 0.3466 is half of ln 2. One octave gives
            // about 0.707.
            band.Set(tuned(layer.Band), 2 * std::sinh(0.3466f * layer.Width), Rate);
            for (float& s : block) band.Run(s), s = band.BandAtOne();
        }

        if (out.size() < at + Block) out.resize(at + Block);
        float loudest = 0;
        for (size_t i = 0; i < Block; ++i) {
            float now = static_cast<float>(at + i) / Rate;
            float shape = layer.Sustain + above;
            // The decay waits until the attack is over, so the layer reaches its full level first.
            // The squared sine starts and ends gently and is at one half midway.
            if (now < layer.Attack) {
                float rise = std::sin(0.5f * Pi * now / layer.Attack);
                shape *= rise * rise;
            } else if (layer.Decay > 0) {
                above *= decay;
            }
            // Also works on notes shorter than the attack: the release then fades a sound that is
            // still rising.
            if (layer.Release > 0 && now > note.Length) letGo *= release;
            float value = block[i] * shape * letGo;
            // Measured before `level`, so a soft layer isn't cut off earlier than a loud one.
            loudest = std::max(loudest, std::abs(value));
            out[at + i] += value * level;
        }
        // Without a release the layer may end as soon as it is quiet, even during the note.
        // Otherwise the release must have begun.
        bool fadingOut = letGo < 1 || layer.Release <= 0;
        bool shaped = (layer.Sustain + above) * letGo < Silence;
        // The beginning of a sound is quiet as well, hence the wait past the attack. Noise ends by
        // its loudness curve alone.
        bool silent = layer.Kind != Layer::Source::Noise && loudest < Silence && t > layer.Attack + 0.02f;
        // A decay of one second to zero ends the layer after about 1.08 seconds. The limit of 30
        // seconds stops whatever never fades.
        if ((fadingOut && (shaped || silent)) || t > 30) break;
    }
}

// Shapes the sound like a mouth that speaks `_vowels` one after the other during the note.
void Instrument::Speak(const Note& note, std::vector<float>& sound) const {
    // Three band-passes side by side, one per formant. Needs at least one vowel, which `Play`
    // makes sure of.
    Filter mouth[3];
    float levels[3];
    for (size_t i = 0; i < sound.size(); ++i) {
        if (i % Block == 0) {
            float along = note.Length > 0 ? std::min(static_cast<float>(i) / Rate / note.Length, 1.f) : 0;
            // With "aia", a quarter of the note gives 0.5, halfway from "a" to "i", so the first
            // formant is at (780 + 300) / 2 = 540 Hz.
            float place = along * static_cast<float>(_vowels.size() - 1);
            auto from = std::min(static_cast<size_t>(place), _vowels.size() - 1);
            const Formants& a = *FindVowel(_vowels[from]);
            // At the last vowel both ends are the same, which holds it while the sound fades after
            // the note.
            const Formants& b = *FindVowel(_vowels[std::min(from + 1, _vowels.size() - 1)]);
            float t = place - static_cast<float>(from);
            for (int f = 0; f < 3; ++f) {
                mouth[f].Set(a.Hz[f] + (b.Hz[f] - a.Hz[f]) * t, 0.16f, Rate);
                levels[f] = a.Level[f] + (b.Level[f] - a.Level[f]) * t;
            }
        }
        // A trace of the unfiltered sound remains between the formants.
        float value = 0.03f * sound[i];
        // The filters all read the original sample, so it must not be overwritten before the loop
        // ends.
        for (int f = 0; f < 3; ++f) mouth[f].Run(sound[i]), value += levels[f] * mouth[f].BandAtOne();
        sound[i] = value;
    }
}

}  // namespace Tools
