/*
 * Runs the real advert module against `TestAdWindow`, a window that the test itself closes, and
 * checks what the game is told about each show. A test adjusts `Builder`, calls `Start`, asks
 * `Ads` for an advert and ends it with `Window().Close`, which sends the analytics and then closes
 * the show. The outcome is read from `Heard`, `Events`, `Properties` and `Saved`, which the
 * fixture's callbacks fill. Errors that a test provokes have to be listed in `Expected`, or
 * `TearDown` fails the test.
 */
#include <gmock/gmock.h>

#include "tests/framework/adsystem/AdSystemGame.h"

using namespace Tarvik;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A game with two interstitials and a rewarded video. The clip that two of them need is already downloaded.
struct AdShowTest : AdSystemGame {
    AdShowTest() {
        AddEmbeddedPicture();
        Engine::FileSystem::Current().MakeFolder(Folder / "AdSystem/Cache");
        Engine::FileSystem::Current().Write(InCache("film.ogv"), "film");
        Builder.Remote.UrlCallback = [] { return ""; };
    }
    // `rules` is pasted into the middle of the JSON object, so it has to bring its own trailing
    // comma. It hides the `Start` of `AdSystemGame`, whose argument is the whole config.
    void Start(const std::string& rules = "") {
        AdSystemGame::Start(R"({"Version": "7", )" + rules + R"(
            "Interstitials": [{"Id": "clip", "Video": "film.ogv"}, {"Id": "picture", "Image": "house.png"}],
            "RewardedVideos": [{"Id": "film", "Video": "film.ogv", "Url": "https://example.com/app",
                                "AppTitle": "Title"}]})");
    }
    bool ShowRewarded() { return Ads->TryShowRewardedVideo("chest", true, {}); }
};

TEST_F(AdShowTest, AClosedInterstitialIsToldOnce) {
    Start();
    ASSERT_TRUE(Ads->TryShowInterstitial("level", true));
    EXPECT_THAT(Saved, HasSubstr(R"("Id":"clip")"));  // the advert is counted as soon as it opens
    EXPECT_EQ(Window().Unit->Type, "Video");
    EXPECT_THAT(Heard, IsEmpty());
    Window().Close(true, false, 2);
    EXPECT_THAT(Heard, ElementsAre("interstitial"));
    EXPECT_FALSE(IsWindowShown());
    // The 2 clicks given to `Close` come out as `Click=2`, and the module version is the `Version`
    // of the config in `Start`.
    EXPECT_THAT(Events,
                ElementsAre("ad_interstitial daily_watch_count=1 ad_type=Interstitial ad_placement=level "
                            "creative_id=clip creative_type=Video ad_module=True Click=2 loading_error=False "
                            "ad_module_version=7 daily_count=1 weekly_count=1"));
    EXPECT_EQ(Properties["ad_module_interstitial_watched"], "1");

    // Without a network the event has another name, and its daily count reads 1 although an
    // interstitial has been shown before.
    GoOffline();
    ASSERT_TRUE(Ads->TryShowInterstitial("level", false));
    EXPECT_EQ(Window().Unit->Id, "picture");
    Window().Close(true);
    EXPECT_THAT(Events.back(), HasSubstr("ad_interstitial_offline daily_watch_count=1 "));
}

TEST_F(AdShowTest, ARewardIsEarnedByWatchingToTheEnd) {
    Start();
    // `ad_type` collides with a property that the module sets itself. The module's value has to
    // win, while `coins` is appended at the end.
    const AdEventProperties reward = [] {
        AdEventProperties properties;
        properties.Set("ad_type", "mine");
        properties.Set("coins", 50);
        return properties;
    }();
    for (const bool isEarned : {true, false}) {
        ASSERT_TRUE(Ads->TryShowRewardedVideo("chest", true, [&] { return reward; }));
        Window().Close(isEarned);
        EXPECT_THAT(Events.back(), HasSubstr(" ad_type=RewardedVideo "));
        EXPECT_THAT(Events.back(), EndsWith(" coins=50"));
    }
    EXPECT_THAT(Heard, ElementsAre("reward", "no reward"));

    Expected = {"event handler exception: lost"};
    // The window asks for these properties before it ends the show. If the exception got out of
    // that call, `CloseRewardedWindow` would not be reached and the player would lose the reward.
    ASSERT_TRUE(
        Ads->TryShowRewardedVideo("chest", true, []() -> AdEventProperties { throw Engine::Error("lost"); }));
    Window().Close(true);
    EXPECT_EQ(Heard.back(), "reward");
    GoOffline();
    EXPECT_FALSE(Ads->IsRewardedVideoReady());
}

