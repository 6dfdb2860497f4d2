#include <gmock/gmock.h>

#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/StateData.h"
#include "game/core/state/StateDataComparator.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

// A kitchen level in which the tests fire the guests' events themselves.
struct OfLevels : RestaurantGame {
    bool HasSeats = true;
    std::string ComboFrom = "2";
    LevelTypeProgress Left;
    std::vector<LevelFinished> Ends;
    std::vector<LevelLimitType> Violations;
    int TimesRunOut = 0;
    std::string Combo;

    void Play(const std::string& goal, int guests = 1, const std::string& settings = "",
              const std::string& rewards = "") {
        std::string orders;
        for (int i = 0; i < guests; ++i) orders += "<order><alias value='Dish'/></order>";
        Configs = {
            {"Configs/Main/DefsConfig.xml",
             "<root><ftue><continue restaurant='Daybreak' from_level='1'/><combo restaurant='Daybreak' "
             "from_level='" +
                 ComboFrom +
                 "'/></ftue><combo cooldown='3s'><step money='5'/><step "
                 "money='10'/><step money='20'/></combo></root>"},
            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
             "<root><kitchen name='Daybreak' spawn_block_time='8s'><upgrades>"
             "<upgrade name='Eggs'><level food_price='3'/></upgrade>"
             "<upgrade name='Rolls'><level food_price='4'/></upgrade></upgrades>"
             "<foods><food name='Egg' upgrade='Eggs'/><food name='Roll' upgrade='Rolls'/><food "
             "name='Salt'/></foods>"
             "<aliases><alias name='Dish'><food name='Egg'/></alias></aliases><levels><level wait='30s' "
             "spawn='1000s' " +
                 settings + "><target " + goal + "</target><orders>" + orders + "</orders>" + rewards +
                 "</level><level wait='30s' spawn='1000s'><target type='dish' count='1'/><orders>" + orders +
                 "</orders></level></levels></kitchen></root>"}};
        for (const char* food : {"Egg", "Roll", "Salt"})
            Prefabs.push_back({"Food_" + std::string(food) + ".template",
                               "Food + FoodController food=" + std::string(food) + " + EmptyFoodView\n"});
        EventManager::Subscribe<LevelTypeProgress>(this, &OfLevels::OnProgress);
        EventManager::Subscribe<LevelFinished>(this, &OfLevels::OnFinished);
        EventManager::Subscribe<LevelAttempt_TimeLeft>(this, &OfLevels::OnRunOut);
        EventManager::Subscribe<LevelAttempt_VisitorsLeft>(this, &OfLevels::OnRunOut);
        EventManager::Subscribe<LevelAttempt_LimitViolated>(this, &OfLevels::OnViolated);
        EventManager::Subscribe<Combo_StepChanged>(this, &OfLevels::OnCombo);
        StarterFields = std::string(HasSeats ? "VisitorsHolder=Seats " : "") + "KitchenPoolsHolder=Pools";
        OpenKitchen(
            "Seats + VisitorsHolder\n  Guests + PoolVisitorView\n"
            "Pools + KitchenPoolsHolder\n  Foods + FoodPoolsHolder\n  Timers + TimerPoolsHolder\n"
            "Pan + FoodPlace");
        GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Daybreak");
        LevelProcessManager::Instance()->SetLastChanceWindowAppearance(false);
    }

    void OnProgress(const LevelTypeProgress& e) { Left = e; }
    void OnFinished(const LevelFinished& e) { Ends.push_back(e); }
    void OnViolated(const LevelAttempt_LimitViolated& e) { Violations.push_back(e.LimitType); }
    void OnRunOut() {  // pauses the kitchen, as the last-chance window does
        ++TimesRunOut;
        PauseController::Instance()->PauseBy(*this);
    }
    void OnCombo(const Combo_StepChanged& e) { Combo += std::to_string(e.Money) + " "; }

    static bool GuestsCome() { return KitchenVisitorsManager::Instance()->SpawnActive(); }
    static void Serve(const std::vector<std::string>& foods) {
        Order_CompleteOrderItem served;
        for (const std::string& food : foods) served.OrderItemModel.Foods.emplace_back(food);
        EventManager::Fire(served);
    }
    void Continue(BoosterType booster) {
        EventManager::Fire(Booster_Activated{booster});
        PauseController::Instance()->UnpauseBy(*this);
    }
    void RunDownTo(float seconds) {
        for (int i = 0; i < 3000 && Left.CurValue > seconds && Ends.empty(); ++i) Game.Frame(0.02f);
    }
    std::string Shown() const {
        return Left.InfoToDisplay + (Left.CloseToEnd ? " soon" : "") +
               (Left.RestaurantClosed ? " closed" : "") + (GuestsCome() ? "" : " nobody comes");
    }
};

