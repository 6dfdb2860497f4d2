#include <gmock/gmock.h>

#include "engine/assets/AssetFiles.h"
#include "engine/platform/Files.h"
#include "framework/events/EventManager.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/sound/AtmosphereSoundPlayer.h"
#include "game/core/sound/AudioSettings.h"
#include "game/core/sound/SkeletonAnimationSoundPlayer.h"
#include "game/core/sound/SoundController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/sound/SoundManager.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedBundles.h"

using namespace Zadodir;
using Engine::AudioMixer;
using Engine::Ref;
using testing::ElementsAre;

namespace {

std::string Wav(float seconds) {
    const uint32_t rate = 8000, bytes = uint32_t(seconds * rate) * 2;
    std::string wav = "RIFF";
    auto add = [&](uint32_t value, int size) { wav.append(reinterpret_cast<const char*>(&value), size); };
    add(36 + bytes, 4), wav += "WAVEfmt ", add(16, 4), add(1, 2), add(1, 2), add(rate, 4), add(rate * 2, 4);
    add(2, 2), add(16, 2), wav += "data", add(bytes, 4);
    return wav + std::string(bytes, '\x10');
}

// The clips "one" and "two" last one and two seconds.
constexpr const char* Catalogue = R"(<root>
    <sound id="Bell" group="Sounds" bundle_name="sounds" asset_name="one" volume="0.5"/>
    <sound id="Clock" group="Sounds" bundle_name="sounds" asset_name="two"/>
    <sound id="Hiss" group="Sounds/Stove" bundle_name="sounds" asset_name="one"/>
    <sound id="Pop" group="Sounds" bundle_name="sound_common" asset_name="one"/>
    <sound id="Broken" group="Sounds" bundle_name="lost" asset_name="one"/>
    <sound id="Waltz" group="Music" bundle_name="waltz" asset_name="two"/>
    <sound id="Polka" group="Music" bundle_name="far" asset_name="one"/>
    <sound id="Silence" group="Music" bundle_name="lost" asset_name="none"/>
</root>)";
constexpr const char* Plan = R"(<root>
    <restaurant name="Common"><track id="Waltz" scene_type="Start"/></restaurant>
    <restaurant name="Daybreak">
        <track id="Polka" scene_type="Room"/><track id="Waltz" scene_type="Room"/>
        <track id="Waltz" scene_type="Kitchen"/>
    </restaurant>
    <restaurant name="Ruin"><track id="Silence" scene_type="Room"/></restaurant>
</root>)";

struct OfSound : PlainGame {
    std::unique_ptr<ScriptedBundles> Bundles;
    Ref<SoundManager> Manager;
    Engine::Object& Cook = *Engine::Object::Create("cook");
    Engine::Object& Guest = *Engine::Object::Create("guest");

    void SetUp() override {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/Main/SoundConfig.xml", Catalogue);
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/Main/MusicConfig.xml", Plan);
        Engine::AudioMixer::Current().SetGroups({{"Master/Music", 0, "MusicVolume"},
                                                 {"Master/Sounds", 0, "SoundsVolume"},
                                                 {"Master/Sounds/Atmosphere", 0, ""},
                                                 {"Master/Sounds/Stove", 0, ""}});
        BrothwickContext::Instance();
        GameState::TryCreate();
        Engine::FileSystem::Current().Write(
            Folder / "clips",
            Engine::WriteBundle(std::vector<Engine::BundleFile>{{"one.wav", Wav(1)}, {"two.wav", Wav(2)}}));
        Bundles = std::make_unique<ScriptedBundles>();
        Bundles->Open = std::make_shared<Engine::Bundle>(Folder / "clips");

        Ref<Engine::Object> home = Engine::Object::Create("sounds");
        home->SetActive(false);
        SoundManager& manager = home->Add<SoundManager>();
        auto source = [&](const char* name) -> Engine::Object& {
            return Engine::Object::Create(name, home)->Add<Engine::AudioSource>().Owner();
        };
        manager.DefaultSoundAudioSource = source("default").Get<Engine::AudioSource>();
        manager.MusicAudioSource = &source("music").Add<AudioSourceWrapper>();
        manager.AtmosphereAudioSource = &source("street").Add<AtmosphereAudioSourceWrapper>();
        AudioSettings& settings = home->Add<AudioSettings>();
        settings.MusicVolumeParameter = "MusicVolume";
        settings.SoundVolumeParameter = "SoundsVolume";
        home->SetActive(true);
        Manager = &manager;
        Run(0.1f);
        Console.Clear();
    }
    void TearDown() override {  // answers the sounds that still wait for their bundle
        Bundles->Deliver();
        Run(0.1f);
    }
    std::vector<Ref<Engine::AudioSource>> Playing() {
        std::vector<Ref<Engine::AudioSource>> playing;
        for (const auto& source : Manager->Owner().All<Engine::AudioSource>())
            if (source->IsPlaying()) playing.push_back(source);
        return playing;
    }
    const std::string& Track() { return Manager->MusicAudioSource->AudioSource()->Clip()->Name; }
    static SceneName Room(const char* restaurant) {
        return {SceneType::Room, std::string("Room_") + restaurant};
    }
    static float Decibels(const char* parameter) { return *AudioMixer::Current().GetParameter(parameter); }
};

}  // namespace

