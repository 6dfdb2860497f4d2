#include <gmock/gmock.h>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/boards/LeaderboardRecords.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentLeagueHandler.h"
#include "game/meta/events/tournaments/TournamentTargetHandler.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/tools/CloudSteps.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Calendar.h"
#include "services/cloud/local/CloudFolder.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/KilledGame.h"
#include "tests/support/KitchenLevel.h"
#include "tests/support/ShippedKitchen.h"
#include "tests/support/TempFolder.h"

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

// Writes the config of the tournaments. All rewards in it are gems.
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

struct LeagueGame {
    Engine::Runtime Game;
    Engine::ConsoleCapture Console;
    Services::LocalCloud Cloud;
    Calendar Weeks;

    explicit LeagueGame(const std::string& folder, DateTime begin = {})
        : Game({.Headless = true, .DataFolder = folder}), Weeks{begin} {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        ShipConfig("Main/DefsConfig", "<root><features tournaments='True'/></root>");
        GameState::TryCreate();
        Run(0.5f);
        if (begin == DateTime()) Weeks.Begin = Now().Date();
        std::vector<Services::CloudCalendar::Window> windows;
        for (int week = 0; week < 3; ++week) {
            const int64_t start =
                Tarvik::TimeUtils::ConvertToUnixMsTimestamp(Weeks.Begin + week * 7 * TicksPerDay);
            windows.push_back({start, start + int64_t{7 * 24 - 1} * 3600 * 1000, 40});
        }
        Weeks.Ship(Weeks.Week("first", 0) + Weeks.Week("second", 1));
        // The best made-up competitor ends each of these weeks with about 40 points.
        Services::CloudCalendar::Set("PlayerTournamentTemplate", windows);
        Run(1.5f);
    }
    static DateTime Now() { return GameState::Instance().Get<TimeController>().InterpolatedTime(); }
    void Run(float seconds) {
        for (int frames = static_cast<int>(std::lround(seconds * 20)); frames > 0; --frames)
            Game.Frame(0.05f);
    }
    void GoOn(double seconds) {
        PassTime(seconds);
        Run(15);
    }
    void GoToEnd(double secondsMore = 0) {
        GoOn(Tarvik::TimeDelta::FromSpan(Weeks.Begin + 7 * TicksPerDay - TicksPerHour - Now()).Sec() +
             secondsMore);
    }
    static void Win(int32_t score) { Tournament().PostScores(score); }
    static int32_t Due() {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            if (item->Type() == RewardItemType::Currency) sum += item->Value();
        return sum;
    }
};

struct OfLeague : testing::Test, TempFolder, LeagueGame {
    using LeagueGame::Run;
    OfLeague() : LeagueGame(TempFolder::Path) {}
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