TEST_F(AdShowTest, AFailedAdvertIsReplacedByAPictureThatShips) {
    Start(R"("RewardedRules": {"FallbackShowDelay": 12},)");
    ASSERT_TRUE(Ads->TryShowInterstitial("level", true));
    // The arguments are the reward and the loading error. The module answers the error by opening
    // the picture, so the listeners have nothing to hear until that one ends.
    Window().Close(false, true);
    EXPECT_THAT(Heard, IsEmpty());
    EXPECT_EQ(Window().Unit->Id, "picture");
    EXPECT_TRUE(Window().Show.IsFallbackConfigUsed && Window().Show.TrackInHistory);
    Window().Close(false, true);  // the picture fails, too
    EXPECT_THAT(Heard, ElementsAre("interstitial"));
    EXPECT_FALSE(IsWindowShown());

    // The picture that replaces a rewarded video runs through the interstitial calls of the
    // window, yet it is the reward of its own closing that reaches the listeners of the rewarded
    // video.
    for (const bool isEarned : {true, false}) {
        Heard.clear();
        ASSERT_TRUE(ShowRewarded());
        Window().Close(false, true);
        EXPECT_THAT(Heard, IsEmpty());
        EXPECT_TRUE(Window().Show.AsRewardedVideoFallback);
        EXPECT_EQ(Window().AdSystem->GetCloseRewardedVideoFallbackDelay(true), 12);
        Window().Close(isEarned);
        EXPECT_THAT(Heard, ElementsAre(isEarned ? "reward" : "no reward"));
    }
}

TEST_F(AdShowTest, WhoWaitsHearsWhenNothingCanReplaceAFailedAdvert) {
    Start(R"("InterstitialRules": {"Normal": {"DailyLimit": 1}},)");
    Expected = {"interstitial for placement"};
    // An advert counts when it opens, even if it then fails. This one uses up the daily limit of
    // 1, so no picture may follow it, nor replace the rewarded video below.
    ASSERT_TRUE(Ads->TryShowInterstitial("level", true));
    Window().Close(false, true);
    EXPECT_THAT(Heard, ElementsAre("interstitial"));
    ASSERT_TRUE(ShowRewarded());
    Window().Close(false, true);
    EXPECT_THAT(Heard, ElementsAre("interstitial", "no reward"));
    EXPECT_FALSE(IsWindowShown());
}

TEST_F(AdShowTest, AdvertsComeOneAtATime) {
    Start();
    Expected = {"another advert is being shown"};
    ASSERT_TRUE(ShowRewarded());
    EXPECT_FALSE(ShowRewarded());
    EXPECT_FALSE(Ads->TryShowInterstitial("level", true));

    // A listener may begin the next show. When nothing is shown, closing does nothing.
    Ads->OnRewardedVideoClosedEvent.Add({this, [this](bool) { Ads->TryShowInterstitial("level", true); }});
    // Kept because closing clears the window's own reference, and the last call of this test needs
    // the module when nothing is shown.
    const auto adSystem = Window().AdSystem;
    // The listener opens the interstitial while this call is still running. The module therefore
    // has to clean up the old show before it tells the listeners, or it would hide the new one.
    Window().Close(true);
    ASSERT_TRUE(IsWindowShown());
    EXPECT_EQ(Window().Show.PlacementName, "level");
    Window().Close(true);
    adSystem->CloseRewardedWindow("chest", true, true, false);
    EXPECT_THAT(Heard, ElementsAre("reward", "interstitial"));
}

