/*
 * Plays two generated clips through a VideoPlayer, one with an Ogg sound track and one silent, and
 * checks picture numbers, position, events and failures. The fixture writes both clips into its
 * folder and lets the player's three events add to one list of strings, so a test can compare
 * which events came and in what order. Time moves only by hand, through game frames or by
 * advancing the mixer.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/Files.h"
#include "tests/support/PlainGame.h"
#include "tests/support/SmallClip.h"
#include "tools/sound/OggFile.h"

using namespace Engine;

namespace {

constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};

// Clips of a quarter of a second.
class OfVideo : public PlainGame {
protected:
    std::string Film = Folder.Path + "/film.ogv", SilentFilm = Folder.Path + "/silent.ogv";
    Ref<VideoPlayer> Player = &Object::Create("Film")->Add<VideoPlayer>();
    std::vector<std::string> Told;

    void SetUp() override {
        const std::string sound = Folder.Path + "/sound.ogg";
        Tools::Recording noise{1, std::vector<float>(8000)};
        // The fixed seed gives the same noise in each run. Its samples lie between -0.5 and 0.5,
        // so the sound test can ask for a peak above 0.3.
        Random random(1);
        for (float& sample : noise.Samples) sample = random.Float(-0.5f, 0.5f);
        Tools::WriteOgg(sound, noise, 1);
        WriteSmallClip(Film, 6, FileSystem::Current().Read(sound));
        WriteSmallClip(SilentFilm, 6);
        Player->Prepared.Add([this] { Told.push_back("prepared"); });
        Player->EndReached.Add([this] { Told.push_back("end"); });
        Player->Failed.Add([this](const std::string& why) { Told.push_back(why); });
    }

    static void Write(const std::string& path, const std::string& bytes) {
        FileSystem::Current().Write(path, bytes);
    }
    // A frame passes between Prepare and Play. For a film that can't be played, Play is called all
    // the same and must change nothing.
    void Begin(const std::string& film) {
        Player->Prepare(film);
        Game.Frame(0.01f);
        Player->Play();
    }
};

}  // namespace

TEST_F(OfVideo, EachRunIsTheSame) {
    for (const std::string& film : {Film, SilentFilm}) {
        Told.clear();
        Begin(film);
        EXPECT_FLOAT_EQ(Player->Length(), 0.25f);
        for (int i = 1; i <= 12; ++i) {
            // Six pictures in 0.25 s last 1/24 s each, so two steps make one picture: i = 3
            // expects 1 and i = 12 expects 5. The extra 1e-5 keeps the position just past each
            // border instead of just before it.
            EXPECT_EQ(Player->FrameNumber(), i == 1 ? -1 : (i - 1) / 2);
            Game.Frame(1 / 48.f + 1e-5f);
        }
        EXPECT_FALSE(Player->IsPlaying());
        EXPECT_EQ(Player->FrameNumber(), 5) << "the last picture stays";
        EXPECT_EQ(Told, (std::vector<std::string>{"prepared", "end"}));
    }
}

TEST_F(OfVideo, ItsSoundIsHeardWhileTheGameIsMute) {
    AudioMixer& mixer = AudioMixer::Current();
    mixer.SetParameter("MasterVolume", AudioMixer::SilentDecibels);
    mixer.SetListenerPaused(true);
    mixer.SetHeard(true);
    Begin(Film);
    auto loudest = [&] {
        std::vector<float> heard(2 * 1000);
        mixer.Mix(heard.data(), 1000);
        return *std::ranges::max_element(heard);
    };
    EXPECT_GT(loudest(), 0.3f);
    Player->SetMuted(true);
    // The first mix after muting is thrown away; only the one after it has to be fully silent.
    loudest();
    EXPECT_EQ(loudest(), 0);
}

TEST_F(OfVideo, PicturesWaitWhilePausedAndCatchUpWithTheSound) {
    Begin(Film);
    Run(0.05f);
    Player->Pause();
    Run(60);
    EXPECT_FLOAT_EQ(Player->Position(), 0.05f);
    Player->Play();
    // 0.05 + 0.12 + 0.01 makes 0.18 s, and 0.18 * 24 = 4.32, so picture 4 is due and those before
    // it are skipped.
    AudioMixer::Current().Advance(0.12);  // the speakers went on while the game hung
    Game.Frame(0.01f);
    EXPECT_NEAR(Player->Position(), 0.18f, 0.005f);
    EXPECT_EQ(Player->FrameNumber(), 4);
    Begin(Film);
    AudioMixer::Current().Advance(60);
    Game.Frame(0.01f);
    EXPECT_EQ(Told.back(), "end");
}

TEST_F(OfVideo, WhatCantBePlayedIsToldOnce) {
    const std::string film = FileSystem::Current().Read(Film);
    std::string damaged = film;
    damaged[film.size() / 2] ^= 1;
    // Cutting 9 bytes tears the last page, while cutting at the last "OggS", the mark that begins
    // an Ogg page, leaves whole pages but no last one. Both must be noticed.
    const std::pair<std::string, std::string> files[] = {
        {"", "it is no OGG file"},
        {"Once upon a time there was no film at all.", "it is damaged"},
        {film.substr(0, film.size() - 9), "it is cut short"},
        {film.substr(0, film.rfind("OggS")), "it is cut short"},
        {damaged, "it is damaged"},
        {FileSystem::Current().Read(Folder.Path + "/sound.ogg"), "it holds no Theora pictures"}};
    for (const auto& [bytes, why] : files) {
        Told.clear();
        Write(Folder.Path + "/broken.ogv", bytes);
        Begin(Folder.Path + "/broken.ogv");
        Run(1);
        ASSERT_EQ(Told.size(), 1u);
        EXPECT_TRUE(Told[0].ends_with(why)) << Told[0];
        EXPECT_FALSE(Player->IsPlaying());
    }
    Begin(Folder.Path + "/missing.ogv");
    // The list was not cleared since the last broken file, so the missing film adds the second
    // entry.
    EXPECT_EQ(Told.size(), 2u);
}

TEST_F(OfVideo, CanBeEndedAtAnyMoment) {
    for (int frames = 0; frames < 4; ++frames) {
        Player->Prepare(Film);
        for (int i = 0; i < frames; ++i) Game.Frame(0.02f), Player->Play();
        Player->Prepare(SilentFilm);  // replaces the first clip
        Player->Owner().SetActive(false);
        Run(1);
        EXPECT_FALSE(Player->IsPlaying());
        Player->Owner().SetActive(true);
    }
    Player->Prepared.Add({Player.Get(), &VideoPlayer::Play});
    // The object is destroyed while its own event is still being told, so the player must bear
    // losing its owner there.
    Player->EndReached.Add([this] { Player->Owner().Destroy(); });
    Player->Prepare(Film);
    Run(1);
    EXPECT_FALSE(Player);
    EXPECT_EQ(Told.back(), "end");
}

TEST_F(OfVideo, ShowsItsColoursInItsOwnShape) {
    Screen::Current().SetSize(80, 80);
    auto& camera = Object::Create("camera")->Add<Camera>();
    camera.Size = 40;
    Player->Owner().SetSize({80, 80});
    Begin(Film);
    Game.Frame(0.05f);
    Picture seen;
    try {
        seen = Renderer::Current().ReadFrame();
    } catch (const Error& failure) {
        GTEST_SKIP() << "no OpenGL ES 2 on this machine: " << failure.what();
    }
    auto expect = [&](int x, int y, Color color) {
        const Color at = seen.At(x, y);
        EXPECT_NEAR(at.R, color.R, 0.05f) << x << ", " << y;
        EXPECT_NEAR(at.G, color.G, 0.05f) << x << ", " << y;
        EXPECT_NEAR(at.B, color.B, 0.05f) << x << ", " << y;
    };
    expect(20, 40, Red);
    expect(60, 40, Blue);
    expect(20, 10, seen.At(0, 0));  // outside of the picture
    // If the clip were stretched over the whole square, the corner would be red too and the
    // comparison above would pass. This line catches that.
    EXPECT_NE(seen.At(20, 10).R, 1);
}