std::string Texts(const Services::LocalPublisher& publisher) {
    std::string text;
    for (const auto& [id, parameters] : publisher.Statistics) {
        text += id;
        for (const auto& [key, value] : parameters)
            if (id != "pay_token_change" || key == "change_token") text += " " + key + "=" + value;
        text += "\n";
    }
    return text;
}

}  // namespace

// ---- The end of a level

TEST_F(OfLevels, TheClockStopsTheGuestsFirstAndThenTheLevel) {
    Play("type='dish' count='2'>", 1, "time='20s'");
    const std::pair<float, const char*> moments[] = {{11.5f, "11"},
                                                     {10.5f, "10 soon"},
                                                     {7.5f, "7 soon nobody comes"},
                                                     {4.5f, "4 soon closed nobody comes"}};
    for (const auto& [seconds, shown] : moments) {
        RunDownTo(seconds);
        EXPECT_EQ(Shown(), shown);
    }
    PauseController::Instance()->PauseBy(*LevelProcessManager::Instance());
    for (int i = 0; i < 60; ++i) Game.Frame(1);
    EXPECT_EQ(Left.InfoToDisplay, "4");
    PauseController::Instance()->UnpauseBy(*LevelProcessManager::Instance());

    const std::pair<BoosterType, float> boosters[] = {{BoosterType::AdTime, 15},
                                                      {BoosterType::AdditionalTime, 30}};
    for (const auto& [booster, seconds] : boosters) {
        const int before = TimesRunOut;
        Run(31);
        EXPECT_EQ(TimesRunOut, before + 1);
        Serve({"Egg"});
        EXPECT_EQ(LevelProcessManager::Instance()->CurLevelTargetProgress(), 0) << "it came too late";
        Continue(booster);
        Game.Frame(0.02f);
        EXPECT_EQ(Left.CurValue, seconds);
        EXPECT_TRUE(GuestsCome());
    }
    EventManager::Fire(Booster_Activated{BoosterType::AdTime});
    Game.Frame(0.02f);
    EXPECT_NEAR(Left.CurValue, 45, 0.1f) << "both count";
    Serve({"Egg"});
    Serve({"Egg"});
    RunDownTo(-1);
    ASSERT_EQ(Ends.size(), 1);
    EXPECT_TRUE(Ends[0].Win);
    EXPECT_EQ(TimesRunOut, 2);
}

TEST_F(OfLevels, GuestsAreCountedUntilTheLastHasGone) {
    Play("type='like' count='1'>", 5);
    std::string shown = Left.InfoToDisplay;
    for (int i = 0; i < 5; ++i) {
        EventManager::Fire(Visitor_Spawned{});
        shown += ", " + Shown();
    }
    EXPECT_EQ(shown, "5, 4, 3 soon, 2 soon, 1 soon, 0 soon closed nobody comes");
    EventManager::Fire(Visitor_LastVisitorLeft{});
    EXPECT_EQ(TimesRunOut, 1);
    Continue(BoosterType::AdditionalVisitors);
    EXPECT_EQ(Shown(), "3 soon") << "at once";
    EventManager::Fire(Visitor_LikeReceived{});
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(GuestsCome());
        EventManager::Fire(Visitor_Spawned{});
    }
    EXPECT_TRUE(Ends.empty());
    EventManager::Fire(Visitor_LastVisitorLeft{});
    ASSERT_EQ(Ends.size(), 1);
    EXPECT_TRUE(Ends[0].Win);
}

