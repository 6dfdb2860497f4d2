#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/CloudCalendars.h"
#include "game/meta/events/star_tournament/LeaderboardWrapper.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/star_tournament/StarTournamentImplementation.h"
#include "game/meta/rewards/RewardsController.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/KitchenLevel.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateTime;
using Services::CloudAnswers;
using enum StarTournamentStateEnum;

namespace {

StarTournamentController& Stars() {
    return GameState::Instance().Get<StarTournamentController>();
}

// A star tournament of four days that has just begun, with two short tournaments.
struct OfStars : PlainGame {
    Services::LocalCloud Cloud;
    DateTime Begin;
    std::vector<std::string> Told;  // the starts and ends that the statistics hear of
    Engine::Referable Listener;

    void SetUp() override {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        GameState::TryCreate();
        Services::CloudCalendar::Use(&CloudCalendars::Of);
        Run(0.5f);
        Tarvik::EventManager::Subscribe<AnalyticsEvent>(&Listener, [this](const AnalyticsEvent& e) {
            for (const char* name : {"event_start", "event_won", "event_losed"})
                if (e.EventName == name)
                    Told.push_back(e.EventName + " " + Tarvik::ToText(e.EventProperties.front().second));
        });
        Begin = Now();
        Wallet().AddCurrency(CurrencyType::Prestige, 500, "test");
        Ship(Event("stars", 0) + Event("next", 6));
        Run(2);
    }
    static DateTime Now() { return GameState::Instance().Get<TimeController>().InterpolatedTime(); }
    static CurrencyController& Wallet() { return GameState::Instance().Get<CurrencyController>(); }

    static void Ship(const std::string& events) {
        ShipConfig("Events/StarTournamentConfig",
                   "<root post_score_cooldown='10' receive_score_cooldown='20'><events>" + events +
                       "</events></root>");
        Stars().TryRefreshConfig();
    }
    std::string Times(double firstDay, double lastDay) const {
        const auto text = [&](double day) {
            return (Begin + static_cast<int64_t>(day * Engine::TicksPerDay)).ToText("yyyy-MM-dd HH-mm");
        };
        return "start_time='" + text(firstDay) + "' end_time='" + text(lastDay) + "'";
    }
    std::string Event(const std::string& id, double day, const std::string& parts = {}) const {
        return "<event event_id='" + id + "' " + Times(day, day + 4) + "><global_rewards>" +
               Prizes("global_reward", 7) + "</global_rewards><sub_tournaments>" +
               (parts.empty() ? Part("one", day, "Daybreak") + Part("two", day + 2, "FrostBar") : parts) +
               "</sub_tournaments></event>";
    }
    std::string Part(const std::string& id, double day, const std::string& restaurant) const {
        return "<event event_id='" + id + "' " + Times(day, day + 1) + " target_restaurant='" + restaurant +
               "' points_multiplier='3'><individual_rewards>" + Prizes("individual_reward", 2) +
               "</individual_rewards></event>";
    }
    static std::string Prizes(const std::string& name, int value) {
        std::string prizes;
        for (int i = 0; i < 130; ++i)
            prizes += "<" + name + "><rewards><reward type='Currency' name='Soft' value='" +
                      std::to_string(value) + "'/></rewards></" + name + ">";
        return prizes;
    }

    void PassDays(double days) {
        Cloud.PassTime(days * 86400);
        GameState::Instance().Get<TimeController>().PassServerTime(days * 86400);
        Run(2);
    }
    void PassUntil(double day) {
        const int64_t left = Begin + static_cast<int64_t>(day * Engine::TicksPerDay) - Now();
        PassDays(static_cast<double>(left) / Engine::TicksPerDay);
    }
    static StarTournamentStateEnum StateNow() {
        return Stars().GetCurrentEventState() ? Stars().GetCurrentEventState()->CurrentState : Completed;
    }
    // Ends the running short tournament, and leaves none for the rest of the star tournament.
    void Rest() const {
        Stars().SubTournament()->FinishEvent();
        Ship(Event("stars", 0, Part("late", 9, "FrostBar")));
    }
    static std::string PartNow() {
        const auto part = Stars().GetSubTournamentInfo();
        return part ? part->Id : "";
    }
    // Credits the rewards that are due, and returns their sum.
    static int32_t Due() {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            sum += item->Value();
        return sum;
    }
    static int32_t GlobalScore() { return Stars().GlobalLeaderboard()->Score(); }
};

}  // namespace