TEST_F(AdShowTest, NoFailureOfTheGameKeepsAnAdvertOpen) {
    bool isPlayerThere = true;
    Builder.PlayerInfo = {
        .IsPlayerPayerCallback = [&] { return isPlayerThere ? false : throw Engine::Error("no player"); },
        .TotalMoneySpentCallback = [] { return 0.f; }};
    Builder.Analytics.AmplitudeLogEventCallback = [](auto&, auto&) { throw Engine::Error("no analytics"); };
    Builder.Sound.BackgroundMuteCallback = [](bool) { throw Engine::Error("no sound"); };
    Expected = {"no player", "no analytics", "no sound"};
    Start();
    ASSERT_TRUE(ShowRewarded());
    // The player is lost only after the advert has opened, so that the exceptions fall into muting
    // and closing.
    isPlayerThere = false;
    Window().AdSystem->ChangeBackgroundSoundMute(true);
    Window().Close(true);
    EXPECT_FALSE(IsWindowShown());
    EXPECT_THAT(Heard, ElementsAre("reward"));
}

TEST_F(AdShowTest, WhatCantBeShownAnswersNoAndTellsNobody) {
    Start();
    // The window refuses to open, which has to reach the caller as `false` and not as a closed
    // event.
    TestAdWindow::CanShow = false;
    EXPECT_FALSE(ShowRewarded());
    TestAdWindow::CanShow = true;
    Expected = {"is not ready"};
    // The clip vanishes after the module has started, so the module finds out only when it tries
    // to show it.
    Engine::FileSystem::Current().Delete(InCache("film.ogv"));
    Expected.emplace_back("failed to load video clip");
    EXPECT_FALSE(ShowRewarded());
    EXPECT_FALSE(Ads->IsRewardedVideoReady());  // the failed show has found that the clip is missing

    bool isEnabled = false;
    Builder.Behaviour.IsFeatureEnabledCallback = [&] { return isEnabled; };
    Restart();
    GoOffline();
    EXPECT_FALSE(Ads->IsInterstitialReady() || Ads->ShouldShowNextInterstitial() ||
                 Ads->ShouldShowNextRewardedVideo() || Ads->TryShowInterstitial("level", true));
    // The module is not restarted here: the changed answer shows that it asks the callback again
    // instead of remembering the first reply.
    isEnabled = true;
    EXPECT_TRUE(Ads->IsInterstitialReady());
    EXPECT_THAT(Heard, IsEmpty());
    EXPECT_EQ(Saved, "");
}

TEST_F(AdShowTest, AdvertsSpeakThePlayersLanguage) {
    Builder.Behaviour.TranslateCallback = [](const std::string& text) { return text + " en français"; };
    Start();
    ASSERT_TRUE(ShowRewarded());
    EXPECT_EQ(Window().Unit->AppTitle, "Title en français");
}

TEST_F(AdShowTest, TheModuleEndsWithItsLastUserAndBeginsAgain) {
    Builder.Behaviour.CacheWindows = false;
    Start();
    // `Start` has called `Init` once, so the module now has two users. The first `Destroy` leaves
    // one, and the advert can still be shown; the second leaves none and takes the open window
    // with it, without telling the listeners.
    Ads->Init();
    Ads->Destroy();
    ASSERT_TRUE(ShowRewarded());
    Ads->Destroy();
    EXPECT_FALSE(TestAdWindow::Latest);
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("[AdSystemHelper]"));
    Ads->Destroy();  // one call more than there were calls of `Init`
    EXPECT_THAT(Heard, IsEmpty());
    Ads->Init();
    EXPECT_TRUE(Engine::Scenes::Current().FindObject("[AdSystemHelper]"));
    ASSERT_TRUE(ShowRewarded());
    Window().Close(true);
    // With `CacheWindows` off, the window is destroyed after its show instead of being hidden for
    // the next one.
    EXPECT_FALSE(TestAdWindow::Latest);
    EXPECT_THAT(Heard, ElementsAre("reward"));

    // The last user leaves from within the closing of a show, so the module has to end while its
    // own call is still on the stack.
    Ads->OnRewardedVideoClosedEvent.Add({this, [this](bool) { Ads->Destroy(); }});
    ASSERT_TRUE(ShowRewarded());
    Window().Close(true);
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("[AdSystemHelper]"));
}