// ---- Goals and limits

namespace {

struct Goal {
    const char* Type;
    int Progress;
    const char* Missed;  // the reason for the loss in the statistics
};
struct OfGoals : OfLevels, testing::WithParamInterface<Goal> {};

}  // namespace

TEST_P(OfGoals, CountWhatTheyAskFor) {
    Play("type='" + std::string(GetParam().Type) + "' count='100'>");
    Serve({"Egg", "Roll", "Salt"});
    EventManager::Fire(Visitor_LikeReceived{});
    EventManager::Fire(Combo_StepChanged{1, 5, 3});
    GameState::Instance().Get<LevelController>().ActiveBoosters = {BoosterType::DoubleIncome};
    Serve({"Egg"});
    for (bool isLast : {false, true}) EventManager::Fire(Visitor_ItemCompleted{isLast, "Guest"});
    EXPECT_EQ(LevelProcessManager::Instance()->LastGuests(), std::vector<std::string>{"Guest"});
    EXPECT_EQ(LevelProcessManager::Instance()->CurLevelTargetProgress(), GetParam().Progress);
    EXPECT_EQ(LevelProcessManager::Instance()->EarnedMoney(), 3 + 4 + 5 + 2 * 3);
    EXPECT_EQ(LevelProcessManager::Instance()->ServedDishesCount(), 2);
    EXPECT_EQ(LevelProcessManager::Instance()->ServedVisitorsCount(), 1);

    Services::LocalPublisher publisher;
    Engine::Object::Create("Publisher")->Add<VelkManager>().SceneName = "Daybreak";
    LevelProcessManager::Instance()->StartCompleteLevel(false);
    Serve({"Egg"});
    EXPECT_EQ(LevelProcessManager::Instance()->ServedDishesCount(), 2) << "the level is over";
    EXPECT_EQ(GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 0);
    EXPECT_TRUE(GameState::Instance().Get<LevelController>().IsFaile);
    EXPECT_EQ(Texts(publisher),
              "level_failed level=1_Daybreak_1\n"
              "self_stage task=0 level_id=1_Daybreak_1 room=1\n"
              "um_plus_game_level game_level=1_Daybreak_1 game_status=-1 reason=" +
                  std::string(GetParam().Missed) + "\n");
}

INSTANTIATE_TEST_SUITE_P(All, OfGoals,
                         testing::Values(Goal{"dish", 2, "菜品数不足"}, Goal{"like", 1, "赞数不足"},
                                         Goal{"money", 18, "金币未达成"}),
                         [](const auto& goal) { return std::string(goal.param.Type); });

TEST_F(OfLevels, ABrokenLimitIsRememberedAfterASecondChance) {
    Play("type='dish' count='2'><limit type='burn'/>");
    Engine::Ref<FoodPlace> pan = Find("Pan")->Get<FoodPlace>();
    EventManager::Fire(Kitchen_TrashFood{pan});
    EventManager::Fire(Kitchen_BurnFood{pan});
    EXPECT_EQ(Violations, std::vector{LevelLimitType::burn});
    pan->ReceiveFood(FoodModel("Egg"), false);
    LevelProcessManager::Instance()->FixLoseByLimit(LevelLimitType::visitor, pan);
    EXPECT_FALSE(pan->IsEmpty());
    LevelProcessManager::Instance()->FixLoseByLimit(LevelLimitType::burn, pan);
    EXPECT_TRUE(pan->IsEmpty());

    Serve({"Egg"});
    // Food that burns while the level ends must not offer another last chance.
    auto burn = [pan](const LevelFinished&) { EventManager::Fire(Kitchen_BurnFood{pan}); };
    EventManager::Subscribe<LevelFinished>(this, burn);
    LevelProcessManager::Instance()->StartCompleteLevel(true);
    ASSERT_EQ(Ends.size(), 1);
    EXPECT_FALSE(Ends[0].Win);
    EXPECT_EQ(Ends[0].LimitLossReason, LevelLimitType::burn);
    EXPECT_EQ(Violations.size(), 1);
}