TEST_F(OfStars, APlayerGoesThroughAWholeOne) {
    EXPECT_EQ(StateNow(), Active);
    EXPECT_EQ(PartNow(), "one");
    EXPECT_EQ(Stars().GetPrestigeScoreMultiplier({"Daybreak", 3, LevelHandlerType::Prestige}), 3);
    EXPECT_EQ(Stars().GetPrestigeScoreMultiplier({"FrostBar", 3, LevelHandlerType::Prestige}), 1);
    Run(60);
    EXPECT_EQ(GlobalScore(), 500) << "what the player begins with counts";
    EXPECT_EQ(Stars().SubTournament()->PlayerScore(), 500);
    Stars().Cheat_PostScore(40);
    Run(60);
    EXPECT_EQ(GlobalScore(), 540);
    EXPECT_EQ(Stars().SubTournament()->PlayerScore(), 540);

    PassDays(1);
    EXPECT_FALSE(Stars().CanClaimSubTournamentReward()) << "others may still post what they have won";
    PassDays(0.01);
    Run(30);
    ASSERT_TRUE(Stars().CanClaimSubTournamentReward());
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    EXPECT_FALSE(Stars().ApplySubTournamentReward());
    EXPECT_EQ(Due(), 2);
    EXPECT_EQ(StateNow(), Idle);
    EXPECT_EQ(PartNow(), "");
    PassDays(1);
    EXPECT_EQ(PartNow(), "two");
    EXPECT_EQ(Stars().SubTournament()->PlayerScore(), 0);

    Stars().Cheat_PostScore(60);
    PassDays(1.1);
    Run(30);
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    EXPECT_EQ(Due(), 2);
    PassUntil(4.001);
    EXPECT_EQ(StateNow(), Idle);
    EXPECT_FALSE(Stars().HasUnrewardedProgress()) << "the board isn't final yet";
    PassDays(0.01);
    Run(30);
    ASSERT_EQ(StateNow(), EndWithReward);
    EXPECT_EQ(GlobalScore(), 600);
    const int32_t rank = Stars().GlobalLeaderboard()->PlayerRank();
    EXPECT_GE(rank, 1);
    EXPECT_TRUE(Stars().ApplyGlobalLeaderboardReward());
    EXPECT_FALSE(Stars().ApplyGlobalLeaderboardReward());
    EXPECT_EQ(Due(), 7);
    EXPECT_EQ(Wallet().GetCurrencyValue(CurrencyType::Prestige), 0);
    EXPECT_EQ(Stars().GetLastFinishedEvent(), "stars");
    EXPECT_EQ(Stars().GetLastTournamentRank(), rank);
    Run(2);
    EXPECT_EQ(StateNow(), Completed) << "it doesn't begin again";
    PassDays(2);
    EXPECT_EQ(Stars().GetCurrentEventState()->EventId, "next");
    Run(30);
    EXPECT_EQ(GlobalScore(), 0);
}

TEST_F(OfStars, TheStatisticsHearOfEachStartAndEnd) {
    Run(60);
    PassUntil(1.01);
    Run(30);
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    PassUntil(2.001);
    PassUntil(3.01);
    Run(30);
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    PassUntil(4.01);
    Run(30);
    EXPECT_TRUE(Stars().ApplyGlobalLeaderboardReward());
    PassUntil(6.001);
    EXPECT_THAT(Told,
                testing::ElementsAre("event_start stars", "event_start stars_one", "event_won stars_one",
                                     "event_start stars_two", "event_won stars_two", "event_won stars",
                                     "event_start next", "event_start next_one"));
}