// ---- Settings ------------------------------------------------------------------------------------------

TEST_F(OfSound, SwitchesStayOnTheDeviceAndSilenceTheMixer) {
    GameState::Instance().Save(true);  // settings are only loaded together with a saved progress
    SoundController& settings = GameState::Instance().Get<SoundController>();
    EXPECT_TRUE(settings.MusicEnabled() && settings.SoundsEnabled());
    const float full = Decibels("MusicVolume");
    settings.SetMusicEnabled(false);
    EXPECT_EQ(Decibels("MusicVolume"), -80);
    EXPECT_EQ(Decibels("SoundsVolume"), full);
    GameState::Instance().OnAppFocus(false);
    EXPECT_EQ(Decibels("SoundsVolume"), -80);
    AudioSettings::Instance()->UpdateVideoAdMute(true);
    GameState::Instance().OnAppFocus(true);
    EXPECT_EQ(Decibels("SoundsVolume"), -80) << "an advert plays";
    AudioSettings::Instance()->UpdateVideoAdMute(false);
    EXPECT_EQ(Decibels("SoundsVolume"), full);
    EXPECT_EQ(Decibels("MusicVolume"), -80);

    GameState::Instance().Reload();
    EXPECT_FALSE(GameState::Instance().Get<SoundController>().MusicEnabled());
    GameState::Instance().ResetProfile();
    GameState::Instance().Reload();
    Manager->OnSceneLoad({SceneType::EntryPoint, "EntryPoint"});
    EXPECT_EQ(Decibels("MusicVolume"), full) << "somebody else plays now";
}

// ---- Clips ---------------------------------------------------------------------------------------------

TEST_F(OfSound, AClipIsFetchedOnceForAllAndABundleOpensOnceAtATime) {
    Bundles->IsQuick = false;
    SoundHelper::PlaySound(SoundId("Bell"));
    SoundHelper::Prepare(SoundId("Bell"));
    SoundHelper::Prepare(SoundId("Clock"));
    Run(0.1f);
    EXPECT_THAT(Bundles->Asked, ElementsAre("sounds"));
    EXPECT_EQ(SoundHelper::GetClipDuration(SoundId("Bell")), 0);
    Bundles->Deliver();
    Run(0.1f);
    EXPECT_THAT(Bundles->Asked, ElementsAre("sounds", "sounds"));
    Bundles->Deliver();
    Run(0.1f);
    EXPECT_FLOAT_EQ(SoundHelper::GetClipDuration(SoundId("Bell")), 1);
    EXPECT_FLOAT_EQ(SoundHelper::GetClipDuration(SoundId("Clock")), 2);
    SoundHelper::Prepare(SoundId("Bell"));
    EXPECT_EQ(Bundles->Asked.size(), 2u);
    EXPECT_TRUE(Console.Lines().empty());
}

TEST_F(OfSound, OnlyAMissingBundleWaitsForTheDownloadOfItsTag) {
    Bundles->IsTagOnItsWay = true;
    SoundHelper::Prepare(SoundId("Bell"));
    SoundHelper::Prepare(SoundId("Polka"));
    Run(0.1f);
    EXPECT_THAT(Bundles->Asked, ElementsAre("sounds"));
    Bundles->IsTagOnItsWay = false;
    Run(0.1f);
    EXPECT_THAT(Bundles->Asked, ElementsAre("sounds", "far"));
}