// ---- After the goal

TEST_F(OfLevels, WhoeverLeavesBehindTheGoalHasWonUnlessALimitIsBroken) {
    Play("type='dish' count='1'><limit type='burn'/>");
    for (const bool burns : {true, false}) {
        SCOPED_TRACE(burns);
        Ends.clear();
        GameState::Instance().Get<LevelController>().CurLevelId = LevelId("Daybreak", 0);
        LevelProcessManager::Instance()->SetupHandlers();
        LevelProcessManager::Instance()->StartLevel();
        Serve({"Egg"});
        if (burns) EventManager::Fire(Kitchen_BurnFood{Find("Pan")->Get<FoodPlace>()});
        LevelProcessManager::Instance()->LeaveLevel(true);
        ASSERT_EQ(Ends.size(), 1);
        EXPECT_EQ(Ends[0].Win, !burns);
    }
}

TEST_F(OfLevels, ALimitBrokenBehindTheGoalTakesTheWinBackUntilItIsMended) {
    Play("type='dish' count='1'><limit type='burn'/>");
    const LevelController& levels = GameState::Instance().Get<LevelController>();
    Engine::Ref<FoodPlace> pan = Find("Pan")->Get<FoodPlace>();
    Serve({"Egg"});
    Run(0.1f);
    EXPECT_TRUE(levels.IsWinNoted());
    EventManager::Fire(Kitchen_BurnFood{pan});
    Run(0.1f);
    EXPECT_FALSE(levels.IsWinNoted()) << "a game that is killed now hasn't won";
    LevelProcessManager::Instance()->FixLoseByLimit(LevelLimitType::burn, pan);
    Run(0.1f);
    EXPECT_TRUE(levels.IsWinNoted());
}

// The game is killed after the goal was reached but before the level has ended, and then once more.
TEST_F(OfLevels, AWinOutlivesAKilledGameAndComesOnce) {
    Play("type='dish' count='1'>", 1, "",
         "<rewards><reward type='Currency' name='Soft' value='50'/></rewards>");
    const auto restart = [this] {
        Run(1);
        GameState::Instance().Reload();
        GameState::Instance().Get<LevelController>().FinishInterruptedWin();  // opening the room does this
    };
    const auto coins = [] {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            sum += item->Value();
        return sum;
    };
    const auto level = [] {
        return GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel("Daybreak").LevelIndex;
    };
    const auto copy = [] {
        return StateData::CreateFromJson(GameState::Instance().GetStateString(), false, false);
    };
    Run(1);
    EXPECT_FALSE(GameState::Instance().Get<LevelController>().IsWinNoted());
    const auto before = copy();
    Serve({"Egg"});
    Run(1);
    EXPECT_EQ(StateDataComparator::Compare(*before, *copy()), StateCompareResult::Remote)
        << "an idle device's progress would take it away";
    Serve({"Roll"});  // dishes served after the goal still count
    restart();
    EXPECT_EQ(level(), 1);
    EXPECT_EQ(coins(), 57);
    ASSERT_EQ(Ends.size(), 1);
    EXPECT_TRUE(Ends[0].Win);
    restart();
    EXPECT_EQ(level(), 1);
    EXPECT_EQ(coins(), 0);
}

// ---- Rewards

