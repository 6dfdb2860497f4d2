/*
 * Checks the mixer by its numbers instead of by ear: made-up clips are played, time is moved on,
 * and the mixed samples or the state of the voices are compared with what arithmetic predicts.
 * Time moves either through Mix, which fills a stereo buffer as a device would, or through
 * Advance, which takes seconds. Level changes are spread over some frames, so tests that expect
 * silence mix a stretch first to let a stopped sound fade. The last tests cover AudioDevice, which
 * drives a mixer, and the reading of WAV data.
 */
#include "engine/audio/AudioMixer.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Error.h"
#include "engine/core/Math.h"

using namespace Engine;

namespace {

// A 100 Hz wave with one channel. Its default rate differs from the mixer's 48000, so playing it
// also tests the conversion between rates.
std::shared_ptr<const AudioClip> Tone(float seconds, int rate = 32000, int16_t level = 8000) {
    std::vector<int16_t> samples(static_cast<size_t>(seconds * static_cast<float>(rate)));
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<int16_t>(level * std::cos(static_cast<double>(i) * 2 * Pi * 100 / rate));
    return AudioClip::FromSamples("tone", rate, 1, std::move(samples));
}
// One second of a constant level, so a change in the output can only come from the mixer's own
// gains, not from a wave.
std::shared_ptr<const AudioClip> Steady(int16_t level = 8000) {
    return AudioClip::FromSamples("steady", 48000, 1, std::vector<int16_t>(48000, level));
}

std::vector<float> Mix(AudioMixer& mixer, size_t frames) {
    std::vector<float> out(2 * frames);
    mixer.Mix(out.data(), frames);
    return out;
}
float Loudest(const std::vector<float>& samples) {
    float peak = 0;
    for (float s : samples) peak = std::max(peak, std::abs(s));
    return peak;
}
// The largest jump between neighbouring samples of one side. A click is a large jump.
float Jump(const std::vector<float>& samples) {
    // Left and right alternate in the buffer, so the previous sample of the same side is two
    // places back.
    float jump = 0;
    for (size_t i = 2; i < samples.size(); ++i) jump = std::max(jump, std::abs(samples[i] - samples[i - 2]));
    return jump;
}

// Each entry holds a path, a level in decibels and the name of the parameter that sets it.
// Atmosphere has no parameter, so its loudness follows from the groups above it.
const std::vector<AudioGroupInfo> Groups = {{"Master", 0, "MasterVolume"},
                                            {"Master/Music", 0, "MusicVolume"},
                                            {"Master/Sounds", 0, "SoundsVolume"},
                                            {"Master/Sounds/Atmosphere", 0, ""}};

}  // namespace

TEST(AudioMixer, SoundsEndAtTheSameTimeWithAndWithoutADevice) {
    for (bool device : {false, true}) {
        for (size_t step : {100u, 480u, 1024u, 4000u}) {
            AudioMixer mixer;
            auto pass = [&](float seconds) {
                auto frames = static_cast<size_t>(seconds * AudioMixer::Rate);
                for (size_t done = 0; done < frames; done += step) {
                    // The last step is cut short so that the total is the same for each step size.
                    size_t now = std::min(step, frames - done);
                    // The cast to void gives both branches the same type, as the conditional
                    // operator requires.
                    device ? void(Mix(mixer, now))
                           : mixer.Advance(static_cast<double>(now) / AudioMixer::Rate);
                }
            };
            // The clips last 0.5 s. After 0.25 + 0.24 + 0.02 = 0.51 s, once has ended, loop is
            // 0.01 s into its second round, and held still stands at 0.25, where it was paused.
            // With its loop switched off, that voice plays on to the end of its round: it is at
            // 0.27 after the next 0.26 s, and past the end after another.
            Voice once = mixer.Play(Tone(0.5f)), loop = mixer.Play(Tone(0.5f), {.Loop = true});
            Voice held = mixer.Play(Tone(0.5f));
            pass(0.25f);
            held.SetPaused(true);
            EXPECT_NEAR(once.Time(), 0.25f, 1e-4f);
            pass(0.24f);
            EXPECT_TRUE(once.IsPlaying());
            pass(0.02f);
            EXPECT_FALSE(once.IsPlaying());
            EXPECT_TRUE(loop.IsPlaying());
            EXPECT_NEAR(loop.Time(), 0.01f, 1e-4f);
            EXPECT_TRUE(held.IsPlaying()) << "a paused sound still counts as playing";
            EXPECT_NEAR(held.Time(), 0.25f, 1e-4f);
            held.SetPaused(false);
            loop.SetLoop(false);
            pass(0.26f);
            EXPECT_FALSE(held.IsPlaying());
            pass(0.26f);
            EXPECT_FALSE(loop.IsPlaying());
        }
    }
}

