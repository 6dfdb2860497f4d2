#include <gmock/gmock.h>

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/boards/LeaderboardRecords.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/time/TimeController.h"
#include "game/events/AccountEvents.h"
#include "game/events/LevelEvents.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentLeagueHandler.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/tools/CloudSteps.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Calendar.h"
#include "services/cloud/local/CloudFolder.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using enum TournamentStateEnum;
using Engine::DateTime;
using Engine::TicksPerDay;
using Engine::TicksPerHour;
using Services::CloudAnswers;
using testing::ElementsAre;

namespace {

constexpr double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

TournamentsController& League() {
    return GameState::Instance().Get<TournamentsController>();
}
SimpleTournamentImplementation& Tournament() {
    return *League().Implementation();
}

// Weeks of tournaments: who is first among 30 gets 100, the second 50, all others up to the tenth 10. Taking part is worth 1,
// and what all of a division reach together 2 and 4.
struct Calendar {
    DateTime Begin;

    static std::string Text(DateTime time) { return time.ToText("yyyy-MM-dd HH-mm"); }
    static std::string Reward(int value) {
        return Engine::Format("<reward type='Currency' name='Hard' value='{0}'/>", value);
    }
    std::string Week(const std::string& id, int number, const std::string& target = "Levels") const {
        const DateTime start = Begin + 7 * number * TicksPerDay;
        std::string ranks;
        for (const int value : {100, 50, 10, 10, 10, 10, 10, 10, 10, 10})
            ranks += "<individual_reward><rewards>" + Reward(value) + "</rewards></individual_reward>";
        return Engine::Format(
                   "<event event_id='{0}' start_time='{1}' end_time='{2}' target='{3}' "
                   "min_score='3'><leagues><league/>"
                   "<league group_score='1000'><entry_reward>",
                   id, Text(start), Text(start + 7 * TicksPerDay - TicksPerHour), target) +
               Reward(1) + "</entry_reward><individual_rewards>" + ranks +
               "</individual_rewards><group_rewards><group_reward score_percent='33'><rewards>" + Reward(2) +
               "</rewards></group_reward><group_reward score_percent='100'><rewards>" + Reward(4) +
               "</rewards></group_reward></group_rewards></league></leagues></event>";
    }
    static void Ship(const std::string& events) {
        ShipConfig("Events/TournamentsConfig",
                   "<root min_level='0' league_up_percent='80' league_down_percent='20' max_league='3' "
                   "max_subleague='1' start_league='1' post_score_cooldown='5' receive_score_cooldown='10' "
                   "start_margin_time='600' league_min_count='3'><events>" +
                       events + "</events></root>");
        League().TryRefreshConfig();
    }
};

struct OfLeague : PlainGame {
    Services::LocalCloud Cloud;
    Calendar Weeks;

    void SetUp() override {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        ShipConfig("Main/DefsConfig", "<root><features tournaments='True'/></root>");
        GameState::TryCreate();
        Run(0.5f);
        Weeks.Begin = Now().Date();
        for (int week = 0; week < 3; ++week) Open(week);
        Services::CloudCalendar::Set("PlayerTournamentTemplate", _windows);
        Weeks.Ship(Weeks.Week("first", 0) + Weeks.Week("second", 1));
        Run(1.5f);
    }
    static DateTime Now() { return GameState::Instance().Get<TimeController>().InterpolatedTime(); }
    void Open(int week) {
        const int64_t start =
            Tarvik::TimeUtils::ConvertToUnixMsTimestamp(Weeks.Begin + week * 7 * TicksPerDay);
        _windows.push_back({start, start + int64_t{7 * 24 - 1} * 3600 * 1000, 40});
    }
    static int32_t Due() {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            if (item->Type() == RewardItemType::Currency) sum += item->Value();
        return sum;
    }
    static void Win(int32_t score) { Tournament().PostScores(score); }
    void GoOn(double seconds) {  // the time passes, and the game has a moment for it
        PassTime(seconds);
        Run(15);
    }
    void GoToEnd(double secondsMore = 0) {
        GoOn(Tarvik::TimeDelta::FromSpan(Weeks.Begin + 7 * TicksPerDay - TicksPerHour - Now()).Sec() +
             secondsMore);
    }

private:
    std::vector<Services::CloudCalendar::Window> _windows;
};

}  // namespace