// The reward of the star tournament waits until that of the short tournament has been taken.
TEST_F(OfStars, ThePlayerIsAwayAtTheEnd) {
    Run(60);
    Cloud.Mood.Answers = CloudAnswers::Failing;
    Stars().Cheat_PostScore(40);  // can't be posted while the cloud fails
    Run(30);
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    Run(1);
    Stars().Cheat_PostScore(10);  // while the time isn't known
    Cloud.Mood.Answers = CloudAnswers::Fine;
    GameState::Instance().Get<CloudController>().EnsureLogin();
    Run(5);
    PassDays(5);
    Run(60);
    EXPECT_TRUE(Stars().CanClaimSubTournamentReward());
    EXPECT_EQ(Stars().SubTournament()->Wrapper()->LocalScore(), 550);
    EXPECT_FALSE(Stars().CanClaimLeaderboardReward());
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    Run(60);
    EXPECT_EQ(GlobalScore(), 550);
    EXPECT_TRUE(Stars().ApplyGlobalLeaderboardReward());
    EXPECT_EQ(Due(), 9);
}

// At the end, a rank only counts if it was requested after the time for the last posts.
TEST_F(OfStars, NobodyIsPaidByAnOldRank) {
    Run(60);
    Rest();
    PassUntil(3.9);
    Cloud.Mood.Delay = 6;
    Stars().GlobalLeaderboard()->UpdateScores();
    PassUntil(4.01);
    Run(10);
    EXPECT_EQ(StateNow(), Idle) << "it is of yesterday";
    Stars().GlobalLeaderboard()->UpdateScores();
    Cloud.Mood.Answers = CloudAnswers::Failing;
    Run(14);
    EXPECT_EQ(StateNow(), Idle) << "the best have come, but not the player's own place";
    Cloud.Mood = {};
    Run(60);
    EXPECT_EQ(StateNow(), EndWithReward);
    EXPECT_GT(Stars().GlobalLeaderboard()->PlayerRank(), StarTournamentController::LeaderboardViewWindowSize);
}

TEST_F(OfStars, AnEndThatWasCutOffIsMadeUpFor) {
    Rest();
    PassUntil(4.01);
    Stars().GetCurrentEventState()->CurrentState = EndNoReward;
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    Run(2);
    EXPECT_EQ(Stars().GetLastFinishedEvent(), "stars");
    EXPECT_EQ(Wallet().GetCurrencyValue(CurrencyType::Prestige), 0);
}

TEST_F(OfStars, ABoardIsThereAsItWasSeenLast) {
    const auto known = std::make_shared<LeaderboardLocalStorage>();
    for (const char* id : {"", "anna", "", "anna", "ben"})
        known->GetOrCreateLeaderboardInfo("board", 2)
            ->Places.push_back(std::make_shared<PlayerInfo>(PlayerInfo{.BrainCloudId = id}));
    const LeaderboardWrapper board(BrothwickContext::Instance().JsonSerializer(),
                                   std::make_shared<LeaderboardState>(
                                       LeaderboardState{.LeaderboardName = "board", .LeaderboardVersion = 2}),
                                   known, {});
    EXPECT_EQ(board.ScoresDivision()->Places.size(), 4);
    EXPECT_EQ(board.ScoresDivision()->Players.size(), 2);
}

TEST_F(OfStars, APrizeIsPaidOnceWhateverWasSaved) {
    for (const bool isSaved : {false, true}) {
        Run(30);
        PassUntil(isSaved ? 3.01 : 1.01);
        Run(30);
        ASSERT_TRUE(Stars().CanClaimSubTournamentReward());
        GameState::Instance().Save(true);
        Run(1);
        EXPECT_TRUE(Stars().ApplySubTournamentReward());
        if (isSaved) GameState::Instance().Save(true);
        GameState::Instance().Reload();
        Run(30);
        Stars().ApplySubTournamentReward();  // does nothing if the reward has survived the reload
        EXPECT_EQ(Due(), 2);
        PassUntil(2.1);
    }
}