TEST_F(OfSound, ABundleThatNeverOpensIsGivenUpAndAskedAgain) {
    Bundles->IsQuick = false;
    SoundHelper::Prepare(SoundId("Bell"));
    Run(9.9f);
    EXPECT_TRUE(Console.Lines().empty());
    Run(0.3f);
    EXPECT_TRUE(Console.Has("Clip loading timed out (clip: 'one' bundle: 'sounds')"));
    Bundles->IsQuick = true;
    SoundHelper::Prepare(SoundId("Bell"));
    EXPECT_GT(SoundHelper::GetClipDuration(SoundId("Bell")), 0);

    SoundHelper::PlayInPool(SoundId("Broken"), &Cook, true);
    EXPECT_TRUE(Console.Has("Can't load clip: 'one' from 'lost' (It is lost)"));
    SoundHelper::PlaySound(SoundId("Gong"));
    EXPECT_TRUE(Console.Has("No sound infos found for id Gong"));
    SoundHelper::PlaySound(SoundId());
    EXPECT_TRUE(Console.Has("Sound id is invalid"));
}

TEST_F(OfSound, ManyOfAKindAtOnceAreNoLouderThanOne) {
    const auto loudness = [] {
        std::vector<float> out(512);
        AudioMixer::Current().Mix(out.data(), out.size() / 2);
        return std::ranges::max(out);
    };
    SoundHelper::PlaySound(SoundId("Pop"));
    Run(0.1f);
    const float one = loudness();
    EXPECT_GT(one, 0);
    Run(2);
    for (int i = 0; i < 4; ++i) SoundHelper::PlaySound(SoundId("Pop"));
    EXPECT_FLOAT_EQ(loudness(), one);
    Run(0.05f);
    SoundHelper::PlaySound(SoundId("Pop"));
    EXPECT_FLOAT_EQ(loudness(), 2 * one) << "the next one is heard";
}

// ---- Sounds with a key ---------------------------------------------------------------------------------

TEST_F(OfSound, ASourceIsLentUntilItsSoundHasEnded) {
    Bundles->IsQuick = false;
    SoundHelper::PlayInPool(SoundId("Clock"), &Cook, true);
    SoundHelper::PlayInPool(SoundId("Clock"), &Guest, false);  // needs a source of its own
    Bundles->Deliver();
    Run(0.1f);
    EXPECT_EQ(Playing().size(), 2u);
    SoundHelper::PauseInPool(&Guest);
    Run(3);
    EXPECT_EQ(Playing().size(), 2u) << "a paused one isn't free";
    SoundHelper::UnPauseInPool(&Guest);
    Run(2);
    ASSERT_EQ(Playing().size(), 1u);

    Ref<Engine::AudioSource> loop = Playing()[0];
    Engine::Object& waiter = *Engine::Object::Create("waiter");
    const size_t sources = Manager->Owner().All<Engine::AudioSource>().size();
    SoundHelper::PlayInPool(SoundId("Clock"), &waiter, true);
    EXPECT_EQ(Manager->Owner().All<Engine::AudioSource>().size(), sources) << "the guest's is free again";
    SoundHelper::StopInPool(&Cook, 1);
    SoundHelper::StopInPool(&waiter, 1);  // both loops fade out
    Run(0.5f);
    EXPECT_GT(loop->Volume(), 0);
    EXPECT_LT(loop->Volume(), 1);
    Run(0.7f);
    EXPECT_TRUE(Playing().empty());

    SoundHelper::PlayInPool(SoundId("Clock"), &Cook, true);
    EXPECT_EQ(Playing().size(), 1u);
    SoundHelper::StopInPool(&Cook);
    EXPECT_TRUE(Playing().empty());
}

TEST_F(OfSound, ShortSoundsStandStillWithTheirGroup) {
    const auto isHeard = [&](float seconds) {
        std::vector<float> out(2 * size_t(seconds * AudioMixer::Rate));
        AudioMixer::Current().Mix(out.data(), out.size() / 2);
        return std::ranges::any_of(out.end() - 2000, out.end(), [](float s) { return s != 0; });
    };
    SoundHelper::Prepare(SoundId("Hiss"));
    Run(0.1f);
    SoundHelper::PlaySound(SoundId("Hiss"));
    EXPECT_TRUE(isHeard(0.5f));
    SoundHelper::PauseGroup("Sounds/Stove");
    EXPECT_FALSE(isHeard(3));
    SoundHelper::UnPauseGroup("Sounds/Stove");
    EXPECT_TRUE(isHeard(0.3f));
    SoundHelper::StopGroup("Sounds/Stove");
    EXPECT_FALSE(isHeard(0.1f));
}

