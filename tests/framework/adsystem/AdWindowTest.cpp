/*
 * Drives the real advert window and checks its buttons, countdown, clips and the calls it makes
 * when a show ends. `OfAdWindow` builds the window from `Layout` and connects it to `Module`,
 * which records those calls in `Told` and then hides the window. A test opens a picture or a clip,
 * lets game time pass with `Run` or `Frame`, presses buttons and compares the record. The last
 * test joins the window to the real module instead, to see one failed clip through to its reward.
 */
#include "framework/adsystem/window/AdWindow.h"

#include <gmock/gmock.h>

#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "tests/framework/adsystem/AdSystemGame.h"
#include "tests/support/SmallClip.h"

using namespace Tarvik;
using Engine::Ref;

namespace {

// Indentation makes an object the child of the one above it, and `+` lists its components. The
// tests look parts up by these names, and the window reports a missing part by the same name, so
// renaming one breaks both.
constexpr const char* Layout = R"(
AdWindow
  + AdWindow  AdWindowLogicInterstitial=AdWindow AdWindowLogicRewarded=AdWindow
  + AdWindowLogicInterstitial
  + AdWindowLogicRewarded
  ReleaseLayoutRoot
    ReleaseImage  + Image
    AdVideoPlayer  + AdVideoPlayer
      VideoPlayer  + VideoPlayer
  TestLayoutRoot
  AdWindowControls  + AdWindowControls AdVideoPlayer=AdVideoPlayer
    ProgressImage  + Image
    ProgressText  + Text
    CloseAdButton  + Button
    ConsumeAdButton  + Button
    DisableSoundButton  + Button
    EnableSoundButton  + Button
    AdPopup  + AdWindowPopup
      GameIcon  + Image
      GameTittleText  + Text
      GameDescriptionText  + Text
      PopupButton  + Button
)";

// Stands in for the advert module, and notes what the window tells it.
class Module final : public IInternalAdSystem {
public:
    // Set by the fixture once the window exists, and needed by `Close`.
    Ref<IAdWindow> Window;
    // Seconds until a picture may be closed. The window asks for it on each show, so a test sets
    // it before opening one.
    float CloseDelay = 5;
    // `Told` keeps the order of the calls, which lets a test check that the analytics are sent
    // before the show is closed.
    std::vector<std::string> Told, Errors;
    bool IsMute = false, WantsSound = true;
    std::function<void()> AfterClose;  // runs once instead of hiding the window

    float GetCloseInterstitialButtonShowDelay(bool) const override { return CloseDelay; }
    float GetCloseRewardedVideoFallbackDelay(bool) const override { return 30; }
    void ConsumeAdUnit(const IAdUnitState& adUnit) override { Told.push_back("opened " + adUnit.Url); }
    void ChangeBackgroundSoundMute(bool isMuted) override { IsMute = isMuted; }
    bool IsSoundOff() const override { return !WantsSound; }
    void SendInterstitialAdClosedAnalyticsEvents(const IAdUnitState& unit, int32_t clicks, bool error,
                                                 bool isOffline) override {
        Tell("sent {0}: {1} clicks, error {2}, offline {3}", unit.Id, clicks, error, isOffline);
    }
    // Notes just the number of extra properties, so the one that `ShowClip` supplies reads "1
    // more".
    void SendRewardedClosedAnalyticsEvents(const IAdUnitState& unit, int32_t clicks,
                                           const AdEventProperties& data, bool error) override {
        Tell("sent {0}: {1} clicks, error {2}, {3} more", unit.Id, clicks, error,
             static_cast<int>(data.size()));
    }
    void CloseInterstitialWindow(const InterstitialShow& show, bool error, bool reward) override {
        Tell("closed {0}: error {1}, reward {2}", show.PlacementName, error, reward);
        Close();
    }
    void CloseRewardedWindow(const std::string& placement, bool, bool reward, bool error) override {
        Tell("closed {0}: error {1}, reward {2}", placement, error, reward);
        Close();
    }
    void Log(LogType type, std::string_view message) const override {
        // The interface makes logging const, but the tests want to read the errors. The cast is
        // allowed because the modules here are not const objects.
        if (type == LogType::Error) const_cast<Module*>(this)->Errors.emplace_back(message);
    }

