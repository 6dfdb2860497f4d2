// Checks the game's own sounds: their loudness, their beginnings and ends, and their harmony.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/audio/AudioMixer.h"
#include "engine/platform/Files.h"
#include "tools/sound/Mixdown.h"
#include "tools/sound/Score.h"

namespace Tools {
namespace {

namespace fs = std::filesystem;

// A finished sound, both as the game's clip and as floating-point samples. In the samples the
// channels alternate, so neighbouring values of one channel lie `Channels` apart.
struct Heard {
    std::string Name;
    std::shared_ptr<const Engine::AudioClip> Clip;
    Recording Samples;
    bool Loops;

    float Peak() const {
        float peak = 0;
        for (float s : Samples.Samples) peak = std::max(peak, std::abs(s));
        return peak;
    }
    // Milliseconds before the sound can be heard.
    float Silence() const {
        // The threshold is 5% of the sound's own peak, so quiet sounds are judged like loud ones.
        // In a stereo clip at 48000 Hz, a first loud sample at index 1920 is frame 960, or 20 ms.
        // A clip of pure silence counts as silent for its whole length.
        const float least = 0.05f * Peak();
        const auto first =
            std::ranges::find_if(Samples.Samples, [&](float s) { return std::abs(s) > least; });
        const auto frames = float(first - Samples.Samples.begin()) / float(Samples.Channels);
        return 1000 * frames / float(Clip->Rate());
    }
    // The step from the last sample to the first, and the largest step between neighbouring samples.
    std::pair<float, float> Steps() const {
        const std::vector<float>& all = Samples.Samples;
        const auto channels = size_t(Samples.Channels);
        // Both steps are taken within one channel, as left and right may differ widely without any
        // click. The clip must hold at least one frame.
        float seam = 0, inside = 0;
        for (size_t c = 0; c < channels; ++c)
            seam = std::max(seam, std::abs(all[c] - all[all.size() - channels + c]));
        for (size_t i = channels; i < all.size(); ++i)
            inside = std::max(inside, std::abs(all[i] - all[i - channels]));
        return {seam, inside};
    }
};

fs::path Build() {
    // Found from the running program, so the working folder does not matter: a program at
    // /a/build/tests/x gives /a/build, and OwnSounds then reads /a/content/sounds.
    return fs::read_symlink("/proc/self/exe").parent_path().parent_path();
}

std::vector<SoundLine> OwnSounds() {
    std::vector<SoundLine> lines;
    for (const auto& file : fs::directory_iterator(Build().parent_path() / "content/sounds"))
        if (file.path().extension() == ".sound")
            std::ranges::move(ReadSoundFile(file.path()), std::back_inserter(lines));
    return lines;
}

// Whether the pitch clashes with the chord: a semitone above one of the chord's tones, or a minor third where
// the chord has the major one.
bool Rubs(const Chord& chord, float pitch) {
    // The distance above the root in semitones, from 0 to 11. The 120 keeps the left side of %
    // from being negative: a pitch one below the root gives 119 % 12 = 11.
    const int tone = (int(pitch) - chord.Root + 120) % 12;
    const auto has = [&](int wanted) {
        return std::ranges::any_of(chord.Tones, [&](int each) { return each % 12 == wanted; });
    };
    // Adding 11 goes one semitone down around the octave. Over a major chord with tones 0, 4 and
    // 7, the distances 1, 5 and 8 rub, and so does 3. A tone of the chord itself never does, even
    // a semitone above another one.
    return !has(tone) && (has((tone + 11) % 12) || (tone == 3 && has(4)));
}

struct OfOwnSounds : testing::Test {
    // Static, so that the sounds are decoded once for the whole suite and not again for each test.
    static inline std::vector<Heard> All;

    static void SetUpTestSuite() {
        // Instruments are only played by other lines and are not looked up as recordings. The .ogg
        // files are read from the build folder, so the content has to be built before this test
        // runs.
        for (const SoundLine& line : OwnSounds())
            if (line.Words[0] != "instrument") Listen(Build() / "content" / "work" / "sounds", line);
    }
    static void TearDownTestSuite() { All.clear(); }