TEST_F(OfLeague, WhoeverTakesPartIsPaidByRankAndMovesUp) {
    EXPECT_EQ(League().CurrentState(), FirstScore);
    Win(2);
    Run(15);
    EXPECT_EQ(Tournament().Wrapper()->DivisionLeaderboard(), "") << "too little to take part";
    Win(100);
    EXPECT_EQ(League().CurrentState(), Active);
    Run(30);
    EXPECT_EQ(Tournament().Wrapper()->DivisionLeaderboard(), "League1_SubLeague1^1");
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 0);
    EXPECT_EQ(League().PlayerRank(), 1);
    EXPECT_GT(League().GetDivisionInfo()->Places.size(), 5);
    EXPECT_TRUE(League().ApplyEntryReward());
    EXPECT_FALSE(League().ApplyEntryReward());
    EXPECT_EQ(Due(), 1);

    GoToEnd(1 * Minute);
    EXPECT_EQ(League().CurrentState(), ScoringLocked);
    Win(50);
    EXPECT_EQ(League().PlayerLocalScore(), 102) << "too late";
    GoOn(3 * Minute);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
    const int32_t group = League().HasUnreceivedGroupReward() ? 2 : 0;
    EXPECT_TRUE(League().ApplyFinalReward());
    EXPECT_FALSE(League().ApplyFinalReward());
    EXPECT_EQ(Due(), 100 + group);
    EXPECT_EQ(League().VanityRank(), 1);
    EXPECT_EQ(League().LeagueIndex(), 2);
    EXPECT_TRUE(League().GetState()->FinishedEvents == std::vector<std::string>{"first"});

    GoOn(2 * Hour);
    ASSERT_TRUE(League().GetCurrentEventState());
    EXPECT_EQ(League().GetCurrentEventState()->EventId, "second");
    EXPECT_EQ(League().GetCurrentEventState()->LeagueIndex, 2);
}

// ---- What can come between ---------------------------------------------------------------------------

TEST_F(OfLeague, WhatWasWonInTimeArrivesAfterTheEndToo) {
    Win(5);
    Run(15);
    Cloud.Mood.Answers = CloudAnswers::Failing;
    Win(70);
    GoToEnd(10);
    EXPECT_EQ(League().CurrentState(), ScoringLocked);
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 70);
    Cloud.Mood.Answers = CloudAnswers::Fine;
    Run(20);
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 0);
    EXPECT_EQ(League().PlayerScore(), 75);
    GoOn(4 * Minute);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
}

TEST_F(OfLeague, ADivisionThatIsGoneAfterTheEndKeepsItsRanks) {
    Win(70);
    Run(30);
    const int32_t rank = League().PlayerRank();
    GoToEnd(1);
    Services::CloudFolder::Delete("boards", "League1_SubLeague1^1");
    Run(20);
    EXPECT_EQ(League().CurrentState(), ScoringLocked) << "somebody may still post";
    GoOn(4 * Minute);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
    EXPECT_EQ(League().PlayerRank(), rank);
}

TEST_F(OfLeague, ALostDivisionIsLookedForAgainAndGetsAllThatWasWon) {
    Win(40);
    Run(30);
    Services::CloudFolder::Delete("boards", "League1_SubLeague1^1");
    Run(40);
    Win(2);
    Run(40);
    EXPECT_EQ(League().PlayerScore(), 42);
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 0);
}

