#include <gtest/gtest.h>

#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/TimeController.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/rewards/RewardItem.h"
#include "game/meta/rewards/RewardsController.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateTime;

namespace {

// The daily rewards are 1, 2, 4 … coins.
std::string Config(int days = 7, bool hasMonth = true) {
    std::string week, month;
    for (int day = 0; day < days; ++day)
        week += "<reward_pool index='" + std::to_string(day) +
                "'><reward type='Currency' name='Soft' value='" + std::to_string(1 << day) +
                "'/></reward_pool>";
    for (int point = 7; hasMonth && point <= 28; point += 7)
        month += "<pool index='" + std::to_string(point) +
                 "'><reward type='Currency' name='Hard' value='1'/></pool>";
    return "<root><restaurant name='Daybreak'/><daily_rewards "
           "open_after_level='Daybreak,0'><daily_reward_pools>" +
           week + "</daily_reward_pools><monthly_reward_pools>" + month +
           "</monthly_reward_pools></daily_rewards></root>";
}

DailyRewardController& Daily() {
    return GameState::Instance().Get<DailyRewardController>();
}
int32_t Coins() {
    return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
}

void OpenDaybreak() {
    ShipConfig("Main/DefsConfig", Config());
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    ShipKitchen("Daybreak", "<levels><level wait='30s' spawn='5s'/></levels>");
    GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Daybreak");
}

struct OfDailyRewards : PlainGame {
    void SetUp() override {
        GameState::TryCreate();
        OpenDaybreak();
    }
    static void Play(const DateTime& time) {
        GameState::Instance().Get<TimeController>().SetTimeZoneTime(time);
        Daily().UpdateActivity();
    }
    static void Play(int year, int month, int day, int hour = 12) {
        Play(DateTime({.Year = year, .Month = month, .Day = day, .Hour = hour}));
    }
    static void Forget() { Daily().ResetProgress(true, true, true); }
};

}  // namespace

TEST_F(OfDailyRewards, EachDayOfTheCalendarCountsOnce) {
    using enum DailyRewardController::ActivityCheckResult;
    const auto at = [](const char* text) {
        DateTime time;
        EXPECT_TRUE(DateTime::TryParse(text, "yyyy-MM-dd HH:mm:ss.fff", time)) << text;
        return time;
    };
    struct Case {
        const char* What;
        const char *Last, *Now;
        DailyRewardController::ActivityCheckResult Is;
    };
    for (const Case& c : {
             Case{"the last moment of the day", "2026-03-08 10:00:00.000", "2026-03-08 23:59:59.900",
                  NotChanged},
             Case{"midnight", "2026-03-08 10:00:00.000", "2026-03-09 00:00:00.000", DayAdvance},
             Case{"the end of the next day", "2026-03-08 10:00:00.000", "2026-03-09 23:59:59.900",
                  DayAdvance},
             Case{"a day between", "2026-03-08 10:00:00.000", "2026-03-10 00:00:00.000", DaySkipped},
             Case{"a month's end", "2026-04-30 23:59:59.000", "2026-05-01 00:00:01.000", DayAdvance},
             Case{"into a leap day", "2028-02-28 12:00:00.000", "2028-02-29 12:00:00.000", DayAdvance},
             Case{"over a leap day", "2028-02-28 12:00:00.000", "2028-03-01 12:00:00.000", DaySkipped},
             Case{"no leap day", "2026-02-28 12:00:00.000", "2026-03-01 12:00:00.000", DayAdvance},
             Case{"a new year", "2026-12-31 12:00:00.000", "2027-01-01 12:00:00.000", DayAdvance},
             Case{"a year away", "2026-03-08 12:00:00.000", "2027-03-08 12:00:00.000", DaySkipped},
             Case{"a flight to the west", "2026-03-08 12:00:00.000", "2026-03-07 20:00:00.000", NotChanged},
         })
        EXPECT_EQ(DailyRewardController::CheckActivity(at(c.Now), at(c.Last)), c.Is) << c.What;
}

TEST_F(OfDailyRewards, AJourneyRoundTheWorldEarnsNothing) {
    Play(2030, 1, 10);
    const int32_t days = Daily().TotalActiveDays();
    Play(2030, 1, 9);  // as after a flight to a time zone further west
    Play(2030, 1, 10, 8);
    EXPECT_EQ(Daily().TotalActiveDays(), days) << "the same day again";
    Play(2030, 1, 11);
    EXPECT_EQ(Daily().TotalActiveDays(), days + 1);
    for (int i = 0; i < 3; ++i) {
        Play(2030, 1, 9);
        Play(2030, 1, 11);
    }
    EXPECT_EQ(Daily().TotalActiveDays(), days + 1) << "to and fro";
    EXPECT_EQ(Daily().MonthlyProgress(), 2) << "and the month is not lost by that";
}