    // The window tests don't depend on what follows; these answers only complete the interface.
    int32_t TotalAdWatchedCount() const override { return 0; }
    int32_t TotalAdInterstitialWatchedCount() const override { return 0; }
    int32_t TotalAdRewardedWatchedCount() const override { return 0; }
    void LoadGlobalState(const std::string&) override {}
    void Init() override {}
    void Destroy() override {}
    void LoadInterstitial() override {}
    bool IsInterstitialReady() override { return true; }
    bool IsRewardedVideoReady() override { return true; }
    bool ShouldShowNextInterstitial() override { return true; }
    bool ShouldShowNextRewardedVideo() override { return true; }
    bool TryShowInterstitial(const std::string&, bool) override { return false; }
    bool TryShowRewardedVideo(const std::string&, bool, AdEventPropertiesFactory) override { return false; }
    void ForceShowInterstitial(const std::string&) override {}
    void ForceShowRewardedVideo(const std::string&) override {}
    void TrackThirdPartyInterstitialWatched(const std::string&) override {}
    void TrackThirdPartyRewardedWatched(const std::string&) override {}
    void SendThirdPartyInterstitialWatchEvents(const std::string&, const AdEventProperties&) override {}
    void SendThirdPartyRewardedWatchEvents(const std::string&, const AdEventProperties&) override {}
    void MigrateUserProperties(int32_t, int32_t, int32_t) override {}
    DebugContainer CollectDebugInfo() override { return {}; }

protected:
    // Formatted messages end up in `Log`, so errors of both kinds land in `Errors`.
    void LogFormatText(LogType type, std::string_view format,
                       std::span<const Engine::TextArgument> arguments) const override {
        Log(type, Engine::FormatText(format, arguments));
    }

private:
    template <class... Args>
    void Tell(std::string_view format, const Args&... arguments) {
        Told.push_back(Engine::Format(format, arguments...));
    }
    void Close() {
        // Emptied before it runs, so that a show opened by `next` is closed in the usual way. The
        // window isn't hidden in this case, because `next` may have opened it again.
        if (const auto next = std::exchange(AfterClose, nullptr)) return next();
        Window->DeInit();
    }
};

class OfAdWindow : public PlainGame {
protected:
    Module Adverts;
    Ref<Engine::Object> Root;
    std::string Clip = Folder.Path + "/clip.ogv";

    // The types have to be known before the template is copied, since it names them. `DeInit`
    // after the validation leaves the window hidden, as it is between two shows.
    void SetUp() override {
        RegisterAdWindowTypes();
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "AdWindow.template", Layout);
        Root = Engine::Assets::Current().Find<Engine::Template>("AdWindow")->Copy();
        Adverts.Window = Root->Get<IAdWindow>();
        EXPECT_TRUE(Adverts.Window->Validate(Adverts));
        Adverts.Window->DeInit();
        // 60 pictures in 2.5 seconds make 24 a second, on which the times and picture numbers in
        // the tests rest.
        WriteSmallClip(Clip, 60);  // 2.5 seconds
    }

    void ShowPicture() {
        auto unit = std::make_shared<InterstitialAdUnitState>();
        unit->Id = "picture", unit->Type = "Image", unit->Url = "https://example.com/a";
        unit->Sprite = std::make_shared<Engine::Sprite>();
        EXPECT_TRUE(Adverts.Window->InitInterstitialLogic(Adverts, unit, {.PlacementName = "pause"}));
    }
    // The unit has no `Url`, so there is no link to open and no click to count.
    void ShowClip(const std::string& path, const std::string& type = "Video") {
        auto unit = std::make_shared<RewardedAdUnitState>();
        unit->Id = "clip", unit->Type = type, unit->VideoUrl = path;
        const auto more = [] {
            AdEventProperties properties;
            properties.Set("level", 3);
            return properties;
        };
        EXPECT_TRUE(Adverts.Window->InitRewardedLogic(Adverts, unit, more, "coins", true));
    }

    Ref<Engine::Object> Part(std::string_view name) { return Root->FindBelow(name); }
    bool IsShown(std::string_view name) { return Part(name)->IsActive(); }
    std::string Countdown() { return Part("ProgressText")->Get<Engine::Text>()->GetText(); }
    // Fires the event directly, without a touch on the screen. Whether the player could see the
    // button has to be checked with `IsShown`.
    void Press(std::string_view button) { Part(button)->Get<Engine::Button>()->Clicked.Fire(); }
    using Texts = std::vector<std::string>;
};

}  // namespace