TEST_F(OfLevels, AWonLevelPaysAndIsSavedOnce) {
    Play("type='dish' count='1'>", 1, "",
         "<rewards><reward type='Currency' name='Soft' value='50'/></rewards>"
         "<difficult_rewards><reward type='Currency' name='Hard' value='2'/></difficult_rewards>");
    Serve({"Egg"});
    Services::LocalPublisher publisher;
    Engine::Object::Create("Publisher")->Add<VelkManager>().SceneName = "Daybreak";
    int uploads = 0;
    {
        Engine::ConsoleCapture console;
        LevelProcessManager::Instance()->StartCompleteLevel(false);
        LevelProcessManager::Instance()->LeaveLevel(true);
        LevelProcessManager::Instance()->StartCompleteLevel(true);
        for (const Engine::ConsoleLine& line : console.Lines()) {
            uploads += line.Text == "Important progress goes to the cloud";
            EXPECT_NE(line.Level, Engine::ConsoleLevel::Error) << line.Text;
        }
    }
    EXPECT_EQ(uploads, 1);
    ASSERT_EQ(Ends.size(), 1);
    EXPECT_EQ(Ends[0].FinishReason, LevelFinishReason::LevelWon);
    const GameState& state = GameState::Instance();
    EXPECT_TRUE(state.Get<RewardsController>().HasUncollectedRewards(false));
    auto level = KitchenLevelManager::Instance();
    EXPECT_EQ(level->PreviousLevelId, LevelId("Daybreak", 0));
    EXPECT_EQ(level->CurrentLevelId, LevelId("Daybreak", 1));
    EXPECT_EQ(Texts(publisher),
              "level_finished level=1_Daybreak_2\n"
              "self_stage task=0 level_id=1_Daybreak_2 room=1\n"
              "um_plus_game_level game_level=1_Daybreak_2 game_status=1 reason=\n");
    state.Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 53);
    EXPECT_EQ(state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard), 2);
}

// The player leaves the level after its goal, so the level is won.
TEST_F(OfLevels, AreToldToTheStatisticsWithTheirBreakAndTheirEnd) {
    Play("type='dish' count='1'>", 1, "",
         "<rewards><reward type='Currency' name='Soft' value='50'/></rewards>"
         "<difficult_rewards><reward type='Currency' name='Soft' value='2'/></difficult_rewards>");
    std::vector<std::string> told;
    EventManager::Subscribe<AnalyticsEvent>(this, [&told](const AnalyticsEvent& e) {
        std::string line = e.EventName;
        for (const auto& [key, value] : e.EventProperties)
            if (key.starts_with("boost") || key.starts_with("reason_") || key == "closeness")
                line += " " + Tarvik::ToText(value);
        for (const RewardItemInfo& reward : e.Rewards) line += " +" + std::to_string(reward.Value);
        told.push_back(line);
    });
    EventManager::Fire(LevelStarted{LevelId("Daybreak", 0), {BoosterType::NoOvercook}, 1, false});
    EventManager::Fire(Booster_Activated{BoosterType::Waiter});
    for (const bool isAway : {true, false, true, false}) Game.SetPaused(isAway);
    Serve({"Egg"});
    EventManager::Fire(Booster_Activated{BoosterType::AdditionalTime});
    EventManager::Fire(Level_LastChanceBoosterUsed{LevelLimitType::nonLimit, BoosterType::AdditionalTime});
    EventManager::Fire(Booster_Activated{BoosterType::AdTime});
    LevelProcessManager::Instance()->LeaveLevel(true);
    Game.SetPaused(true);
    // The numbers of `level_quit` and `level_won`: how near the goal is in percent, the uses of each booster,
    // their sum, and the uses before the level, in it and for a last chance.
    EXPECT_THAT(told, testing::ElementsAre("level_start 1 1", "level_quit 0 1 1 2 1 1 0 ClosedApp",
                                           "level_won 100 1 1 1 1 4 1 1 2 +50 +2 +3"));
}

TEST_F(OfLevels, LostAgainstTheClockTellTheStatisticsHowLongTheyWere) {
    Play("type='dish' count='2'>", 1, "time='20s'");
    std::string told;
    EventManager::Subscribe<AnalyticsEvent>(this, [&told](const AnalyticsEvent& e) {
        for (const auto& [key, value] : e.EventProperties)
            if (key == "balance_timer") told += e.EventName + " " + Tarvik::ToText(value) + "; ";
    });
    const LevelId level("Daybreak", 0);
    EventManager::Fire(LevelStarted{level, {}, 1, false});
    Run(21);
    EXPECT_EQ(TimesRunOut, 1);
    LevelProcessManager::Instance()->StartCompleteLevel(false);
    EventManager::Fire(LevelStarted{level, {}, 1, false});
    // A lost round of the strike event fires StrikeLevelLost instead of LevelFinished.
    EventManager::Fire(StrikeLevelLost{Ends.front()});
    EXPECT_EQ(told, "level_losed 20; level_losed 20; ");
}