TEST_F(OfDailyRewards, WhoComesBackAfterANightHasComeBack) {
    DailyRewardManager room({});
    const int32_t days = Daily().TotalActiveDays();
    Game.SetPaused(true);
    Engine::Clock::Current().BeginFrame(24 * 3600);
    Game.SetPaused(false);
    EXPECT_EQ(Daily().TotalActiveDays(), days + 1);
    Game.SetFocused(false);
    Engine::Clock::Current().BeginFrame(24 * 3600);
    Game.SetFocused(true);
    EXPECT_EQ(Daily().TotalActiveDays(), days + 2) << "another window lay over the game all night";
    room.DeInit();
}

TEST_F(OfDailyRewards, TheDayWaitsForTheCloudsClock) {
    Services::LocalCloud cloud;
    cloud.Mood.Delay = 3;
    ConfigSettings settings = Configs::Create();
    settings.EnableCloud = true;
    Configs::Use(settings);
    GameState::Instance().Reload();
    OpenDaybreak();
    Daily().UpdateActivity();
    EXPECT_EQ(Daily().TotalActiveDays(), 0);
    Run(4);
    EXPECT_EQ(Daily().TotalActiveDays(), 1);
}

TEST_F(OfDailyRewards, AMissedDayEmptiesTheMonthAndLeavesTheWeek) {
    Forget();
    for (int day = 1; day <= 9; ++day) {
        Play(2031, 5, day);
        if (day == 7) {
            int32_t level;
            Daily().ClaimDailyReward(level);
            EXPECT_EQ(level, 6);
        }
    }
    EXPECT_EQ(Daily().MonthlyProgress(), 9);
    EXPECT_EQ(Daily().WeeklyProgress(), 1) << "a new week began after its last card";
    EXPECT_EQ(Daily().GetObtainedMonthlyRewardLevel(), 0);
    Daily().SetCrownLevel(7);
    EXPECT_EQ(Daily().CrownLevel(), 3);
    Play(2031, 5, 11);
    EXPECT_EQ(Daily().LostMonthlyProgress(), 9);
    EXPECT_EQ(Daily().MonthlyProgress(), 1);
    EXPECT_EQ(Daily().WeeklyProgress(), 2);
    EXPECT_EQ(Daily().CrownLevel(), -1);
}

TEST_F(OfDailyRewards, AFullWeekWaitsForItsLastCardAndAFullMonthDoesNot) {
    Forget();
    DateTime day({.Year = 2032, .Month = 2, .Day = 1});
    for (int i = 0; i < 28; ++i, day = day + Engine::TicksPerDay) Play(day);
    EXPECT_EQ(Daily().WeeklyProgress(), 6);
    EXPECT_EQ(Daily().MonthlyProgress(), 28);
    EXPECT_EQ(Daily().GetObtainedMonthlyRewardLevel(), 3);
    Play(day);
    EXPECT_EQ(Daily().WeeklyProgress(), 6);
    EXPECT_EQ(Daily().MonthlyProgress(), 1);
}

TEST_F(OfDailyRewards, OneClaimTakesAllDaysThatWait) {
    Forget();
    int32_t level;
    EXPECT_TRUE(Daily().ClaimDailyReward(level).empty());
    EXPECT_EQ(level, -1);
    Play(2033, 1, 1);
    Play(2033, 1, 2);
    const int32_t before = Coins();
    EXPECT_EQ(Daily().ClaimDailyReward(level).size(), 2);
    EXPECT_EQ(Coins(), before + 1 + 2);
    for (int day = 3; day <= 5; ++day) Play(2033, 1, day);
    EXPECT_EQ(Daily().ClaimDailyReward(level).size(), 3);
    EXPECT_EQ(Coins(), before + 1 + 2 + 4 + 8 + 16);
    EXPECT_EQ(level, 4);
    EXPECT_TRUE(Daily().ClaimDailyReward(level).empty()) << "only once";
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_EQ(Daily().ClaimedDailyRewardLevel(), 4);
    EXPECT_EQ(Daily().GetDailyReward(6)->Value, 64);
    EXPECT_EQ(Daily().GetMonthlyReward(3).size(), 1);
    const auto saved = std::static_pointer_cast<const DailyRewardControllerState>(Daily().Save());
    EXPECT_EQ(Engine::ToJsonText(saved->GeneratedDailyRewards.front()),
              R"({"$type":"Zadodir.Core.Config.WeightedRewardItemInfo","Name":"Soft","Type":"Currency",)"
              R"("Value":1,"DifficultyGrade":"Easy","Purchased":false,"Weight":1})");
}