TEST_F(OfAdWindow, APictureCanBeClosedAfterItsCountdown) {
    ShowPicture();
    std::string counted;
    // 120 steps of 0.05 seconds are 6 seconds, enough for the countdown of 5 and an end to the
    // loop if the button doesn't appear.
    for (int i = 0; i < 120 && !IsShown("CloseAdButton"); ++i) {
        Game.Frame(0.05f);
        // Adds a number only when it differs from the last one, so the many frames that show "4"
        // leave a single 4.
        if (!counted.ends_with(Countdown())) counted += Countdown();
    }
    EXPECT_EQ(counted, "543210");
    EXPECT_TRUE(IsShown("CloseAdButton"));
    EXPECT_FALSE(IsShown("ProgressText") || IsShown("ProgressImage"));
    EXPECT_TRUE(IsShown("ReleaseImage"));
    EXPECT_FALSE(IsShown("VideoPlayer") || IsShown("EnableSoundButton") || IsShown("DisableSoundButton"));
    EXPECT_FALSE(Adverts.IsMute);

    EXPECT_FALSE(IsShown("AdPopup"));
    // This button opens and closes the popup, and only `PopupButton` follows the link. Two presses
    // here and one there therefore make 1 click.
    Press("ConsumeAdButton");
    EXPECT_TRUE(IsShown("AdPopup"));
    Press("PopupButton");
    Press("ConsumeAdButton");
    EXPECT_FALSE(IsShown("AdPopup"));
    Press("CloseAdButton");
    Press("CloseAdButton");  // a second tap closes nothing more
    EXPECT_EQ(Adverts.Told,
              (Texts{"opened https://example.com/a", "sent picture: 1 clicks, error False, offline False",
                     "closed pause: error False, reward True"}));
    EXPECT_FALSE(Root->IsActive());
}

TEST_F(OfAdWindow, WhatHasNoTimeToWaitForCanBeClosedAtOnce) {
    Adverts.CloseDelay = 0;
    ShowPicture();
    EXPECT_TRUE(IsShown("CloseAdButton"));
    Adverts.Window->DeInit();

    // 12 pictures last half a second. A clip may be closed about that long before its end, so this
    // one has nothing left to wait for once it runs. Before the first frames the button is still
    // hidden, because the clip has not started.
    WriteSmallClip(Clip, 12);
    ShowClip(Clip);
    EXPECT_FALSE(IsShown("CloseAdButton"));
    Run(0.1f);
    EXPECT_TRUE(IsShown("CloseAdButton"));
}

TEST_F(OfAdWindow, ARewardIsEarnedWhenTheClipHasRun) {
    ShowClip(Clip);
    EXPECT_TRUE(Adverts.IsMute);
    Run(0.1f);
    // About 2.4 seconds of the clip are left, and the countdown drops the fraction.
    EXPECT_EQ(Countdown(), "2");
    EXPECT_FALSE(IsShown("ReleaseImage"));
    EXPECT_TRUE(IsShown("ConsumeAdButton"));
    Press("ConsumeAdButton");  // tells what the clip is about, though there is no link to open
    EXPECT_TRUE(IsShown("AdPopup"));
    EXPECT_FALSE(IsShown("PopupButton"));
    Press("DisableSoundButton");
    EXPECT_TRUE(IsShown("EnableSoundButton"));
    // 0.1 and 1.8 seconds make 1.9, and the next step makes 2.1. The button appears in between, at
    // about 2 of the 2.5 seconds.
    Run(1.8f);
    EXPECT_FALSE(IsShown("CloseAdButton"));
    Run(0.2f);
    EXPECT_TRUE(IsShown("CloseAdButton"));
    Run(10);  // the last picture of the clip stays as long as the player waits
    // Pictures count from 0, so 59 is the last of 60.
    EXPECT_EQ(Part("VideoPlayer")->Get<Engine::VideoPlayer>()->FrameNumber(), 59);
    Press("CloseAdButton");
    EXPECT_EQ(Adverts.Told,
              (Texts{"sent clip: 0 clicks, error False, 1 more", "closed coins: error False, reward True"}));
    EXPECT_FALSE(Adverts.IsMute);
}

TEST_F(OfAdWindow, AClipIsMuteForWhoeverHasSoundsOff) {
    // The second round opens a clip over the first, so the buttons also have to change back.
    for (const bool wantsSound : {false, true}) {
        Adverts.WantsSound = wantsSound;
        ShowClip(Clip);
        EXPECT_EQ(IsShown("DisableSoundButton"), wantsSound);
        EXPECT_EQ(IsShown("EnableSoundButton"), !wantsSound);
    }
}

