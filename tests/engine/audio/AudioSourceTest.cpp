/*
 * Checks how an AudioSource ties sounds to its object: what starts, pauses and ends them, and how
 * volume, groups and the object's active state reach the mixer. The fixture's headless Runtime
 * moves sound on frame by frame through Pass, while the one-shot test mixes by hand to read exact
 * levels. The last test applies group levels from a data file.
 */
#include "engine/audio/AudioSource.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/audio/AudioAssets.h"

using namespace Engine;

namespace {

class OfAudioSource : public testing::Test {
protected:
    // Declared first, so it is destroyed last, after the clips and the object that are used with
    // it.
    Runtime Game{{.Headless = true}};
    std::shared_ptr<const AudioClip> Clip = Silence("clip", 1), Short = Silence("short", 0.2f);
    Ref<Object> Owner = Object::Create("speaker");

    static std::shared_ptr<const AudioClip> Silence(std::string name, float seconds) {
        return AudioClip::FromSamples(std::move(name), 8000, 1,
                                      std::vector<int16_t>(static_cast<size_t>(8000 * seconds)));
    }
    void Pass(float seconds) {
        // Adding up 0.02 in floats can cost or gain a frame, so the tests stay about 0.1 s away
        // from a clip's end.
        for (float t = 0; t < seconds; t += 0.02f) Game.Frame(0.02f);
    }
};

}  // namespace

TEST_F(OfAudioSource, APausedSoundCountsAsPlayingUntilItEnds) {
    AudioSource& source = Owner->Add<AudioSource>();
    source.SetClip(Clip);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    Pass(0.5f);
    source.Pause();
    // Longer than the whole clip of 1 s, so a pause that let time run on would show. Later 0.5 +
    // 0.4 s is still inside it, and another 0.2 s is past its end.
    Pass(2);
    EXPECT_TRUE(source.IsPlaying());
    source.Resume();
    Pass(0.4f);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.2f);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    source.SetClip(Short);
    EXPECT_FALSE(source.IsPlaying()) << "another clip must be started by hand";
}

TEST_F(OfAudioSource, PlaysOnStartAndFallsSilentWithItsObject) {
    Ref<Object> original = Object::Create("original");
    // Switched off before the source is added, so that nothing plays until the copy is switched
    // on.
    original->SetActive(false);
    AudioMixer::Current().SetGroups({{"Master/Music"}});
    AudioSource& source = original->Add<AudioSource>();
    source.SetClip(Clip);
    source.SetLoop(true);
    source.SetGroup(AudioMixer::Current().FindGroup("Master/Music"));
    EXPECT_FALSE(source.IsPlaying());

    Ref<Object> copy = original->Copy();
    copy->SetActive(true);
    Ref<AudioSource> playing = copy->Get<AudioSource>();
    EXPECT_TRUE(playing->IsPlaying());
    EXPECT_EQ(playing->Group()->Path(), "Master/Music");
    Pass(3);
    EXPECT_TRUE(playing->IsPlaying());
    copy->SetActive(false);
    EXPECT_FALSE(playing->IsPlaying());
    playing->Play();
    EXPECT_FALSE(playing->IsPlaying()) << "what is switched off can't play";
}

TEST_F(OfAudioSource, OneShotsOverlapAndFollowTheirSource) {
    auto loud = AudioClip::FromSamples("loud", 48000, 1, std::vector<int16_t>(4800, 4096));
    AudioSource& source = Owner->Add<AudioSource>();
    source.SetVolume(0.5f);
    source.PlayOneShot(loud);
    source.PlayOneShot(loud, 0.5f);
    // Room for 1024 frames. hear returns the last sample, by which time a change of volume has
    // settled. Four calls take 4096 of the clip's 4800 frames, so the final silence comes from
    // Stop and not from the clip's end.
    std::vector<float> out(2048);
    auto hear = [&] {
        AudioMixer::Current().Mix(out.data(), out.size() / 2);
        return out.back();
    };
    // A level of 4096 / 32768 = 0.125, times the source's 0.5, times 1 + 0.5 for the two shots.
    EXPECT_NEAR(hear(), 0.125f * 0.75f, 1e-4f);
    source.SetVolume(1);
    EXPECT_NEAR(hear(), 0.125f * 1.5f, 1e-4f);
    source.Stop();
    hear();
    EXPECT_EQ(hear(), 0);
}

TEST_F(OfAudioSource, ContentSetsTheLevelsOfGroups) {
    Assets assets;
    AssetFiles::AddText(assets, "AudioLevels.data",
                        "AudioLevels\n"
                        "  Groups\n"
                        "    - {path=Master/Music decibels=-4 parameter=MusicVolume}\n"
                        "    - {path=Master/Sounds/Bells parameter=Bells}\n");
    AudioMixer::Current().SetGroups({{"Master/Music"}});
    // Fetched before Apply so that the addresses can be compared: Apply must change a group that
    // exists in place, and add Bells as a new one.
    const AudioGroup* music = AudioMixer::Current().FindGroup("Master/Music");
    AudioLevels::Apply();
    EXPECT_EQ(AudioMixer::Current().GetParameter("MusicVolume"), -4);
    EXPECT_EQ(AudioMixer::Current().FindGroup("Master/Music"), music) << "sources already point at it";
    EXPECT_TRUE(AudioMixer::Current().FindGroup("Master/Sounds/Bells"));
}