TEST_F(OfStars, WhatTheConfigNoLongerListsEndsAsItWouldHave) {
    Run(60);
    Ship(Event("stars", 0, Part("late", 9, "FrostBar")));
    Run(2);
    EXPECT_EQ(PartNow(), "one") << "a part that has begun";
    Ship(Event("next", 5));
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    Run(5);
    Stars().Cheat_PostScore(70);
    Run(60);
    PassDays(1.1);
    Run(60);
    EXPECT_TRUE(Stars().ApplySubTournamentReward());
    PassUntil(5.01);
    Run(60);
    EXPECT_EQ(GlobalScore(), 570);
    EXPECT_TRUE(Stars().ApplyGlobalLeaderboardReward());
    EXPECT_EQ(Due(), 9);
    Run(2);
    EXPECT_EQ(Stars().GetCurrentEventState()->EventId, "next");
}

TEST_F(OfStars, WhatAnOlderSaveHasLostIsOverAndDoesNotBeginAnew) {
    const auto restart = [this] {
        GameState::Instance().Save(true);
        GameState::Instance().Reload();
        Run(2);
    };
    Stars().GetCurrentEventState()->SubTournamentState->CurrentState = TournamentStateEnum::Invalid;
    restart();
    EXPECT_EQ(StateNow(), Idle);
    PassUntil(2.1);
    EXPECT_EQ(PartNow(), "two");

    for (const bool isMarked : {false, true}) {
        ASSERT_TRUE(Stars().GetCurrentEventState());
        if (isMarked) {
            Stars().GetCurrentEventState()->CurrentState = Invalid;
        } else {
            Stars().GetState()->EventInfo = nullptr;
            Ship(Event("later", 30));
        }
        restart();
        Ship(Event("stars", 0) + Event("next", 6));
        Run(2);
        EXPECT_FALSE(Stars().GetCurrentEventState()) << isMarked;
        PassUntil(6.1);
    }
}

TEST_F(OfStars, APrizeThatIsTakenBackEndsItToo) {
    Run(60);
    Rest();
    PassUntil(4.01);
    Run(60);
    ASSERT_EQ(StateNow(), EndWithReward);
    Ship("<event event_id='stars' " + Times(0, 4) + "/>" + Event("next", 6));
    Run(2);
    EXPECT_EQ(Stars().GetLastFinishedEvent(), "stars");
    EXPECT_EQ(Wallet().GetCurrencyValue(CurrencyType::Prestige), 0);
    PassUntil(6.01);
    EXPECT_EQ(Stars().GetCurrentEventState()->EventId, "next");
}

TEST_F(OfStars, WhatIsNeverCollectedIsHandedOver) {
    Stars().Cheat_PostScore(40);
    Run(60);
    PassDays(1.1);
    Run(60);
    EXPECT_TRUE(Stars().CanClaimSubTournamentReward());
    PassDays(40);
    Stars().TryRefreshConfig();
    EXPECT_EQ(Due(), 2) << "the place among all isn't final yet";
    Run(60);
    Stars().TryRefreshConfig();
    EXPECT_FALSE(Stars().GetCurrentEventState());
    EXPECT_EQ(Due(), 7);
    EXPECT_EQ(std::ranges::count(Told, "event_won stars"), 1);
    EXPECT_EQ(Stars().GetLastFinishedEvent(), "stars");
}

// After an update with a new restaurant, the running star tournament goes on, but the next one only begins
// when the player has completed the restaurant.
TEST_F(OfStars, OnlyForThoseWhoHaveCompletedAll) {
    Stars().ApplyEventIntroduction();
    ShipKitchen("Harbour", "<levels><level/></levels>");
    ShipConfig("Main/DefsConfig", "<root><restaurant name='Harbour'/></root>");
    GameState::Instance().TryRefreshConfigs();
    EXPECT_FALSE(Stars().IsEventUnlockedForStart());
    EXPECT_TRUE(Stars().IsAvailable());
    EXPECT_EQ(PartNow(), "one");
    EXPECT_FALSE(Stars().IsWaitingForEndOfContent());
    PassDays(50);
    for (int scene = 0; scene < 3; ++scene) {
        Run(60);
        Stars().TryRefreshConfig();
    }
    EXPECT_FALSE(Stars().IsAvailable());
    Ship(Event("later", 49));
    Run(2);
    EXPECT_FALSE(Stars().GetCurrentEventState());
    EXPECT_TRUE(Stars().IsWaitingForEndOfContent());
    GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Harbour");
    GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode("Harbour");
    Run(2);
    EXPECT_TRUE(Stars().IsEventActive());
}