TEST_F(OfAdWindow, TheBackKeyLeavesWithoutAReward) {
    ShowClip(Clip);
    Run(0.5f);
    // Opens the picture while the window is still closing the clip. What the window does after
    // that call must not hide the new show.
    Adverts.AfterClose = [this] { ShowPicture(); };  // runs within the call that closes the window
    Engine::Input::Current().Back();
    Run(0.5f);
    EXPECT_EQ(Adverts.Told.back(), "closed coins: error False, reward False");
    EXPECT_TRUE(IsShown("ReleaseImage"));
    EXPECT_FALSE(IsShown("VideoPlayer"));
    // Nearly half a second of the picture's 5 has passed, and 4.5 is shown without its fraction.
    EXPECT_EQ(Countdown(), "4");
}

TEST_F(OfAdWindow, TheBackKeyClosesAsTheCrossDoesOnceThatIsThere) {
    ShowClip(Clip);
    Run(2.5f);
    ASSERT_TRUE(IsShown("CloseAdButton"));
    // By now the player has seen enough to close the clip, so the back key earns the reward,
    // unlike in the test above.
    Engine::Input::Current().Back();
    Run(0.1f);
    EXPECT_EQ(Adverts.Told.back(), "closed coins: error False, reward True");
}

TEST_F(OfAdWindow, AClipThatDoesNotStartEndsTheShow) {
    // The file exists, so it is the reading of its content that fails.
    Engine::FileSystem::Current().Write(Folder.Path + "/broken.ogv", "no clip");
    ShowClip(Folder.Path + "/broken.ogv");
    Run(0.1f);
    EXPECT_EQ(Adverts.Told.back(), "closed coins: error True, reward False");
    ASSERT_EQ(Adverts.Errors.size(), 1u);
    EXPECT_TRUE(Adverts.Errors[0].starts_with(
        "Tarvik.AdSystem.AdWindowLogicRewarded.OnVideoErrorReceived: error = 'The clip"));

    // A clip that is ready but doesn't play ends the show after some seconds.
    Adverts.Told.clear();
    ShowClip(Clip);
    // One short run lets the clip get ready; pausing the player behind the window's back then
    // looks like a clip that is stuck.
    Run(0.05f);
    Part("VideoPlayer")->Get<Engine::VideoPlayer>()->Pause();
    // The window gives up after about 3 seconds without progress: 2.8 are too few, and 3.1 are
    // enough. It then makes the usual two calls, analytics and closing.
    Run(2.8f);
    EXPECT_TRUE(Adverts.Told.empty());
    Run(0.3f);
    EXPECT_EQ(Adverts.Told.size(), 2u);
    EXPECT_EQ(Adverts.Told.back(), "closed coins: error True, reward False");
}

TEST_F(OfAdWindow, AClipStandsStillWhileTheApplicationIsPaused) {
    ShowClip(Clip);
    Run(1);
    const auto player = Part("VideoPlayer")->Get<Engine::VideoPlayer>();
    Game.SetPaused(true);
    EXPECT_FALSE(player->IsPlaying());
    Game.SetPaused(false);
    EXPECT_TRUE(player->IsPlaying());
    // Longer than the clip, which has ended by now. Returning to the application must not start it
    // again.
    Run(10);
    Game.SetPaused(true);
    Game.SetPaused(false);
    EXPECT_FALSE(player->IsPlaying()) << "it had ended";
    EXPECT_TRUE(Adverts.Told.empty());
}

TEST_F(OfAdWindow, AnotherSceneDoesNotEndTheShow) {
    // Without this the window would go away with the scene that is replaced below.
    Root->SurviveSceneLoads();  // the advert module does this with the game's window
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "Room.scene", "Sofa");
    ShowClip(Clip);
    Run(1);
    Engine::Scenes::Current().Load("Room");
    Run(1.2f);
    EXPECT_TRUE(Engine::Scenes::Current().FindObject("Sofa"));
    EXPECT_TRUE(IsShown("CloseAdButton"));
    // 1 and 1.2 seconds at 24 pictures a second reach about picture 52, so the clip went on
    // playing through the change of scene.
    EXPECT_GT(Part("VideoPlayer")->Get<Engine::VideoPlayer>()->FrameNumber(), 50);
}