    const TournamentsManager windows;
    GoToEnd(1 * Minute);
    EXPECT_EQ(League().CurrentState(), ScoringLocked);
    Win(50);
    EXPECT_EQ(League().PlayerLocalScore(), 102) << "too late";
    EXPECT_FALSE(windows.CanClaimIndividualReward()) << "the ranks can still change";
    GoOn(3 * Minute);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
    EXPECT_TRUE(windows.CanClaimIndividualReward());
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

TEST_F(OfLeague, StatisticsHearOfItsStartAndItsRewards) {
    const Services::LocalPublisher publisher;
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    std::vector<std::string> rewards;
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(&League(), [&](const AnalyticsEvent& e) {
        if (e.EventName != "event_chest_reward_received") return;
        std::string text;
        for (const auto& [key, value] : e.EventProperties)
            if (key != "start_date")
                text += std::holds_alternative<int32_t>(value)
                            ? Engine::ToText(std::get<int32_t>(value)) + " "
                            : std::get<std::string>(value) + " ";
        for (const auto& [key, value] : e.PropertiesAfterRewards) text += std::get<std::string>(value) + " ";
        rewards.push_back(text);
    });
    Tournament().FinishEvent();
    Weeks.Ship(Weeks.Week("again", 0));
    Run(2);
    ASSERT_EQ(publisher.Statistics.size(), 1);
    EXPECT_EQ(publisher.Statistics.front().first, "activity_qualifid");
    const Services::Publisher::Parameters expected{
        {"activity_id", "Tournament"},
        {"begain_time", Now().ToText("yyyy/MM/dd")},
        {"valid_time", (Weeks.Begin + 7 * TicksPerDay - TicksPerHour).ToText("yyyy/MM/dd")}};
    EXPECT_EQ(publisher.Statistics.front().second, expected);

    Win(1000);
    Run(30);
    EXPECT_EQ(League().GetProgress(), "1_" + Engine::ToText(League().Progress()));
    EXPECT_TRUE(League().ApplyEntryReward());
    EXPECT_TRUE(League().ApplyGroupReward());
    EXPECT_EQ(League().GetProgress().substr(0, 2), "3_");
    GoToEnd(5 * Minute);
    EXPECT_TRUE(League().ApplyFinalReward());
    EXPECT_THAT(rewards, ElementsAre("again tournament 0 entry_reward ", "again tournament 2 group_reward ",
                                     "again tournament 2 final_reward "));
}

// Each player has a device of their own. Ben is away when the week ends, and sees the final ranks later.
TEST(OfLeagues, TwoPlayersLiveThroughAWeekOnOneBoard) {
    const TempFolder cloud, ofAnna, ofBen;
    Services::CloudFolder::Use(cloud.Path);
    DateTime begin;
    std::string anna;
    {
        LeagueGame game(ofAnna.Path);
        begin = game.Weeks.Begin;
        game.Win(30);
        game.Run(30);
        anna = BaseTournamentWrapper::PlayerId();
        EXPECT_TRUE(GameState::Instance().Save(true));
    }
    {
        LeagueGame game(ofBen.Path, begin);
        game.GoOn(2 * Day);
        game.Win(20);
        game.Run(30);
        ASSERT_TRUE(League().GetDivisionInfo()->Find(anna));
        EXPECT_EQ(League().GetDivisionInfo()->Find(anna)->Scores, 30);
        EXPECT_LT(League().GetDivisionInfo()->Find(anna)->Rank, League().PlayerRank());
        EXPECT_TRUE(GameState::Instance().Save(true));
    }
    int32_t rankOfAnna = 0;
    {
        LeagueGame game(ofAnna.Path, begin);
        EXPECT_EQ(League().PlayerLocalScore(), 30);
        game.Win(5);
        game.Run(10);
        game.GoToEnd(10 * Minute);
        EXPECT_EQ(League().CurrentState(), EndWithReward);
        EXPECT_EQ(League().PlayerScore(), 35);
        rankOfAnna = League().PlayerRank();
        EXPECT_TRUE(League().ApplyFinalReward());
        EXPECT_GE(game.Due(), 11);
        EXPECT_TRUE(GameState::Instance().Save(true));
    }
    {
        LeagueGame game(ofBen.Path, begin);
        game.GoOn(3 * Day);
        EXPECT_EQ(League().PlayerScore(), 20);
        EXPECT_EQ(League().GetDivisionInfo()->Find(anna)->Rank, rankOfAnna) << "both see the same end";
        EXPECT_GT(League().PlayerRank(), rankOfAnna);
    }
    Services::CloudFolder::Use({});
}

// ---- Interruptions -----------------------------------------------------------------------------------

TEST_F(OfLeague, WhateverBecomesOfAnswersAllThatWasWonCountsOnce) {
    Win(5);
    Run(15);
    for (const CloudAnswers answers :
         {CloudAnswers::Failing, CloudAnswers::Garbled, CloudAnswers::Away, CloudAnswers::Lost}) {
        Cloud.Mood.Answers = answers;
        Win(10);
        Run(20);
        Cloud.Mood.Answers = CloudAnswers::Fine;
        Cloud.Mood.Count = 2;
        Run(60);
        EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 0) << Engine::EnumName(answers);
        EXPECT_EQ(League().PlayerScore(), League().PlayerLocalScore()) << Engine::EnumName(answers);
    }
}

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
    for (const bool isForgotten : {false, true}) {
        Win(70);
        Run(30);
        const int32_t rank = League().PlayerRank();
        GoToEnd(1);
        if (isForgotten)
            League().GetCurrentEventState()->LeaderboardVersion = 99;
        else
            Services::CloudFolder::Delete("boards", "League1_SubLeague1^1");
        Run(20);
        EXPECT_EQ(League().CurrentState(), ScoringLocked) << "somebody may still post";
        GoOn(4 * Minute);
        EXPECT_EQ(League().CurrentState(), EndWithReward) << isForgotten;
        League().TryRefreshConfig();  // each new scene does this
        EXPECT_EQ(League().PlayerRank(), rank);
        EXPECT_TRUE(League().ApplyFinalReward());
        GoOn(2 * Hour);
        Weeks.Begin = Weeks.Begin + 7 * TicksPerDay;
    }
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