TEST_F(OfLevels, WhoWinsCanLeaveEvenWhenTheRewardFails) {
    HasSeats = false;
    Play("type='dish' count='1'>");
    Serve({"Egg"});
    auto publisher = std::make_unique<Services::LocalPublisher>();
    Engine::Ref<Engine::Object> bridge = Engine::Object::Create("Publisher");
    bridge->Add<VelkManager>();
    publisher.reset();  // so that the level's result can't be reported
    Engine::ConsoleCapture console;
    LevelProcessManager::Instance()->StartCompleteLevel(false);
    EXPECT_GT(console.Count(Engine::ConsoleLevel::Error), 0);
    EXPECT_TRUE(LevelProcessManager::Instance()->IsWinLevel());
    EXPECT_FALSE(LevelProcessManager::Instance()->IsLevelActive());
    EXPECT_FALSE(GameState::Instance().IsUnsaveMode());
    bridge->Destroy();
    Run(3);
    EXPECT_TRUE(Windows().HasActiveWindow<WinWindow>());
}

// ---- The next try

TEST_F(OfLevels, AReplayLeavesTheRunningLevelBehind) {
    Play("type='dish' count='1'>", 1, "time='20s'");
    const LevelId level("Daybreak", 0);
    LevelController& levels = GameState::Instance().Get<LevelController>();
    Engine::Ref<LevelProcessManager> old = LevelProcessManager::Instance();
    Services::LocalPublisher publisher;
    Engine::Ref<VelkManager> bridge = &Engine::Object::Create("Publisher")->Add<VelkManager>();
    bridge->SceneName = "Daybreak";
    {
        Engine::ConsoleCapture console;
        levels.StartLevel(level, {BoosterType::DoubleIncome});
        EXPECT_TRUE(console.Has("Can't use booster 'DoubleIncome' to start level Daybreak,0"));
    }
    EXPECT_EQ(Texts(publisher),
              "pay_token_change change_token=0\n"
              "um_plus_game_level game_level=1_Daybreak_1 game_status=0\n"
              "level_started level=1_Daybreak_1\n");
    bridge->Owner().Destroy();
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    for (int i = 0; i < 500 && loading.LoadingInProcess(); ++i) Game.Frame(0.02f);
    EXPECT_FALSE(old);
    ASSERT_TRUE(LevelProcessManager::Instance());
    EXPECT_TRUE(LevelProcessManager::Instance()->IsLevelActive());
    EXPECT_TRUE(levels.ActiveBoosters.empty());
    EXPECT_TRUE(Ends.empty());
    EXPECT_EQ(GameState::Instance().Get<ProgressController>().GetLevelTryCount(level), 1);
    RunDownTo(10);
    EXPECT_EQ(TimesRunOut, 0);
}

TEST_F(OfLevels, TheNextLevelIsOfferedUntilAllAreWon) {
    Play("type='dish' count='1'>");
    const LevelController& levels = GameState::Instance().Get<LevelController>();
    std::string offers;
    for (int index = 0; index < 2; ++index) {
        offers += levels.CanContinueOnWin() ? "yes " : "no ";
        GameState::Instance().Get<ProgressController>().FinishLevel(
            {"Daybreak", index}, true, LevelFinishReason::LevelWon, LevelLimitType::nonLimit, {});
        offers += levels.CanContinueOnWin() ? "yes " : "no ";
    }
    EXPECT_EQ(offers, "no yes yes no ");
    EXPECT_TRUE(levels.CanContinueOnWin({"Daybreak", 0, LevelHandlerType::Prestige}));
    EXPECT_FALSE(levels.CanContinueOnWin({"", 0}));
}

// ---- The combo

