#include <gmock/gmock.h>

#include <complex>
#include <fstream>

#include "engine/audio/AudioClip.h"
#include "engine/core/Error.h"
#include "engine/platform/Files.h"
#include "tests/support/TempFolder.h"
#include "tools/sound/Mixdown.h"
#include "tools/sound/SoundBuilder.h"

namespace Tools {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class OfSound : public testing::Test {
protected:
    TempFolder Folder;
    std::string Instruments =
        "instrument Bar\n    bell 1:1:0.3 4:0.2:0.1\n"
        "instrument Pipe\n    wave 1 0.3 0.1 release=0.05\n"
        "instrument Harp\n    string bright=0.6 ring=2\n"
        "instrument Drum pitch=C2\n    noise decay=0.1\n";

    void Write(const std::string& name, const std::string& text) { std::ofstream(Folder / name) << text; }
    std::vector<SoundLine> Read(const std::string& text) {
        Write("test.sound", text);
        return ReadSoundFile(Folder / "test.sound");
    }
    std::map<std::string, Instrument, std::less<>> ReadInstruments() {
        std::map<std::string, Instrument, std::less<>> all;
        for (const SoundLine& line : Read(Instruments)) all.emplace(line.Words[1], Instrument(line));
        return all;
    }
    // The notes of an instrument, each as "PITCH START-END" in seconds, such as "60 0.00-0.50".
    std::vector<std::string> Notes(const std::string& music, const std::string& player) {
        auto instruments = ReadInstruments();
        std::vector<SoundLine> lines = Read(music);
        Score score = ReadMusic(lines[0], [&](std::string_view name) {
            auto found = instruments.find(name);
            return found == instruments.end() ? nullptr : &found->second;
        });
        std::vector<std::string> notes;
        for (const Part& part : score.Parts) {
            if (part.Player != player) continue;
            for (const Note& note : part.Notes) {
                char text[40];
                std::snprintf(text, sizeof text, "%g %.2f-%.2f", note.Pitch, note.Start,
                              note.Start + note.Length);
                notes.emplace_back(text);
            }
        }
        return notes;
    }
    std::vector<std::string> Build() {
        std::vector<std::string> fresh;
        for (const BuiltSound& sound : BuildSounds({Folder.Path, Folder / "out", 2}))
            if (sound.Fresh) fresh.push_back(sound.Name);
        return fresh;
    }
    std::shared_ptr<const Engine::AudioClip> Load(const std::string& name,
                                                  const std::function<void(std::string&)>& damage = {}) {
        auto bytes = std::make_shared<std::string>(Engine::ReadFile(Folder / ("out/" + name + ".ogg")));
        if (damage) damage(*bytes);
        return Engine::AudioClip::FromFile(name, std::as_bytes(std::span(*bytes)), bytes);
    }
};

// A piece of music with 60 beats a minute, played exactly in time.
std::string Music(const std::string& options, const std::string& parts, const std::string& rest) {
    return "music Test tempo=60 " + options + "\n  part Tune Pipe hold=1 loose=0 " + parts + "\n  " + rest;
}

}  // namespace