TEST_F(OfDailyRewards, ADayThatNoCalendarHasHoldsNobodyUp) {
    Forget();
    Play(2033, 2, 1);
    int32_t level;
    for (const int32_t day : {INT32_MIN, INT32_MAX}) {
        const auto damaged = std::static_pointer_cast<DailyRewardControllerState>(Daily().Save());
        damaged->ClaimedDailyReward = -1 - day;
        damaged->WeekStreakLevel = day;
        ASSERT_TRUE(GameState::Instance().Save(true));
        GameState::Instance().Reload();
        EXPECT_EQ(Daily().ClaimDailyReward(level).size(), day > 0 ? 7 : 0) << day;
    }
}

TEST_F(OfDailyRewards, AShortListGivesWhatItHas) {
    ShipConfig("Main/DefsConfig", Config(3, false));
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    Forget();
    Play(2034, 1, 1);
    int32_t level;
    EXPECT_EQ(Daily().ClaimDailyReward(level).size(), 1);
    EXPECT_TRUE(Daily().ClaimMonthlyReward(level).empty());
    EXPECT_TRUE(Daily().GetMonthlyReward(0).empty());
    EXPECT_TRUE(Console.Has("generated reward list is null or empty"));
}

TEST_F(OfDailyRewards, AGiftOfTheMonthWaitsForItsWindowAndItsCrownForTheNextStart) {
    Forget();
    for (int day = 1; day <= 7; ++day) Play(2035, 1, day);
    int32_t level;
    EXPECT_EQ(Daily().ClaimMonthlyReward(level).size(), 1);
    EXPECT_EQ(level, 0);
    EXPECT_TRUE(Daily().ClaimMonthlyReward(level).empty()) << "only once";
    EXPECT_TRUE(GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false));
    // The game restarts before the player has seen the gift or the new crown.
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_TRUE(GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false));
    EXPECT_EQ(Daily().CrownLevel(), 0);
}

TEST_F(OfDailyRewards, AFrameIsAGiftOnlyOnce) {
    ShipConfig("Main/DefsConfig",
               "<root><restaurant name='Daybreak'/><daily_rewards><monthly_reward_pools><pool index='7'>"
               "<reward type='AvatarFrame' name='Default;gold' weight='100000'/>"
               "<reward type='Currency' name='Hard' value='1'/></pool></monthly_reward_pools>"
               "</daily_rewards></root>");
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    for (const RewardItemType type : {RewardItemType::AvatarFrame, RewardItemType::Currency}) {
        Daily().GenerateMonthRewards();
        ASSERT_EQ(Daily().GetMonthlyReward(0).size(), 1);
        EXPECT_EQ(Daily().GetMonthlyReward(0)[0].Type, type);
        GameState::Instance().Get<RewardsController>().ReceiveRewards(Daily().GetMonthlyReward(0), "test");
        GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    }
}

// ---- A game that is killed while it takes a reward -----------------------------------------------------

// Claims a reward each day. A full week gives 1 + 2 + 4 + … + 64 = 127 coins.
static void ComeBackForEver(KilledGame& seen) {
    GameState& state = GameState::Instance();
    OpenDaybreak();
    if (Daily().TotalActiveDays() == 0) Daily().ResetProgress(true, true, true);
    while (true) {
        const int32_t claimed = Daily().ClaimedDailyRewardLevel();
        const int32_t weeks = (Daily().TotalActiveDays() - 1 - Daily().WeeklyProgress()) / 7;
        const int32_t due = weeks * 127 + (1 << (claimed + 1)) - 1;
        if (Daily().TotalActiveDays() > 0 && Coins() != due) seen.Fault = 1 + Coins();
        int32_t level;
        Daily().ClaimDailyReward(level);
        state.Get<TimeController>().AddDays(1);
        Daily().UpdateActivity();
        ++seen.Rounds;
    }
}

TEST(AKilledGame, NeitherLosesNorDoublesADaysReward) {
    TempFolder folder;
    KilledGame::Repeat(60, folder.Path, ComeBackForEver);
}