// The player is first at the beginning of the week, but not at its end.
TEST_F(OfLeague, WhoeverIsAwayAtTheEndIsPaidByTheFinalRanksEvenAfterWeeks) {
    Win(30);
    Run(30);
    EXPECT_EQ(League().PlayerRank(), 1);
    ASSERT_TRUE(GameState::Instance().Save(true));
    PassTime(40 * Day);
    Cloud.Mood.Delay = 3;
    GameState::Instance().Reload();  // as if the game had been closed meanwhile
    Run(8);
    for (int scene = 0; scene < 2; ++scene) League().TryRefreshConfig();
    EXPECT_EQ(Due(), 0) << "the cloud is slow";
    Run(60);
    EXPECT_GT(League().PlayerRank(), 2);
    League().TryRefreshConfig();
    EXPECT_FALSE(League().GetCurrentEventState());
    const int32_t due = Due();
    EXPECT_GE(due, 11) << "for the rank, and for taking part";
    EXPECT_LT(due, 50);
}

TEST_F(OfLeague, AWeekThatTheConfigNoLongerListsEndsAsItWouldHave) {
    Win(40);
    Run(30);
    Weeks.Ship(Weeks.Week("other", 0));
    EXPECT_EQ(League().CurrentState(), Active);
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    Run(5);
    Weeks.Ship(Weeks.Week("second", 1));
    Win(30);
    Run(30);
    GoToEnd(2 * Hour);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
    EXPECT_TRUE(League().ApplyFinalReward());
    EXPECT_GE(Due(), 101);
    EXPECT_EQ(League().LeagueIndex(), 2);
    EXPECT_EQ(League().VanityRank(), 1);
    Run(2);
    ASSERT_TRUE(League().GetCurrentEventState());
    EXPECT_EQ(League().GetCurrentEventState()->EventId, "second");
}

TEST_F(OfLeague, ForThoseWhoHaveWonNothingItEndsWithTheFinalRanks) {
    Win(3);
    Run(30);
    GoToEnd(1 * Minute);
    League().ApplyGroupReward();
    EXPECT_EQ(League().CurrentState(), ScoringLocked);
    GoOn(4 * Minute);
    EXPECT_FALSE(League().GetCurrentEventState());
}

// The second device still has the division as it was at the beginning of the week.
TEST_F(OfLeague, OnASecondPhoneTheRanksCountThatTheFirstOneHasRead) {
    Win(100);
    Run(30);
    GoToEnd(5 * Minute);
    EXPECT_EQ(League().CurrentState(), EndWithReward);
    const std::string id = League().GetDivisionInfo()->DivisionId;
    auto old =
        std::make_shared<TournamentDivision>(TournamentDivision{.DivisionId = id, .UpdateTime = Weeks.Begin});
    old->Add({.BrainCloudId = BaseTournamentWrapper::PlayerId(), .Scores = 4, .Rank = 9});
    League().LocalStorage()->Divisions[id] = old;
    League().TryRefreshConfig();
    EXPECT_TRUE(League().ApplyFinalReward());
    EXPECT_GE(Due(), 101);
    EXPECT_EQ(League().LeagueIndex(), 2);
}