TEST_F(OfSound, EveryMistakeIsNamedWithItsFileAndLine) {
    const std::pair<std::string, const char*> mistakes[] = {
        {"sound A\n    Bra C4", "a.sound:2: there is no instrument \"Bra\""},
        {"sound A\n\n    Bar H4", "a.sound:3: \"H4\" is not a number"},
        {"sound A\n    Bar C", "a.sound:2: the note \"C\" lacks its octave"},
        {"sound A\n    Bar C4 levl=2", "a.sound:2: \"levl\" means nothing here; known are"},
        {"sound A loop\n    Bar C4", "a.sound:1: a loop needs its length"},
        {"sund A", "a.sound:1: \"sund\" means nothing here"},
        {"sound A\n  Bar C4\nsound A\n  Bar C4", "a.sound:3: there is another sound \"A\""},
        {"instrument X\n    wave sine low=0", "a.sound:2: low must be above 0"},
        {Music("", "", "section A\n    chords | Cmix |\n  order A"), "a.sound:4: \"Cmix\" is no chord"},
        {Music("", "", "section A\n    chords | C |\n    Tune | C4 [D4 |\n  order A"),
         "a.sound:5: a bracket isn't closed"},
        {Music("", "", "section A\n    chords | C |\n  order A B"), "a.sound:5: there is no section \"B\""},
    };
    Write("instruments.sound", Instruments);
    for (const auto& [text, message] : mistakes) {
        Write("a.sound", text);
        try {
            Build();
            ADD_FAILURE() << text;
        } catch (const Engine::Error& e) {
            EXPECT_THAT(e.what(), HasSubstr(message));
        }
    }
    Write("a.sound", "sound A\n  Bar H4\nsound B\n  Bra C4");
    try {
        Build();
        ADD_FAILURE();
    } catch (const Engine::Error& e) {
        EXPECT_THAT(e.what(), testing::AllOf(HasSubstr("a.sound:2:"), HasSubstr("a.sound:4:")))
            << "all at once";
    }
}

TEST_F(OfSound, InstrumentsAreInTune) {
    for (auto& [name, instrument] : ReadInstruments()) {
        if (name == "Drum") continue;
        for (float pitch : {40.f, 69.f, 88.f}) {
            std::vector<float> sound = instrument.Play({0, 0.4f, pitch, pitch, 0.8f}, 5);
            sound.resize(std::max<size_t>(sound.size(), 8800));
            auto strength = [&](float cents) {
                double hertz = 440 * std::exp2((pitch - 69 + cents / 100) / 12);
                std::complex<double> sum;
                for (size_t i = 0; i < 8000; ++i) {
                    double window = 1 - std::cos(2 * M_PI * static_cast<double>(i) / 8000);
                    sum += window * sound[i + 800] *
                           std::polar(1.0, 2 * M_PI * hertz * static_cast<double>(i) / SoundRate);
                }
                return std::abs(sum);
            };
            EXPECT_GT(strength(0), strength(-12)) << name << pitch;
            EXPECT_GT(strength(0), strength(12)) << name << pitch;
        }
    }
}

TEST_F(OfSound, BarsBecomeNotesInTime) {
    EXPECT_THAT(
        Notes(Music("", "",
                    "section A\n    chords | C | Am F |\n    Tune | C4 - [D4 E4] . | 1 5 1 ^ |\n"
                    "  section B like=A\n    chords | G | % |\n  order A B"),
              "Pipe"),
        ElementsAre("60 0.00-2.00", "62 2.00-2.50", "64 2.50-3.00", "57 4.00-5.00", "64 5.00-6.00",
                    "53 6.00-7.00", "54 7.00-8.00", "60 8.00-10.00", "62 10.00-10.50", "64 10.50-11.00",
                    "55 12.00-13.00", "62 13.00-14.00", "55 14.00-15.00", "47 15.00-16.00"))
        << "steps follow the chords, and ^ leads to the next, at the end to the first";
    EXPECT_THAT(Notes(Music("swing=0.6", "",
                            "section A\n    chords | C |\n    Tune | C4 D4 E4 F4 G4 A4 B4 C5 |\n  order A"),
                      "Pipe"),
                testing::Contains("62 0.60-1.00"));
    EXPECT_THAT(
        Notes(Music("swing=0.6", "", "section A\n    chords | C |\n    Tune | [C4 D4 E4] . . . |\n  order A"),
              "Pipe"),
        ElementsAre("60 0.00-0.33", "62 0.33-0.67", "64 0.67-1.00"))
        << "thirds don't swing";
    EXPECT_THAT(Notes(Music("", "voices=3 low=C4 high=C5",
                            "section A\n    chords | C F |\n    Tune | x - - - |\n  order A"),
                      "Pipe"),
                ElementsAre("60 0.00-2.00", "64 0.00-2.00", "67 0.00-2.00", "60 2.00-4.00", "65 2.00-4.00",
                            "69 2.00-4.00"))
        << "a held chord follows the harmony, and the hand moves as little as it can";
}