TEST_F(OfLeague, WhoeverIsAwayAtTheEndFindsTheirPrizeEvenAfterWeeks) {
    Win(70);
    Run(30);
    ASSERT_TRUE(GameState::Instance().Save(true));
    PassTime(40 * Day);
    GameState::Instance().Reload();  // the game was closed meanwhile
    Run(1);
    for (int scene = 0; scene < 2; ++scene) League().TryRefreshConfig();
    EXPECT_FALSE(League().GetCurrentEventState());
    EXPECT_GE(Due(), 51) << "for the rank, and for taking part";
}

TEST_F(OfLeague, ATournamentMayLeaveTheConfigAndComeBack) {
    Win(40);
    Run(30);
    Weeks.Ship("");
    EXPECT_EQ(League().CurrentState(), Invalid);
    Win(3);
    Run(2);
    Weeks.Ship(Weeks.Week("first", 0));
    EXPECT_EQ(League().CurrentState(), Active);
    EXPECT_EQ(League().PlayerLocalScore(), 40);

    Weeks.Ship("");
    GoToEnd(5 * Minute);
    Weeks.Ship(Weeks.Week("first", 0));
    Run(15);
    EXPECT_EQ(League().CurrentState(), EndWithReward) << "back after its end, with its prize";

    Weeks.Ship(Weeks.Week("second", 1));
    GoOn(2 * Hour);
    ASSERT_TRUE(League().GetCurrentEventState());
    EXPECT_EQ(League().GetCurrentEventState()->EventId, "second") << "the next one waits for nobody";
}

TEST_F(OfLeague, AnEndThatIsPutOffOpensTheTournamentAgain) {
    Win(40);
    Run(30);
    GoToEnd(30);
    EXPECT_EQ(League().CurrentState(), ScoringLocked);
    std::string longer = Weeks.Week("first", 0);
    const std::string end = Calendar::Text(Weeks.Begin + 7 * TicksPerDay - TicksPerHour);
    longer.replace(longer.find(end), end.size(), Calendar::Text(Weeks.Begin + 8 * TicksPerDay));
    Weeks.Ship(longer);
    Run(2);
    EXPECT_EQ(League().CurrentState(), Active);
    Win(2);
    EXPECT_EQ(League().PlayerLocalScore(), 42);
}

TEST_F(OfLeague, NothingComesOfAnAnswerThatIsTooLate) {
    Win(40);
    Cloud.Mood.Delay = 5;
    Run(3);  // somebody asks for a division
    Tournament().FinishEvent();
    Run(30);
    EXPECT_EQ(League().CurrentState(), Invalid);
    EXPECT_TRUE(League().LocalStorage()->Divisions.empty());
}

// ---- Rules -------------------------------------------------------------------------------------------

TEST_F(OfLeague, OneOddCompetitorHidesNobody) {
    Win(40);
    Run(30);
    BaseTournamentImplementation::Scores scores(4);
    for (int i = 0; i < 4; ++i) {
        scores[size_t(i)].playerId = Engine::Format("p{0}", i);
        scores[size_t(i)].score = 50 - 10 * i;
        scores[size_t(i)].rank = i + 1;
    }
    scores[0].score = int64_t{1} << 40;
    scores[1].summaryFriendData["daily_crown"] = "many";
    scores[1].summaryFriendData["tournament_last_rank"] = int64_t{1} << 40;
    scores[2].playerId = "p1";
    TournamentDivision division;
    Tournament().UpdateDivisionScores(division, scores);
    Console.Clear();

    std::vector<std::string> ids;
    for (const auto& place : division.Places) ids.push_back(place->BrainCloudId);
    EXPECT_THAT(ids, ElementsAre("p0", "p1", BaseTournamentWrapper::PlayerId(), "p3"));
    EXPECT_EQ(division.Find("p0")->Scores, INT32_MAX);
    EXPECT_EQ(division.Find("p1")->CrownLevel, -1);
    EXPECT_EQ(division.Find("p1")->VanityRank, -1);
    EXPECT_EQ(division.Places[2]->Rank, 3);
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 40) << "the board hasn't heard of the player";
}