TEST(AudioMixer, WhatNobodyHearsCanBeRecorded) {
    AudioMixer mixer;
    // The mixer keeps a pointer to this vector, which is declared later and so destroyed first;
    // passing nullptr below detaches it. Three steps of 0.1 s make 14400 frames of two samples.
    std::vector<float> recording;
    mixer.SetRecording(&recording);
    mixer.Play(Tone(0.5f));
    for (int i = 0; i < 3; ++i) mixer.Advance(0.1);
    EXPECT_EQ(recording.size(), 2 * 14400u);
    EXPECT_GT(Loudest(recording), 0.2f);
    mixer.SetRecording(nullptr);
    mixer.Advance(0.1);
    EXPECT_EQ(recording.size(), 2 * 14400u);
}

TEST(AudioMixer, ThePausedListenerHoldsAllButThoseThatIgnoreIt) {
    AudioMixer mixer;
    Voice sound = mixer.Play(Tone(0.2f)), music = mixer.Play(Tone(0.2f), {.IgnoresListenerPause = true});
    mixer.SetListenerPaused(true);
    // Far longer than either clip, so sound can only still be playing because it was held at its
    // start.
    mixer.Advance(1);
    EXPECT_TRUE(sound.IsPlaying());
    EXPECT_FALSE(music.IsPlaying());
    mixer.SetListenerPaused(false);
    mixer.Advance(0.21);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST(AudioMixer, NothingThatTheGameDoesToASoundClicks) {
    // The order matters, because the changes act on one voice in turn: resume needs the pause
    // before it, "level back" needs the lowered level, and stop comes last.
    const std::vector<std::pair<const char*, void (*)(AudioMixer&, Voice&)>> changes = {
        {"pause", [](AudioMixer&, Voice& v) { v.SetPaused(true); }},
        {"resume", [](AudioMixer&, Voice& v) { v.SetPaused(false); }},
        {"volume", [](AudioMixer&, Voice& v) { v.SetVolume(0.1f); }},
        {"pan", [](AudioMixer&, Voice& v) { v.SetPan(-1); }},
        {"level", [](AudioMixer& m, Voice&) { m.SetParameter("MusicVolume", -80); }},
        {"level back", [](AudioMixer& m, Voice&) { m.SetParameter("MusicVolume", 0); }},
        {"stop", [](AudioMixer&, Voice& v) { v.Stop(); }}};
    AudioMixer mixer(Groups);
    Voice voice = mixer.Play(Steady(), {.Loop = true, .Group = mixer.FindGroup("Master/Music")});
    std::vector<float> all = Mix(mixer, 1000);
    for (auto& [name, change] : changes) {
        change(mixer, voice);
        std::vector<float> next = Mix(mixer, 1000);
        // The last frame of the previous stretch goes in front, so that a jump exactly where the
        // change took effect is measured too.
        next.insert(next.begin(), all.end() - 2, all.end());
        // Cutting the sound off at once would be a jump of 8000 / 32768 = 0.244. The limit of
        // 0.002 forces such a change to be spread over more than 120 frames.
        EXPECT_LT(Jump(next), 0.002f) << name;
        EXPECT_GT(Loudest(next), 0) << name;
        all = std::move(next);
    }
    EXPECT_EQ(Loudest(Mix(mixer, 100)), 0);
}

TEST(AudioMixer, ALoopHasNoSeam) {
    AudioMixer mixer;
    auto clip = Tone(0.1f);  // ten whole waves
    mixer.Play(clip, {.Loop = true});
    // The limit is the steepest step of a 100 Hz wave of height 0.25, about 0.0033 a frame, plus a
    // tenth. One second covers ten rounds, so a gap at any seam would exceed it.
    EXPECT_LT(Jump(Mix(mixer, 48000)), 0.25f * 2 * Pi * 100 / 48000 * 1.1f);
}

TEST(AudioMixer, PanAndGroupsSetHowLoudEachSideIs) {
    struct Case {
        const char* Group;
        float Pan, Left, Right;
    };
    AudioMixer mixer(Groups);
    // -6.0206 decibels is a factor of 0.5. Master and Sounds each halve the level, so Atmosphere
    // comes out at 0.25, while a sound without a group passes neither. Pan only turns down the far
    // side: -0.5 leaves the left at 1 and the right at 0.5.
    mixer.SetParameter("MasterVolume", -6.0206f);
    mixer.SetParameter("SoundsVolume", -6.0206f);
    mixer.SetParameter("MusicVolume", -80);
    for (Case c :
         {Case{"", 0, 1, 1}, Case{"", 1, 0, 1}, Case{"", -0.5f, 1, 0.5f}, Case{"Master/Music", 0, 0, 0},
          Case{"Master/Sounds/Atmosphere", 0, 0.25f, 0.25f}, Case{"Master", -1, 0.5f, 0}}) {
        Voice voice = mixer.Play(Steady(), {.Pan = c.Pan, .Group = mixer.FindGroup(c.Group)});
        std::vector<float> out = Mix(mixer, 64);
        // The very first frame is compared, so a new sound must start at its full level without
        // fading in.
        EXPECT_NEAR(out[0], c.Left * 8000 / 32768, 1e-4f) << c.Group << c.Pan;
        EXPECT_NEAR(out[1], c.Right * 8000 / 32768, 1e-4f) << c.Group << c.Pan;
        voice.Stop();
        // Lets the stopped voice fade out, or its rest would add to the next case.
        Mix(mixer, 1024);
    }
}

TEST(AudioMixer, GroupsAndParametersAreFoundByName) {
    AudioMixer mixer(
        {{"Master", -3, "All"}, {"Master/Sounds", 0, ""}, {"Master/Sounds/Street", 0, "Street"}});
    EXPECT_EQ(mixer.FindGroup("Master/Sounds/Street")->Path(), "Master/Sounds/Street");
    // The end of a path is enough to find a group, but it must begin at a whole name, which is why
    // "treet" finds nothing.
    EXPECT_EQ(mixer.FindGroup("Sounds/Street"), mixer.FindGroup("Master/Sounds/Street"));
    EXPECT_EQ(mixer.FindGroup("Master/Music"), nullptr);
    EXPECT_EQ(mixer.FindGroup("treet"), nullptr);
    EXPECT_EQ(mixer.GetParameter("All"), -3);
    EXPECT_FALSE(mixer.GetParameter("Sounds"));
    // An empty parameter name means that the group has none, so it must not match Master/Sounds.
    EXPECT_FALSE(mixer.SetParameter("", -10));
    EXPECT_TRUE(mixer.SetParameter("Street", -10));
    EXPECT_EQ(mixer.GetParameter("Street"), -10);
}

TEST(AudioMixer, ManySoundsAtOnceNeverLeaveTheRange) {
    AudioMixer mixer;
    for (int i = 0; i < 30; ++i) mixer.Play(Tone(1, 32000, 30000));
    std::vector<float> out = Mix(mixer, 24000);
    EXPECT_LE(Loudest(out), 1);
    EXPECT_GT(Loudest(out), 0.5f);
    // Thirty waves add up to about 27 times the range. Merely cut off at 1, they would still jump
    // by up to 0.36 a frame. The first 1000 frames are left out to give the mixer time to turn
    // down.
    EXPECT_LT(Jump({out.begin() + 2000, out.end()}), 0.1f) << "it is turned down, not cut off";
}

TEST(AudioMixer, VoicesCanBeChangedWhileAnotherThreadMixes) {
    AudioMixer mixer;
    std::atomic<bool> done = false;
    std::jthread device([&] {
        while (!done) Mix(mixer, 512);
    });
    std::vector<Voice> voices;
    for (int i = 0; i < 3000; ++i) {
        voices.push_back(mixer.Play(Tone(0.01f), {.Loop = i % 2 == 0}));
        // Taken after push_back, which may move the vector's contents. Being an older voice, it
        // may already have ended, so calls on finished sounds are tested as well.
        Voice& other = voices[i / 2];
        other.SetVolume(0.5f), other.SetPaused(i % 3 == 0), other.SetPan(0.1f);
        if (i % 5 == 0) other.Stop();
        mixer.SetParameter("MasterVolume", static_cast<float>(-i % 10));
    }
    for (Voice& voice : voices) voice.Stop();
    done = true;
    // The thread must be gone before the checks below, or it would mix part of the fading sound
    // itself.
    device.join();
    Mix(mixer, 2048);
    EXPECT_EQ(Loudest(Mix(mixer, 2048)), 0);
}

TEST(AudioMixer, WithoutSpeakersTheClockMovesItOn) {
    AudioMixer mixer;
    AudioDevice device(mixer);
    Voice voice = mixer.Play(Tone(0.1f));
    // The device was never opened, so Step has to move the mixer: 7 / 60 = 0.117 s is just past
    // the clip's end.
    for (int i = 0; i < 7; ++i) device.Step(1 / 60.f);
    EXPECT_FALSE(voice.IsPlaying());
}

TEST(AudioMixer, ADevicePlaysInItsOwnTime) {
    // Must be set before Open, when SDL picks its driver. The dummy driver takes sound in real
    // time without any hardware.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    AudioMixer mixer;
    AudioDevice device(mixer);
    ASSERT_TRUE(device.Open());
    Voice voice = mixer.Play(Tone(0.1f));
    device.Step(10);
    EXPECT_TRUE(voice.IsPlaying()) << "the frames don't count";
    // Waits for the device's own clock, for at most about 3 seconds, so a stuck device fails the
    // test instead of hanging it.
    for (int i = 0; i < 300 && voice.IsPlaying(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(voice.IsPlaying());
}

TEST(AudioClip, ReadsAWavFileAndNamesADamagedOne) {
    auto text = [](std::string_view s) { return std::as_bytes(std::span(s)); };
    using namespace std::string_view_literals;
    // 4 frames, 16 bit, 2 channels, 8000 Hz.
    std::string_view wav =
        "RIFF\x34\0\0\0WAVEfmt \x10\0\0\0\x01\0\x02\0\x40\x1f\0\0\0\x7d\0\0\x04\0\x10\0"
        "data\x10\0\0\0\x01\0\x02\0\x03\0\x04\0\x05\0\x06\0\xff\xff\xfe\xff"sv;
    auto clip = AudioClip::FromFile("bell", text(wav), nullptr);
    EXPECT_EQ(clip->Channels(), 2);
    EXPECT_FLOAT_EQ(clip->Length(), 0.0005f);
    // Four frames of two channels make eight samples, so this is the right side of the last frame.
    EXPECT_EQ(clip->Samples()[7], -2);
    for (
        std::string_view bad :
        {""sv, "RIFF\x34\0\0\0WAVEjunk"sv, "OggS\0\x02 and then nothing"sv, "<html>"sv,
         "RIFF\x2a\0\0\0WAVEfmt \x10\0\0\0\x01\0\x02\0\x40\x1f\0\0\0\x7d\0\0\x04\0\x10\0data\xf0\xff\xff\xff\0\0"sv}) {
        try {
            AudioClip::FromFile("bell", text(bad), nullptr);
            FAIL() << bad;
        } catch (const Error& e) {
            // The message must name the clip in quotes. An exception of another type isn't caught
            // here and fails the test.
            EXPECT_NE(std::string(e.what()).find("\"bell\""), std::string::npos);
        }
    }
}