TEST_F(OfSound, WhatWasStoppedBeforeItCameIsNeverHeard) {
    Bundles->IsQuick = false;
    SoundHelper::PlayInPool(SoundId("Clock"), &Cook, true);
    SoundHelper::StopInPool(&Cook);
    Bundles->Deliver();
    Run(0.2f);
    EXPECT_TRUE(Playing().empty());
}

TEST_F(OfSound, WhoeverGoesTakesItsSoundsAlong) {
    struct Pan final : Engine::Component {
        void Destroyed() override {
            SoundHelper::StopInPool(this);
            SoundHelper::StopInPool({this, "steam"}, 0.5f);
        }
    };
    Pan& pan = Cook.Add<Pan>();
    SoundHelper::PlayInPool(SoundId("Clock"), &pan, true);
    SoundHelper::PlayInPool(SoundId("Clock"), {&pan, "steam"}, true);
    SoundHelper::PlayInPool(SoundId("Clock"), {&pan, "lid"}, true);
    EXPECT_EQ(Playing().size(), 3u);
    SoundHelper::StopInPool({&pan, "lid"});
    EXPECT_EQ(Playing().size(), 2u);
    Cook.Destroy();
    EXPECT_EQ(Playing().size(), 1u) << "the steam fades";
    Run(0.7f);
    EXPECT_TRUE(Playing().empty());
}

TEST_F(OfSound, AnAnimationIsHeardAtItsMoments) {
    SceneSkeletonWrapper& broom = Cook.Add<SceneSkeletonWrapper>();
    Guest.SetActive(false);
    SkeletonAnimationSoundPlayer& sounds = Guest.Add<SkeletonAnimationSoundPlayer>();
    sounds.Animation = &broom;
    sounds.Sound = SoundId("Broken");  // its bundle is requested at each playing
    sounds.PlaySoundSequence = {0.5f, 1};
    Guest.SetActive(true);
    const auto heardAfter = [&](float seconds) {
        Bundles->Asked.clear();
        Run(seconds);
        return Bundles->Asked.size();
    };
    broom.OnStartAnimation.Fire();
    EXPECT_EQ(heardAfter(0.4f), 0u);
    EXPECT_EQ(heardAfter(0.3f), 1u);
    broom.OnStartAnimation.Fire();  // drops the second sound of the first start
    EXPECT_EQ(heardAfter(0.4f), 0u);
    EXPECT_EQ(heardAfter(1), 2u);
    Guest.SetActive(false);
    broom.OnStartAnimation.Fire();
    EXPECT_EQ(heardAfter(2), 0u);
}

// ---- Music ---------------------------------------------------------------------------------------------

TEST_F(OfSound, EachSceneHasItsMusic) {
    AudioSourceWrapper& music = *Manager->MusicAudioSource;
    EXPECT_FALSE(Manager->OnSceneLoad({SceneType::Start, "Start"}).IsPending());
    EXPECT_EQ(Track(), "two");
    EXPECT_TRUE(music.Loops());
    Run(1);
    const float time = music.AudioSource()->Time();
    Manager->OnSceneLoad({SceneType::Loading, "Loading"});
    Manager->OnSceneLoad({SceneType::Kitchen, "Kitchen_Daybreak"});
    EXPECT_EQ(music.AudioSource()->Time(), time) << "the same track goes on";

    // The room has two tracks. The downloaded one is played first.
    Manager->OnSceneLoad(Room("Daybreak"));
    EXPECT_EQ(Track(), "two");
    Run(1.2f);
    EXPECT_EQ(Track(), "one");
    EXPECT_THAT(Bundles->Unloaded, ElementsAre("waltz"));
    EXPECT_TRUE(music.IsPlaying());
    SoundHelper::PauseMusic();
    Run(3);
    EXPECT_EQ(Track(), "one");
}

TEST_F(OfSound, TheMusicOfAnInterruptedLoadIsNotHeard) {
    Bundles->IsQuick = false;
    Manager->OnSceneLoad({SceneType::Start, "Start"});
    Run(0.1f);
    Manager->OnSceneLoad(Room("Nowhere"));
    Bundles->Deliver();
    Run(0.2f);
    EXPECT_FALSE(Manager->MusicAudioSource->IsPlaying());
}