TEST_F(OfAdWindow, TestUnitsHaveALayoutOfTheirOwn) {
    // A test unit needs neither a clip nor a picture. Its button appears after about 2 seconds,
    // between the 1.9 and 2.1 checked below.
    const auto unit = std::make_shared<TestModeAdUnitState>("coins");
    EXPECT_TRUE(Adverts.Window->InitRewardedLogic(Adverts, unit, {}, "coins", true));
    EXPECT_TRUE(IsShown("TestLayoutRoot"));
    EXPECT_FALSE(IsShown("ReleaseLayoutRoot"));
    Run(1.9f);
    EXPECT_FALSE(IsShown("CloseAdButton"));
    Run(0.2f);
    EXPECT_TRUE(IsShown("CloseAdButton"));
    Press("CloseAdButton");
    // The next ordinary advert has to bring the normal layout back, because the same window is
    // used again.
    ShowPicture();
    EXPECT_FALSE(IsShown("TestLayoutRoot"));
    EXPECT_TRUE(IsShown("ReleaseLayoutRoot"));
}

TEST_F(OfAdWindow, WhatItLacksIsToldAndNothingIsShown) {
    Part("ProgressText")->Destroy();
    Part("GameIcon")->Destroy();
    // Both missing parts are reported in one go, the popup's before that of the controls, whatever
    // the order in which they were destroyed.
    EXPECT_FALSE(
        Adverts.Window->InitInterstitialLogic(Adverts, std::make_shared<InterstitialAdUnitState>(), {}));
    EXPECT_FALSE(Root->IsActive());
    const std::string what = "Tarvik.AdSystem.ValidateHelper.ValidateReference '";
    EXPECT_EQ(Adverts.Errors, (Texts{what + "AdPopup': no reference provided for 'GameIcon'",
                                     what + "AdWindowControls': no reference provided for 'ProgressText'"}));
}

TEST_F(OfAdWindow, AUnitOfTheWrongKindShowsOnlyTheControls) {
    // The show still opens, and its button comes after the usual 5 seconds, so the player can get
    // out of a window that has nothing to show.
    EXPECT_TRUE(Adverts.Window->InitInterstitialLogic(Adverts, std::make_shared<RewardedAdUnitState>(), {}));
    EXPECT_EQ(Adverts.Errors,
              Texts{"Tarvik.AdSystem.AdWindowLogicInterstitial.Init: invalid ad unit provided: "
                    "Tarvik::RewardedAdUnitState"});
    Run(5.1f);
    EXPECT_TRUE(IsShown("CloseAdButton"));
}

// Uses the window with the real advert module instead of `Module`.
TEST_F(AdSystemGame, AClipThatCantBePlayedGivesWayToAPictureThatEarnsTheReward) {
    RegisterAdWindowTypes();
    // Takes the place of the template with `TestAdWindow` that the fixture's constructor has added
    // under the same path.
    AddAsset("AdSystem/AdWindow.template", Layout);
    AddEmbeddedPicture();
    Engine::FileSystem::Current().MakeFolder(Folder / "AdSystem/Cache");
    Engine::FileSystem::Current().Write(InCache("broken.ogv"), "no clip");
    Builder.Remote.UrlCallback = [] { return ""; };
    Expected = {"OnVideoErrorReceived"};
    // This is the `Start` of `AdSystemGame`, so the text is the whole config. The picture counts
    // as an interstitial, and its delay is the 3 seconds of `FallbackShowDelay`.
    Start(R"({"RewardedRules": {"FallbackShowDelay": 3},
              "Interstitials": [{"Id": "picture", "Image": "house.png"}],
              "RewardedVideos": [{"Id": "film", "Video": "broken.ogv"}]})");
    ASSERT_TRUE(Ads->TryShowRewardedVideo("chest", true, {}));
    const Ref<Engine::Object> window = Engine::Scenes::Current().FindObject("AdWindow");
    const Ref<Engine::Object> close = window->FindBelow("CloseAdButton");
    // Time for the clip to fail and for the picture to take its place.
    Wait(1);
    EXPECT_TRUE(window->FindBelow("ReleaseImage")->IsActive());
    EXPECT_THAT(Heard, testing::IsEmpty()) << "the player is still to earn it";
    // Together with the first wait this makes 4 seconds, past the delay of 3 even though the
    // picture came a little after the clip.
    Wait(3);
    ASSERT_TRUE(close->IsActive());
    close->Get<Engine::Button>()->Clicked.Fire();
    EXPECT_THAT(Heard, testing::ElementsAre("reward"));
    EXPECT_FALSE(window->IsActive());
}