TEST_F(OfSound, OnlyWhatChangedIsMadeAnew) {
    Write("instruments.sound", Instruments);
    Write("a.sound", "sound One\n  Bar C4\nsound Two\n  Pipe C4");
    EXPECT_THAT(Build(), ElementsAre("One", "Two"));
    EXPECT_THAT(Build(), ElementsAre());
    Write("instruments.sound", Instruments + "    noise level=0.1\n" + "instrument Bell\n  bell 1:1:1\n");
    EXPECT_THAT(Build(), ElementsAre()) << "nobody plays the drum";
    Write("a.sound", "# A remark\nsound One\n  Bar C4\nsound Two\n  Pipe D4");
    EXPECT_THAT(Build(), ElementsAre("Two"));
    Write("a.sound", "sound Two\n  Pipe D4");
    EXPECT_THAT(Build(), ElementsAre());
    EXPECT_FALSE(std::filesystem::exists(Folder / "out/One.ogg"));
}

TEST_F(OfSound, SoundsAreAsLoudAsTheySayAndLoopsHaveNoSeam) {
    Write("instruments.sound", Instruments);
    Write("a.sound",
          "sound Quiet loudness=-30\n  Pipe A4:0.6\n"
          "sound Mixed loudness=-20\n  Harp A4:0.5 C5:0.5 level=-6\n  Pipe A3:0.5\n"
          "sound Loop loop length=1.5 loudness=-20\n  Pipe A4:1.5\n  Bar C5:0.2 at=1.4\n"
          "sound Ringing loop length=1.5 loudness=-20\n  Bar C5:0.2 at=1.4\n");
    Build();
    auto heard = [&](const std::string& name) {
        Recording recording;
        auto clip = Load(name);
        for (int16_t s : clip->Samples()) recording.Samples.push_back(s / 32768.f);
        return recording;
    };
    EXPECT_NEAR(Loudness(heard("Quiet"), true), -30, 0.5f);
    EXPECT_NEAR(Loudness(heard("Mixed"), true), -20, 0.5f);

    std::vector<float> loop = heard("Loop").Samples;
    EXPECT_EQ(loop.size(), 48000u);
    float usual = 0;
    for (size_t i = 1; i < loop.size(); ++i) usual = std::max(usual, std::abs(loop[i] - loop[i - 1]));
    EXPECT_LT(std::abs(loop.front() - loop.back()), usual);
    const std::vector<float> ringing = heard("Ringing").Samples;
    EXPECT_GT(*std::max_element(ringing.begin(), ringing.begin() + 3200), 0.02f)
        << "the Bar from the loop's end still rings at its beginning";
}

TEST_F(OfSound, LongSoundsUnpackWhenTheyArePlayedAndDamagedOnesAreRefused) {
    Write("instruments.sound", Instruments);
    Write("a.sound", "sound Long loop length=6 loudness=-20\n  Pipe A4:6");
    Build();
    {
        auto clip = Load("Long");
        EXPECT_FLOAT_EQ(clip->Length(), 6);
        EXPECT_LT(clip->FramesReady(), clip->Frames());
        clip->Unpack();  // the clip is destroyed while it is unpacked
    }
    auto clip = Load("Long");
    std::span<const int16_t> samples = clip->Samples();
    auto [low, high] = std::ranges::minmax_element(samples.last(3200));
    EXPECT_GT(*high - *low, 2000) << "all of it is there, up to the end";

    const std::function<void(std::string&)> damages[] = {
        [](std::string& file) { file[file.size() / 2] ^= 1; },
        [](std::string& file) { file.resize(file.size() / 2); },
        [](std::string& file) { file.erase(5000, 300); }, [](std::string& file) { file.resize(40); }};
    for (const auto& damage : damages) {
        try {
            Load("Long", damage);
            ADD_FAILURE();
        } catch (const Engine::Error& e) {
            EXPECT_THAT(e.what(), HasSubstr("\"Long\""));
        }
    }
}

}  // namespace Tools