TEST_F(OfSound, OnlyTheCommonSoundsOutliveTheirScene) {
    SoundHelper::Prepare(SoundId("Pop"));
    SoundHelper::Prepare(SoundId("Bell"));
    Run(0.2f);
    Manager->OnSceneLoad(Room("Nowhere"));
    EXPECT_EQ(SoundHelper::GetClipDuration(SoundId("Pop")), 1);
    EXPECT_EQ(SoundHelper::GetClipDuration(SoundId("Bell")), 0);
}

TEST_F(OfSound, CommonSoundsAreThereBeforeTheFirstTap) {
    EXPECT_EQ(SoundHelper::GetClipDuration(SoundId("Pop")), 0);
    Manager->OnSceneLoad(Room("Nowhere"));
    Run(0.2f);
    EXPECT_EQ(SoundHelper::GetClipDuration(SoundId("Pop")), 1);
}

TEST_F(OfSound, ASceneDoesNotWaitForMusicThatCannotBeHad) {
    EXPECT_FALSE(Manager->OnSceneLoad(Room("Ruin")).IsPending());
    EXPECT_FALSE(Manager->OnSceneLoad(Room("Nowhere")).IsPending());
    Bundles->IsQuick = false;
    Engine::Promise<> load = Manager->OnSceneLoad({SceneType::Start, "Start"});
    Run(5);
    EXPECT_TRUE(load.IsPending());
    Run(6);
    EXPECT_FALSE(load.IsPending());
}

TEST_F(OfSound, MusicStepsBackForAWhile) {
    Manager->OnSceneLoad({SceneType::Start, "Start"});
    Run(0.5f);
    SoundHelper::ChangeMusicVolumeTemporary(0.4f, 2);
    Run(0.4f);
    Ref<Engine::AudioSource> source = Manager->MusicAudioSource->AudioSource();
    EXPECT_FLOAT_EQ(source->Volume(), 0.4f);
    Run(1.1f);
    EXPECT_FLOAT_EQ(source->Volume(), 0.4f);
    Run(0.6f);
    EXPECT_FLOAT_EQ(source->Volume(), 1);
}

TEST_F(OfSound, AllTracksComeBeforeOneReturns) {
    MusicQueue queue;
    queue.OnSceneLoad(Room("Daybreak"));
    for (int round = 0; round < 9; ++round) EXPECT_NE(queue.GetNextTrack(), queue.GetNextTrack());
    queue.OnSceneLoad(Room("Nowhere"));
    EXPECT_EQ(queue.GetNextTrack(), nullptr);
}

// ---- The street ----------------------------------------------------------------------------------------

TEST_F(OfSound, AStreetIsHeardFromItsSide) {
    Engine::Screen::Current().SetSize(2000, 1000);
    Ref<Engine::Object> camera = Engine::Object::Create("camera");
    camera->Add<Engine::Camera>().Size = 500;
    camera->Add<DefaultCamera>();
    Ref<Engine::Object> street = Engine::Object::Create("street");
    street->SetActive(false);
    street->MakeRect();
    street->SetSize({400, 400});
    AtmosphereSoundPlayer& player = street->Add<AtmosphereSoundPlayer>();
    player.SoundId = SoundId("Clock");
    street->SetActive(true);
    Ref<Engine::AudioSource> source = Manager->AtmosphereAudioSource->AudioSource();
    struct {
        float Camera, Volume, Pan;
    } cases[] = {{0, 1, 0},                        // the whole street is in the middle of the screen
                 {1000, 1 - 800 / 1900.f, -0.9f},  // only its right half is in view, at the left edge
                 {2250, 0, -1},
                 {-1250, 1 - 950 / 1900.f, 1}};
    for (const auto& [x, volume, pan] : cases) {
        camera->SetPosition({x, 0});
        Run(0.1f);
        EXPECT_NEAR(source->Volume(), volume, 1e-4f) << x;
        EXPECT_NEAR(source->Pan(), pan, 1e-4f) << x;
    }
    street->Destroy();
    EXPECT_FALSE(source->IsPlaying());

    Bundles->IsQuick = false;
    Manager->OnSceneLoad(Room("Nowhere"));
    SoundHelper::PlayAtmosphericSound(SoundId("Clock"));
    Manager->StopAtmosphereSound();
    Bundles->Deliver();
    Run(0.2f);
    EXPECT_FALSE(source->IsPlaying()) << "it came too late";
}
