/*
 * Checks how watched adverts are counted, saved and limited, and how the counts decide whose turn
 * is next. A test starts the module with a small JSON config, shows and closes the module's own
 * adverts or reports those of others, and then reads counters, debug info or the saved text. What
 * the module asks for through callbacks, such as the player's spending, is set in the builder
 * before the start. Days pass by moving the clock, and the counts follow at the next call that
 * looks at it.
 */
#include <gmock/gmock.h>

#include "tests/framework/adsystem/AdSystemGame.h"

using namespace Tarvik;
using testing::HasSubstr;

namespace {

struct AdHistoryTest : AdSystemGame {
    AdHistoryTest() { AddEmbeddedPicture(); }

    bool Watch(const std::string& placement = "level") {
        // False means that no advert was shown, and then no window is touched. The test of the
        // limits relies on this to find where they end.
        if (!Ads->TryShowInterstitial(placement, true)) return false;
        Window().Close(true);
        return true;
    }
    void WatchOthers(int count) {
        for (int i = 0; i < count; ++i) Ads->TrackThirdPartyInterstitialWatched("level");
    }
    std::string NextId() {
        for (const auto& unit : Ads->CollectDebugInfo().AdUnits)
            if (unit.ShouldBeNext) return unit.Id;
        return "";
    }
};

constexpr const char* OneAd = R"({"Interstitials": [{"Id": "a", "Image": "house.png"}]})";

TEST_F(AdHistoryTest, TheStateIsWrittenAsItsReadersKnowIt) {
    Start(OneAd);
    ASSERT_TRUE(Watch());
    constexpr const char* entry =
        R"([{"Id":"a","IsThirdParty":false,"IsOffline":false,"Placement":"level"}])";
    const std::string totals =
        R"("TotalInternalCount":0,"TotalInternalOfflineCount":0,"TotalThirdPartyCount":0})";
    // The text is compared as a whole, so names, order and spacing are all fixed. The totals are
    // still 0 because the advert stands among the entries of the current day and week, yet the
    // overall count already gives 1.
    EXPECT_EQ(Saved, R"({"CurrentDay":1772582400,"InterstitialHistory":{"CurrentDayEntries":)" +
                         std::string(entry) + R"(,"CurrentWeekEntries":)" + entry + "," + totals +
                         R"(,"RewardedHistory":{"CurrentDayEntries":[],"CurrentWeekEntries":[],)" + totals +
                         R"(,"TotalThirdPartyBaseCount":0})");

    // An empty or invalid text leaves the state as it is.
    Expected = {"failed to load global state from"};
    for (const char* broken : {"", "{\"CurrentDay\":", "{\"CurrentDay\":999999999999999}"}) {
        Ads->LoadGlobalState(broken);
        EXPECT_EQ(Ads->TotalAdWatchedCount(), 1) << broken;
    }
}

TEST_F(AdHistoryTest, LimitsCountTheModulesOwnAdverts) {
    struct Case {
        const char* Rules;
        int Allowed;
    };
    // A limit of -1 means none: the first -1 leaves the weekly 3 in force, and with both at -1
    // only the loop's own bound of 8 stops it. A limit of 0 allows nothing.
    for (const Case& each :
         {Case{R"({"DailyLimit": 2})", 2}, Case{R"({"DailyLimit": -1, "WeeklyLimit": 3})", 3},
          Case{R"({"DailyLimit": 0})", 0}, Case{R"({"DailyLimit": -1, "WeeklyLimit": -1})", 8}}) {
        // Without this the adverts of the previous case would count against the limits of the next
        // one.
        Saved.clear();
        Expected = {"is not ready"};
        Start(R"({"InterstitialRules": {"Normal": )" + std::string(each.Rules) +
              R"(}, "Interstitials": [{"Id": "a", "Image": "house.png"}]})");
        // These five must not use up the limits. If they did, a daily limit of 2 would leave
        // nothing to watch.
        WatchOthers(5);
        int watched = 0;
        while (watched < 8 && Watch()) ++watched;
        EXPECT_EQ(watched, each.Allowed) << each.Rules;
    }
}

TEST_F(AdHistoryTest, PayersHaveLimitsOfTheirOwnAndWhalesNone) {
    float spent = 0;
    bool isPayer = false;
    Builder.PlayerInfo = {.IsPlayerPayerCallback = [&] { return isPayer; },
                          .TotalMoneySpentCallback = [&] { return spent; }};
    Start(
        R"({"WhaleRevenue": 100, "InterstitialRules": {"Normal": {"DailyLimit": 0}, "Paying": {"DailyLimit": 1}},
              "Interstitials": [{"Id": "a", "Image": "house.png"}]})");
    EXPECT_FALSE(Ads->IsInterstitialReady());
    EXPECT_EQ(Ads->CollectDebugInfo().PlayerPayingType, "not_paying");
    // Both values change after the start, so the module has to ask for them again. Spending
    // exactly 100 is not yet above WhaleRevenue, and the player is still held to the one advert of
    // a payer.
    isPayer = true, spent = 100;
    EXPECT_TRUE(Watch());
    EXPECT_FALSE(Ads->IsInterstitialReady());
    EXPECT_FALSE(Ads->ShouldShowNextInterstitial());
    EXPECT_EQ(Ads->CollectDebugInfo().PlayerPayingType, "paying");
    spent = 100.5f;
    EXPECT_TRUE(Watch());
    EXPECT_TRUE(Ads->IsInterstitialReady());
    EXPECT_TRUE(Ads->ShouldShowNextInterstitial());
    EXPECT_EQ(Ads->CollectDebugInfo().PlayerPayingType, "whale");
}