    static void Listen(const fs::path& folder, const SoundLine& line) {
        const std::string& name = line.Words[1];
        auto bytes = std::make_shared<std::string>(Engine::ReadFile(folder / (name + ".ogg")));
        // The clip gets a view into the bytes and also their shared owner, so it can keep them
        // alive after this method ends.
        auto clip = Engine::AudioClip::FromFile(name, std::as_bytes(std::span(*bytes)), bytes);
        Recording samples{clip->Channels(), {}};
        for (int16_t s : clip->Samples()) samples.Samples.push_back(s / 32768.f);
        // Music repeats unless its line says "once"; other sounds repeat only if theirs says
        // "loop".
        const bool loops = line.Words[0] == "music" ? !std::ranges::count(line.Words, "once")
                                                    : std::ranges::count(line.Words, "loop");
        All.push_back({name, clip, std::move(samples), loops});
    }
    static bool IsMusic(const Heard& sound) { return sound.Name.starts_with("Music_"); }
    static bool IsCooking(const Heard& sound) {
        // These are judged as background in the loudness test, whether or not they loop.
        static constexpr std::string_view all[] = {"Sizzle", "Frying", "Boiling", "Blend", "Freezing"};
        return std::ranges::count(all, sound.Name);
    }
    static std::shared_ptr<const Engine::AudioClip> Clip(std::string_view name) {
        return std::ranges::find(All, name, &Heard::Name)->Clip;
    }
};

}  // namespace

TEST_F(OfOwnSounds, NoneStandsOutOrClicks) {
    struct {
        const char* What;
        float Least, Most;  // loudness in decibels
    } constexpr music{"music", -27, -22}, behind{"what goes on behind the others", -36, -26},
        once{"a sound", -25.5f, -17.5f};
    // Guards against a folder with few or no sounds, where the loop below would pass without
    // checking much.
    ASSERT_GT(All.size(), 50u);
    for (const Heard& sound : All) {
        // Music is asked for first because it mostly loops too and would otherwise be measured
        // against the softer range.
        const auto& kind = IsMusic(sound) ? music : sound.Loops || IsCooking(sound) ? behind : once;
        const float loudness = Loudness(sound.Samples, !IsMusic(sound));
        EXPECT_TRUE(loudness > kind.Least && loudness < kind.Most)
            << sound.Name << " has " << loudness << " dB; " << kind.What << " has " << kind.Least << " to "
            << kind.Most;
        EXPECT_LT(sound.Peak(), 0.97f) << sound.Name << " clips";
        EXPECT_LT(sound.Silence(), 40) << sound.Name << " comes late";
        const auto [seam, inside] = sound.Steps();
        // The jump back to the start is compared with the sound's own steps: if the largest inside
        // is 0.2, the seam must stay under 0.1. A sound that does not loop has to end close to
        // zero instead.
        if (sound.Loops)
            EXPECT_LT(seam, 0.5f * inside) << sound.Name << " clicks where it begins again";
        else
            EXPECT_LT(std::abs(sound.Samples.Samples.back()), 0.002f) << sound.Name << " is cut off";
    }
}

TEST_F(OfOwnSounds, MusicIsNeverMuchLouderThanItself) {
    for (const Heard& sound : All) {
        if (!IsMusic(sound)) continue;
        const float whole = Loudness(sound.Samples, false);
        const std::vector<float>& all = sound.Samples.Samples;
        // Five seconds in samples of all channels, so each piece begins with a whole frame. A rest
        // shorter than that is left out: 12 seconds of music give two pieces.
        const auto step = 5 * size_t(sound.Clip->Rate()) * size_t(sound.Samples.Channels);
        for (size_t at = 0; at + step <= all.size(); at += step) {
            const auto from = all.begin() + ptrdiff_t(at);
            const float now = Loudness({sound.Samples.Channels, {from, from + ptrdiff_t(step)}}, false);
            EXPECT_NEAR(now, whole, 5) << sound.Name << " after " << 5 * at / step << " s";
        }
    }
}

TEST(OwnMusic, MelodiesFitTheirChords) {
    constexpr float least = 0.45f;  // seconds; a shorter clash is allowed
    constexpr float bass = 55;      // lower pitches belong to the bass, which may play any tone
    const std::vector<SoundLine> lines = OwnSounds();
    std::map<std::string, Instrument, std::less<>> instruments;
    // All instruments are collected before any music is read, since the files come in no fixed
    // order and a tune may use an instrument from a later one.
    for (const SoundLine& line : lines)
        if (line.Words[0] == "instrument") instruments.emplace(line.Words[1], line);
    const Players players = [&](std::string_view name) { return &instruments.find(name)->second; };
    for (const SoundLine& line : lines) {
        if (line.Words[0] != "music") continue;
        const Score score = ReadMusic(line, players);
        for (const Part& part : score.Parts) {
            // A part that stays on one pitch is taken for a drum, whose pitch says nothing about
            // harmony.
            const bool isDrum = part.Notes.empty() || std::ranges::all_of(part.Notes, [&](const Note& note) {
                                    return note.Pitch == part.Notes[0].Pitch;
                                });
            for (const Note& note : part.Notes) {
                if (isDrum || note.Pitch < bass) continue;
                for (size_t i = 0; i < score.Harmony.size(); ++i) {
                    const auto& [from, chord] = score.Harmony[i];
                    // A chord lasts until the next one begins, and the last until the end of the
                    // music.
                    const float to = i + 1 < score.Harmony.size() ? score.Harmony[i + 1].first : score.Length;
                    // Negative if note and chord do not meet. A note from 3.8 to 4.8 shares 0.2 s
                    // with a chord that ends at 4, which is allowed, but 0.8 s with the next one,
                    // which it must fit.
                    const float together =
                        std::min(to, note.Start + note.Length) - std::max(from, note.Start);
                    EXPECT_FALSE(together > least && Rubs(chord, note.Pitch))
                        << score.Name << ": " << part.Line->Words[1] << " after " << note.Start << " s";
                }
            }
        }
    }
}

TEST_F(OfOwnSounds, ABusyKitchenDoesNotClip) {
    Engine::AudioMixer mixer({{"Master", -20, ""}});  // soft enough for the limiter to do nothing
    const Engine::AudioGroup* master = mixer.FindGroup("Master");
    for (const char* name :
         {"Music_Kitchen", "Crowd_Murmur", "Frying", "Sizzle", "Boiling", "Blend", "Clock"})
        mixer.Play(Clip(name), {.Loop = true, .Group = master});
    constexpr const char* Actions[] = {
        "Cooking_Ingredient", "Plate_Served", "Chop",  "Bell",          "Coin",   "Bubble_Appear",
        "Visitor_Happy_1",    "Combo_5",      "Trash", "Combo_Coins",   "Burned", "Dish_Ready",
        "Button_Activation",  "Pour",         "Alarm", "Reward_Landing"};
    constexpr int StepsASecond = 20, Seconds = 30;
    // Room for one step of a twentieth of a second, with two channels; Mix is given the number of
    // frames, hence half the size.
    std::vector<float> out(2 * Engine::AudioMixer::Rate / StepsASecond);
    float peak = 0;
    int loudSteps = 0;
    for (int step = 0; step < Seconds * StepsASecond; ++step) {
        // An action starts on every third step. Stepping by 7 through the 16 names (0, 7, 14, 5
        // and so on) mixes their order and still reaches all of them, as 7 and 16 share no factor.
        if (step % 3 == 0) mixer.Play(Clip(Actions[step / 3 * 7 % std::size(Actions)]), {.Group = master});
        if (step % 40 == 20) mixer.Play(Clip("Frying"), {.Volume = 0.7f, .Group = master});
        mixer.Mix(out.data(), out.size() / 2);
        float now = 0;
        // The group's -20 dB make everything ten times softer; this undoes it, so that 1 is full
        // scale again.
        for (float s : out) now = std::max(now, 10 * std::abs(s));
        peak = std::max(peak, now);
        loudSteps += now > 0.9f;
    }
    // Shows that something was really playing, without which the upper limits would mean nothing.
    EXPECT_GT(peak, 0.3f);
    EXPECT_LT(peak, 1.3f) << "more than the mixer can hold down unheard";
    // Fewer than 12 of the 600 steps may come above 0.9.
    EXPECT_LT(loudSteps, Seconds * StepsASecond / 50);
}

}  // namespace Tools
