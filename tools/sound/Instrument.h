// Instruments turn notes into sound. They mix layers such as waves, bells and noise.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "tools/sound/SoundText.h"

namespace Tools {

inline constexpr int SoundRate = 32000;

struct Note {
    float Start = 0, Length = 0;  // seconds; the sound may ring on after `Length`
    // In semitones, 60 is the middle C; the note glides from `Pitch` to `Target`.
    float Pitch = 60, Target = 60;
    float Level = 1;  // factor of the loudness; softer notes can be duller, too
};

// A filter's frequency in Hz or, if `Relative`, as a multiple of the note's. It may glide during the note.
struct Tuning {
    float From = 0, To = 0;  // `From` is 0 when there is no such filter
    bool Relative = false;
    explicit operator bool() const { return From > 0; }
};

struct Layer {
    enum class Source { Wave, Bell, String, Fm, Noise };
    struct Partial {
        float Ratio, Level, Seconds;
    };

    Source Kind = Source::Wave;
    std::vector<float> Harmonics;                  // for Wave
    std::vector<Partial> Partials;                 // for Bell
    float Bright = 0.5f;                           // for String: 0 is dull, 1 is bright
    float Ring = 1;                                // for String: seconds until the string is silent
    float Ratio = 1, Depth = 1, DepthSeconds = 0;  // for Fm

    float Level = 1;
    float Tune = 0;                                              // semitones
    float Detune = 0;                                            // cents between two copies, for fuller sound
    float Drop = 0, DropSeconds = 0.05f;                         // the note begins `Drop` semitones higher
    float Attack = 0.002f, Decay = 0, Sustain = 1, Release = 0;  // Release 0: not damped at the note's end
    Tuning Low, High, Band;                                      // low-pass, high-pass and band-pass
    float Width = 1;                                             // width of Band, in octaves
    float Open = 0, OpenSeconds = 0.1f;                          // Low begins this many octaves higher
};

class Instrument {
public:
    explicit Instrument(const SoundLine& line);

    const std::string& Name() const { return _name; }
    // The pitch of notes that are written without one, as for drums.
    float OwnPitch() const { return _pitch; }

    std::vector<float> Play(const Note& note, uint32_t seed) const;

private:
    void Add(const Layer& layer, const Note& note, float detune, uint32_t seed,
             std::vector<float>& out) const;
    void Speak(const Note& note, std::vector<float>& sound) const;

    std::string _name;
    float _pitch = 60;
    std::vector<Layer> _layers;
    float _vibratoRate = 5, _vibratoCents = 0, _vibratoAfter = 0.2f;
    float _tremoloRate = 5, _tremoloDepth = 0;
    std::vector<float> _body;  // resonances of the instrument's body, in Hz
    std::string _vowels;       // such as "ua": the sound moves from one vowel to the next
};

// Reads "C#4", "Eb3" or the pitch as a number, which is 60 for "C4".
float ReadPitch(const SoundLine& line, std::string_view text);

}  // namespace Tools