TEST_F(AdHistoryTest, TheModulesTurnComesAfterSomeOfOthers) {
    Start(OneAd);
    EXPECT_FALSE(Ads->ShouldShowNextInterstitial());
    WatchOthers(2);
    EXPECT_TRUE(Ads->ShouldShowNextInterstitial());  // the module's turn is the third advert of the day
    EXPECT_FALSE(Ads->ShouldShowNextRewardedVideo());
    Watch();
    // The module's advert was the third. Three more make six, and the seventh is not its turn; one
    // more makes seven, and the eighth, five after the third, is.
    WatchOthers(3);
    EXPECT_FALSE(Ads->ShouldShowNextInterstitial());
    WatchOthers(1);
    EXPECT_TRUE(Ads->ShouldShowNextInterstitial());  // then every fifth advert is the module's
    Now = Now + Engine::TicksPerDay;
    EXPECT_TRUE(Ads->IsInterstitialReady());  // this call notices that a new day has begun
    // The new day begins its count from zero, so the turn is again the third advert. Offline,
    // though, it is the module's turn for both kinds at once.
    EXPECT_FALSE(Ads->ShouldShowNextInterstitial());
    GoOffline();
    EXPECT_TRUE(Ads->ShouldShowNextInterstitial());
    EXPECT_TRUE(Ads->ShouldShowNextRewardedVideo());
}

TEST_F(AdHistoryTest, DaysAndWeeksEndForBothKinds) {
    Start(OneAd);
    Watch();
    WatchOthers(2);
    GoOffline();
    Watch();
    GoOffline(false);
    Ads->TrackThirdPartyRewardedWatched("chest");
    auto limits = [this] { return Ads->CollectDebugInfo().Limits[0]; };
    // Two are the module's own, one online and one offline. The two adverts of others do not count
    // here.
    EXPECT_EQ(limits().CurrentDayWatched, 2);

    // Thursday, Sunday and Monday: the week's count begins again on Monday, and the totals stay the same.
    for (const auto& [days, week] : {std::pair(1, 2), std::pair(3, 2), std::pair(1, 0)}) {
        // The days add up from one round to the next, so the rounds lie 1, 4 and 5 days after the
        // start.
        Now = Now + days * Engine::TicksPerDay;
        // A question about rewarded videos notices the new day, and the counts of interstitials
        // must move on with it.
        Ads->IsRewardedVideoReady();
        EXPECT_EQ(limits().CurrentDayWatched, 0);
        EXPECT_EQ(limits().CurrentWeekWatched, week) << Now.ToIso();
        EXPECT_EQ(Ads->TotalAdInterstitialWatchedCount(), 3);  // leaves out the offline advert
        EXPECT_EQ(Ads->TotalAdRewardedWatchedCount(), 1);
    }
}

TEST_F(AdHistoryTest, TheLeastWatchedAdvertOfTheDayIsNext) {
    Engine::Device::Current().InstalledApps = {"here"};
    // The advert of an installed app stands first in the list but must not be chosen. Between a
    // and b the one with fewer views is next, and when they are equal the earlier one: a, b, a, b.
    Builder.AppDetection.IsAppInstalledCallback = [](const std::string& app) { return app == "here"; };
    Start(R"({"Interstitials": [{"Id": "installed", "AppId": "here", "Image": "house.png"},
                                {"Id": "a", "Image": "house.png"}, {"Id": "b", "Image": "house.png"}]})");
    for (const char* id : {"a", "b", "a", "b"}) {
        EXPECT_EQ(NextId(), id);
        Watch();
    }
    EXPECT_THAT(Saved, HasSubstr(R"({"Id":"b")"));
}

TEST_F(AdHistoryTest, WhatWasCountedBeforeStaysCounted) {
    Start();
    Ads->MigrateUserProperties(3, 4, 10);
    // 3 + 4 + 10 = 17. The 10 belong to neither kind, so they appear only in the overall count,
    // and a restart must bring them back from the saved state.
    EXPECT_EQ(Ads->TotalAdWatchedCount(), 17);
    EXPECT_EQ(Ads->TotalAdInterstitialWatchedCount(), 3);
    EXPECT_EQ(Ads->TotalAdRewardedWatchedCount(), 4);
    EXPECT_EQ(Properties["ad_watched_total"], "17");
    Restart();
    EXPECT_EQ(Ads->TotalAdWatchedCount(), 17);
}

}  // namespace