TEST_F(OfLeague, LevelsCountWhileTheCloudCannotBeReached) {
    ASSERT_TRUE(GameState::Instance().Save(true));
    Cloud.Mood.Answers = CloudAnswers::Failing;
    GameState::Instance().Reload();
    League().TryRefreshConfig();
    Run(2);
    EXPECT_FALSE(League().IsEventActive()) << "nobody knows the time";
    for (int level = 0; level < 4; ++level)
        Tarvik::EventManager::Fire(LevelFinished{.CurLevelId = {"Daybreak", level}, .Win = true});
    EXPECT_EQ(League().PlayerLocalScore(), 4);
    Cloud.Mood.Answers = CloudAnswers::Fine;
    GameState::Instance().Get<CloudController>().EnsureLogin();
    Run(60);
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 0);
    EXPECT_EQ(League().PlayerScore(), 4);
}

TEST_F(OfLeague, WhoeverHasEnoughOnceLessIsAskedForTakesPart) {
    Win(2);
    std::string easier = Weeks.Week("first", 0);
    easier.replace(easier.find("min_score='3'"), 13, "min_score='2'");
    Weeks.Ship(easier);
    Run(2);
    EXPECT_EQ(League().CurrentState(), Active);
}

TEST_F(OfLeague, WhatWasAboutToEndWhenTheGameWasKilledEndsInTheNext) {
    Win(40);
    Run(30);
    for (const TournamentStateEnum state : {EndNoReward, EndWithReward}) {
        ASSERT_TRUE(League().GetCurrentEventState());
        League().ChangeState(state);
        League().GetCurrentEventState()->Rank = 0;
        League().LocalStorage()->Divisions.clear();
        GoToEnd(10);
        EXPECT_FALSE(League().GetCurrentEventState()) << Engine::EnumName(state);
        GoOn(2 * Hour);
        Weeks.Begin = Weeks.Begin + 7 * TicksPerDay;
    }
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
    Run(3);  // the request for a division is running
    Tournament().FinishEvent();
    Run(30);
    EXPECT_EQ(League().CurrentState(), Invalid);
    EXPECT_TRUE(League().LocalStorage()->Divisions.empty());
}

TEST_F(OfLeague, OnlyWonLevelsCountAndOnlyWhileItRuns) {
    const auto finish = [](bool win) {
        Tarvik::EventManager::Fire(LevelFinished{.CurLevelId = {"Daybreak", 1}, .Win = win});
    };
    finish(true);
    finish(false);
    EXPECT_EQ(League().PlayerLocalScore(), 1);
    EXPECT_EQ(League().LastPlayerScoreChange, 1);
    Win(40);
    Run(30);
    GoToEnd(10);
    finish(true);
    EXPECT_EQ(League().PlayerLocalScore(), 41);
}

// A finished tournament has paid 107 gems: 1 for taking part, 6 for the group's score, and 100 for the first
// rank.
static void CompeteForEver(KilledGame& seen) {
    ShipConfig("Main/DefsConfig", "<root><features tournaments='True'/></root>");
    const GameState& game = GameState::Instance();
    game.Get<DefsController>().TryRefreshConfig();
    const Calendar weeks{game.Get<TimeController>().InterpolatedTime().Date()};
    const auto count = [] {  // counts the finished tournaments, whose ids are 0, 1, 2 …
        const std::vector<std::string>& finished = League().GetState()->FinishedEvents;
        return finished.empty() ? 0 : std::stoi(finished.back()) + 1;
    };
    std::string events;
    for (int i = 0, first = count(); i < 100; ++i) events += weeks.Week(Engine::ToText(first + i), 0);
    weeks.Ship(events);
    while (true) {
        League().UpdateEvent();
        const auto due =
            std::dynamic_pointer_cast<RewardsControllerState>(game.Get<RewardsController>().Save());
        const int32_t paid = due->RewardItemsData.empty() ? 0 : due->RewardItemsData.front().Value;
        if (paid != 107 * count() + League().IsEntryRewardClaimed()) seen.Fault = 1 + count();
        Tournament().PostScores(1000);
        League().ApplyEntryReward();
        League().ApplyFinalReward();
        ++seen.Rounds;
    }
}

TEST(AKilledGame, PaysEachTournamentOnce) {
    const TempFolder folder;
    KilledGame::Repeat(40, folder.Path, CompeteForEver);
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
    EXPECT_EQ(division.Places[3]->Rank, 4) << "behind the player";
    EXPECT_EQ(Tournament().Wrapper()->PendingScore(), 40) << "the board hasn't heard of the player";
}