TEST_F(OfLevels, QuickServicePaysMoreAndMore) {
    ComboFrom = "1";
    Play("type='money' count='100'>");
    for (int i = 0; i < 4; ++i) {
        Serve({"Salt"});
        Run(1);
    }
    EXPECT_EQ(Combo, "5 10 20 5 ");
    EXPECT_EQ(LevelProcessManager::Instance()->EarnedMoney(), 40);
    PauseController::Instance()->PauseBy(*this);
    for (int i = 0; i < 60; ++i) Game.Frame(1);
    PauseController::Instance()->UnpauseBy(*this);
    Serve({"Salt"});
    Run(10);
    Serve({"Salt"});
    EXPECT_EQ(Combo, "5 10 20 5 10 0 5 ");
}

TEST_F(OfLevels, TheComboComesWithItsLevel) {
    Play("type='dish' count='2'>");
    Serve({"Egg"});
    EXPECT_EQ(Combo, "");
}

// ---- Costs of a start

namespace {

struct OfLevelStarts : RestaurantGame {
    const LevelId Level{"Daybreak", 0};
    static constexpr auto Bought = BoosterType::DoubleIncome, FromLesson = BoosterType::NoOvercook,
                          FromAdvert = BoosterType::InstantCooking;

    void SetUp() override {
        RestaurantGame::SetUp();
        Configs = {{"Configs/Main/DefsConfig.xml",
                    "<root><energy max_energy='20' add_energy_time='10m' add_energy_amount='1' "
                    "level_start_cost='5'/></root>"}};
    }
    static std::string Owned() {
        const BoostersController& boosters = GameState::Instance().Get<BoostersController>();
        return std::to_string(GameState::Instance().Get<EnergyController>().EnergyAmount()) + " energy, " +
               std::to_string(boosters.GetBoosterAmount(Bought)) + " bought, " +
               std::to_string(boosters.GetTutorialPartsAmount(FromLesson)) + " of a lesson, " +
               Engine::EnumName(boosters.AvailablePreLevelAdBooster());
    }
    void Start() {
        BoostersController& boosters = GameState::Instance().Get<BoostersController>();
        boosters.SetBoosterPartsAmount(Bought, 2, "test");
        boosters.AddBoostersForTutorial(FromLesson, 1);
        boosters.SetPreLevelAdBooster(FromAdvert, Level);
        EXPECT_EQ(Owned(), All);
        GameState::Instance().Get<LevelController>().StartLevel(Level, {Bought, FromLesson});
        EXPECT_EQ(Owned(), Paid);
    }
    static int32_t Tries() {
        return GameState::Instance().Get<ProgressController>().GetLevelTryCount({"Daybreak", 0});
    }
    const std::string All = "20 energy, 2 bought, 1 of a lesson, InstantCooking",
                      Paid = "15 energy, 1 bought, 0 of a lesson, None";
};

}  // namespace

TEST_F(OfLevelStarts, IsGivenBackWhenTheKitchenCanNotBeOpened) {
    OpenRoom("");
    Engine::ConsoleCapture console;
    Start();
    const LoadingService& loading = BrothwickContext::Instance().LoadingService();
    for (int i = 0; i < 500 && loading.LoadingInProcess(); ++i) Game.Frame(0.02f);
    EXPECT_TRUE(console.Has("Kitchen_Daybreak is missing"));
    EXPECT_EQ(Owned(), All);
    EXPECT_EQ(Tries(), 0);
    const LevelController& levels = GameState::Instance().Get<LevelController>();
    EXPECT_TRUE(levels.ActiveBoosters.empty());
    EXPECT_FALSE(levels.CurLevelId.IsValid());
}

TEST_F(OfLevelStarts, IsGivenBackWhenTheGameIsKilledOnTheWay) {
    OpenKitchen("");
    Start();
    Game.Frame(0.02f);
    GameState::Instance().Reload();
    EXPECT_EQ(Owned(), All);
    EXPECT_EQ(Tries(), 0);

    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    for (int i = 0; i < 500 && loading.LoadingInProcess(); ++i) Game.Frame(0.02f);
    Start();
    for (int i = 0; i < 500 && loading.LoadingInProcess(); ++i) Game.Frame(0.02f);
    GameState::Instance().Reload();
    EXPECT_EQ(Owned(), Paid) << "the level had begun";
    EXPECT_EQ(Tries(), 1);
}