TEST_F(AdShowTest, OnlyWebAddressesAreOpened) {
    Start();
    ASSERT_TRUE(ShowRewarded());
    Window().AdSystem->ConsumeAdUnit(*Window().Unit);
    Expected = {"is no web address"};
    for (const char* url : {"", "file:///etc/passwd", "javascript:alert(1)", "https:evil", "market://app"}) {
        RewardedAdUnitState unit;
        unit.Url = url;
        Window().AdSystem->ConsumeAdUnit(unit);
    }
    EXPECT_THAT(Engine::Device::Current().OpenedLinks, ElementsAre("https://example.com/app"));
}

TEST_F(AdShowTest, TestersSeeAdvertsThatNobodyHasMade) {
    Expected = {"is not ready"};
    // Calls the base version, because the `Start` of this fixture would add adverts.
    AdSystemGame::Start(R"({"InterstitialRules": {"Normal": {"DailyLimit": 1}}})");
    EXPECT_FALSE(Ads->IsInterstitialReady());
    Ads->TestMode = true;
    ASSERT_TRUE(Ads->TryShowInterstitial("level", true));
    EXPECT_TRUE(Window().Unit->IsTestUnit);
    Window().Close(true);
    EXPECT_FALSE(Ads->TryShowInterstitial("level", true));  // the daily limit holds for test adverts, too

    Start();
    // Forced shows choose the advert by its `Id`. An unknown one opens nothing, and a forced show
    // is not counted, as the total at the end tells.
    Ads->ForceShowRewardedVideo("none");
    EXPECT_FALSE(IsWindowShown());
    Ads->ForceShowRewardedVideo("film");
    EXPECT_EQ(Window().Unit->Id, "film");
    Window().Close(true);
    Ads->ForceShowInterstitial("picture");
    EXPECT_EQ(Window().Unit->Id, "picture");
    EXPECT_EQ(Ads->TotalAdRewardedWatchedCount(), 0);
}

TEST_F(AdShowTest, AdvertsOfOtherNetworksAreToldAsTheirs) {
    std::vector<std::string> attributed;
    Builder.Analytics.AppsFlyerLogEventCallback = [&](auto& name, auto&) { attributed.push_back(name); };
    Start();
    AdEventProperties impression;
    impression.Set("network", "other");
    // The watch is counted before its event is sent, so the first event reads 1. Of the 11 rounds
    // only the 1st, 5th and 10th reach the second analytics callback.
    for (int i = 0; i < 11; ++i) {
        Ads->TrackThirdPartyRewardedWatched("chest");
        Ads->SendThirdPartyRewardedWatchEvents("chest", impression);
    }
    EXPECT_EQ(
        Events[0],
        "ad_rewarded_video daily_watch_count=1 ad_type=RewardedVideo ad_placement=chest ad_module=False "
        "network=other");
    EXPECT_THAT(attributed,
                ElementsAre("ad_rewarded_video_1", "ad_rewarded_video_5", "ad_rewarded_video_10"));
}

TEST(AdSystemBuilderTest, WhatIsMissingIsNamedAndDoneWithout) {
    Engine::Runtime game{{.Headless = true}};
    // Has to exist before `Build`, which logs the missing callbacks.
    Engine::ConsoleCapture console;
    const std::unique_ptr<IAdSystem> ads = AdSystemBuilder().Build();
    std::vector<std::string> missing;
    for (const Engine::ConsoleLine& line : console.Lines()) missing.push_back(line.Text);
    EXPECT_THAT(missing, ElementsAre(HasSubstr("Remote.UrlCallback"), HasSubstr("AmplitudeLogEventCallback"),
                                     HasSubstr("SetUserPropertyCallback"),
                                     HasSubstr("BackgroundMuteCallback"), HasSubstr("State.SaveCallback")));
    // Drops the messages of `Build`, so that the search below finds only what the tracking call
    // logs.
    console.Clear();
    ads->TrackThirdPartyInterstitialWatched("level");
    // The watch counts in memory although it can't be saved.
    EXPECT_EQ(ads->TotalAdWatchedCount(), 1);
    EXPECT_TRUE(console.Has("failed to save global state"));
}

}  // namespace