// A level that is played without a cloud. The game itself makes up the other players.
struct ALevelOfTheLeague : KitchenLevel {
    void SetUp() override {
        KitchenLevel::SetUp();
        Play({});
        ShipConfig("Main/DefsConfig", "<root><features tournaments='True'/></root>");
        GameState::Instance().Get<DefsController>().TryRefreshConfig();
        const Calendar weeks{LeagueGame::Now().Date()};
        weeks.Ship(weeks.Week("first", 0));
        League().UpdateEvent();
    }
    static void GoToEnd(int64_t ticksMore) {
        auto& clock = GameState::Instance().Get<TimeController>();
        const int64_t ticks = League().CurrentEventInfo()->EndTime - clock.InterpolatedTime() + ticksMore;
        clock.AddSeconds(static_cast<int>(ticks / Engine::TicksPerSecond));
        clock.Update();
        League().UpdateEvent();
    }
};

TEST_F(ALevelOfTheLeague, BringsTheFirstPointsIfItWasBegunInTime) {
    GoToEnd(Engine::TicksPerMinute);
    Tournament().PostScores(10);
    EXPECT_EQ(League().CurrentState(), Active);
    EXPECT_TRUE(League().ApplyEntryReward());
}

TEST_F(ALevelOfTheLeague, CountsIfItWasBegunInTime) {
    Tournament().PostScores(85);
    ASSERT_TRUE(League().GetDivisionInfo());
    EXPECT_EQ(League().PlayerRank(), 2);
    GoToEnd(Engine::TicksPerMinute);
    EXPECT_EQ(League().CurrentState(), Active);
    Tournament().PostScores(10);
    EXPECT_EQ(League().PlayerScore(), 95);
    for (int i = 0; i < 90; ++i) League().Cheat_AddTestPlayer();
    EXPECT_EQ(League().GetDivisionInfo()->Places.size(), 96);
    EXPECT_EQ(League().PlayerRank(), 91);
    GoToEnd(4 * Engine::TicksPerMinute);
    EXPECT_EQ(League().CurrentState(), EndWithReward) << "for what all have reached together";
    EXPECT_TRUE(League().ApplyFinalReward());
}

TEST_F(KitchenLevel, BringsATournamentWhatItIsAbout) {
    Play({.Orders = {"Egg", "Toast Egg"}});
    SeatGuests(2);
    EXPECT_TRUE(Serve({"Egg"}));
    struct {
        TournamentTarget Target;
        int32_t Score;
    } cases[] = {{TournamentTarget::Dishes, 1},
                 {TournamentTarget::Levels, 1},
                 {TournamentTarget::Visitors, 1},
                 {TournamentTarget::Prestige, 0},
                 {TournamentTarget::Unknown, 0}};
    for (const auto& each : cases)
        EXPECT_EQ(TournamentTargetHandler::Of(each.Target).OnLevelWon(), each.Score)
            << Engine::EnumName(each.Target);
}

TEST(ALeague, IsLeftByTheBestAndTheLast) {
    using enum LeagueMoveDirection;
    TournamentsControllerState player;
    TournamentsConfig config;
    config.LeagueUpPercent = 80;
    config.LeagueDownPercent = 20;
    config.MaxLeague = 3;
    config.MinLeaguePlayerCount = 5;
    struct {
        int32_t League, Rank;
        size_t Players;
        LeagueMoveDirection Move;
    } cases[] = {{2, 1, 10, Up},   {2, 3, 10, Up},    {2, 4, 10, None},   {2, 8, 10, None},
                 {2, 9, 10, Down}, {2, 10, 10, Down}, {1, 10, 10, None},  {3, 1, 10, None},
                 {2, 1, 4, None},  {2, 0, 10, None},  {2, 999, 10, None}, {2, 1, 0, None}};
    for (const auto& each : cases)
        EXPECT_EQ(TournamentLeagueHandler(player, config)
                      .GetPlayerLeagueMoveDirection(each.League, each.Rank, each.Players),
                  each.Move)
            << each.League << " " << each.Rank << " " << each.Players;
}