TEST_F(OfStars, OneThatIsLikeAnotherHasItsPrizes) {
    Ship(Event("stars", 0) + "<event event_id='again' like='stars' " + Times(6, 10) +
         "><sub_tournaments><event event_id='one_again' " + Times(6, 7) + "/></sub_tournaments></event>");
    const auto again = Stars().GetEventInfo("again");
    ASSERT_TRUE(again);
    EXPECT_EQ(again->GlobalRewards.size(), 130u);
    ASSERT_EQ(again->Events.size(), 1u);
    EXPECT_EQ(again->Events[0].Id, "one_again");
    EXPECT_EQ(again->Events[0].IndividualRewards.size(), 130u);
}

// Points that are won while no short tournament runs count for the leaderboard of all players, and later also
// for the next short tournament.
TEST_F(KitchenLevel, PrestigeLevelsCountForTheStarTournament) {
    const auto ship = [](const std::string& part) {
        ShipConfig("Events/StarTournamentConfig",
                   "<root><events><event event_id='stars' start_time='2023-11-20' "
                   "end_time='2026-01-01'><sub_tournaments>"
                   "<event event_id='part' end_time='2026-01-01' target_restaurant='Daybreak' "
                   "points_multiplier='1.5' " +
                       part + "/></sub_tournaments></event></events></root>");
        Stars().TryRefreshConfig();
        Stars().UpdateEvent();
        Stars().UpdateEvent();
    };
    const auto win = [](LevelHandlerType type, bool win = true) {
        Tarvik::EventManager::Fire(LevelFinished{.CurLevelId = {"Daybreak", 0, type}, .Win = win});
    };
    const auto state = [] { return Stars().GetCurrentEventState(); };
    for (const char* bundle : {"windows_optional", "events_startournament"})
        OtherBundles.push_back({bundle, {{"any.txt", ""}}});
    Play({.Orders = {"Egg", "Egg Egg"}});
    SeatGuests(2);
    EXPECT_TRUE(Serve({"Egg"}));
    EXPECT_TRUE(Serve({"Egg"}));
    EXPECT_TRUE(Serve({"Egg"}));
    GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode("Daybreak");
    ShipConfig("Main/DefsConfig",
               "<root><restaurant name='Daybreak'/><endless_gameplay convert_coeff='1'/></root>");
    GameState::Instance().TryRefreshConfigs();
    ship("start_time='2023-12-30'");
    ASSERT_TRUE(state());
    win(LevelHandlerType::Normal);
    win(LevelHandlerType::Prestige, false);
    EXPECT_EQ(state()->TempScoreBuffer, 0);
    win(LevelHandlerType::Prestige);
    EXPECT_EQ(state()->TempScoreBuffer, 3);
    EXPECT_EQ(state()->GlobalLeaderboardState->PendingScore, 3);

    ship("start_time='2023-11-20'");
    ASSERT_TRUE(state()->SubTournamentState);
    win(LevelHandlerType::Prestige);
    EXPECT_EQ(state()->TempScoreBuffer, 0);
    EXPECT_EQ(state()->SubTournamentState->LocalScore, 3 + 5) << "here each dish counts for one and a half";
    EXPECT_EQ(state()->GlobalLeaderboardState->PendingScore, 3 + 5);

    // Both tournaments end while a level is played.
    TimeController& clock = GameState::Instance().Get<TimeController>();
    const int64_t left = Stars().CurrentEventInfo()->EndTime - clock.InterpolatedTime();
    clock.AddSeconds(static_cast<int>(left / Engine::TicksPerSecond) + 60);
    clock.Update();
    Stars().UpdateEvent();
    win(LevelHandlerType::Prestige);
    EXPECT_EQ(state()->SubTournamentState->LocalScore, 8 + 5);
    EXPECT_EQ(state()->GlobalLeaderboardState->PendingScore, 3 + 5 + 5);
    clock.AddMinutes(3);
    clock.Update();
    Stars().UpdateEvent();
    win(LevelHandlerType::Prestige);
    EXPECT_FALSE(state() && state()->SubTournamentState) << "now it is too late";
}
