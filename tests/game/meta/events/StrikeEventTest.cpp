#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/LevelController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"
#include "tests/support/Statistics.h"

using namespace Zadodir;
using enum StrikeEventStateEnum;

namespace {

StrikeEventController& Strike() {
    return GameState::Instance().Get<StrikeEventController>();
}

struct OfStrikes : PlainGame {
    Engine::DateTime Now;

    void SetUp() override {
        GameState::TryCreate();
        ShipKitchen(
            "Daybreak",
            "<upgrades><upgrade name='Pan' open_level='5'><level/><level recom_level='7'/><level "
            "recom_level='9'/></upgrade><upgrade name='Oven' open_level='2'><level/></upgrade></upgrades>"
            "<levels><level wait='30s' spawn='5s'/></levels>");
        GameState::Instance().Get<TimeController>().Update();
        Now = GameState::Instance().Get<TimeController>().InterpolatedTime();
        ShipEvents(Event("first"));
        Strike().UpdateEvent();
        Strike().CompleteIntroductionState();
    }
    std::string Event(const std::string& id, int startHour = -1, int endHour = 47) const {
        const auto text = [&](int hour) {
            return (Now + hour * Engine::TicksPerHour).ToText("yyyy-MM-dd HH-mm");
        };
        return "<event event_id='" + id + "' balance_id='" + id + "' start_time='" + text(startHour) +
               "' end_time='" + text(endHour) +
               "'><rewards><reward type='Currency' name='Hard' value='9'/></rewards></event>";
    }
    static void ShipEvents(const std::string& events) {
        const std::string level =
            "<level><level wait='{0}s'/><upgrades><upgrade name='Pan' value='{0}'/></upgrades></level>";
        std::string levels;
        for (int i = 0; i < 3; ++i) levels += Engine::Format(level, i);
        std::string balances;
        for (const char* id : {"first", "second"})
            balances += std::string("<balance balance_id='") + id + "' episode='Daybreak'><level_info>" +
                        levels + "</level_info></balance>";
        ShipConfig("Events/StrikeEventConfig", "<root min_level='0'><events>" + events +
                                                   "</events><balances>" + balances + "</balances></root>");
        Strike().TryRefreshConfig();
    }
    static void PassHours(int hours) {
        GameState::Instance().Get<TimeController>().AddHours(hours);
        GameState::Instance().Get<TimeController>().Update();
        Strike().UpdateEvent();
    }
    static void Begin() {
        Strike().OnLevelStarted();
        Strike().OnLevelOpened();
    }
    static void End(bool won) {
        Strike().OnLevelLeft();
        if (won) Strike().SetIncreaseProgressState();
        Strike().TryUpdateProgress();
    }
    static void Win(int levels) {
        for (int i = 0; i < levels; ++i) Begin(), End(true);
    }
    static StrikeEventStateEnum StateNow() {
        return Strike().GetCurrentEventState() ? Strike().GetCurrentEventState()->CurrentState : Completed;
    }
    static int32_t Due() {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            sum += item->Value();
        return sum;
    }
    static void Restart() {
        ASSERT_TRUE(GameState::Instance().Save(true));
        GameState::Instance().Reload();
    }
};

}  // namespace

TEST_F(OfStrikes, AFullChainIsPaidOnceAlsoAfterItsTime) {
    Win(2);
    EXPECT_EQ(StateNow(), Active);
    EXPECT_EQ(Strike().GetCurrentLevel(), LevelId("Strike_Daybreak", 2, LevelHandlerType::Strike));
    EXPECT_FALSE(Strike().ApplyReward());
    Win(1);
    EXPECT_EQ(Strike().LastProgress, 2) << "the scene shows what is new";
    PassHours(100);
    EXPECT_EQ(StateNow(), RewardPending);
    EXPECT_FALSE(Strike().TryFinishEvent());
    Restart();
    EXPECT_TRUE(Strike().ApplyReward());
    EXPECT_FALSE(Strike().ApplyReward());
    Restart();
    EXPECT_EQ(Due(), 9);
    PassHours(-100);
    EXPECT_EQ(StateNow(), Completed) << "it doesn't begin again";
}

TEST_F(OfStrikes, WhoClosesTheGameInALevelHasLostIt) {
    Win(2);
    Begin();
    Restart();
    EXPECT_EQ(Strike().CurrentProgress(), 0);
    EXPECT_EQ(Strike().AttemptCount(), 2);
    EXPECT_EQ(Strike().LastProgress, 2);
    EXPECT_EQ(StateNow(), Active);
}

TEST_F(OfStrikes, ALimitBrokenBehindTheGoalLosesTheLevelAfterAll) {
    LevelController& levels = GameState::Instance().Get<LevelController>();
    const auto reachGoal = [&] { levels.NoteWin({.Level = levels.CurLevelId}); };
    Win(1);
    for (const bool isMended : {true, false}) {
        SCOPED_TRACE(isMended);
        levels.CurLevelId = Strike().GetCurrentLevel();
        Begin();
        reachGoal();
        levels.TakeBackWin();
        EXPECT_FALSE(levels.IsWinNoted()) << "a game that is killed now hasn't won";
        if (isMended) reachGoal();
        levels.FinishLevel(isMended, {}, LevelFinishReason::LevelLost, LevelLimitType::burn);
        Strike().TryUpdateProgress();
        EXPECT_EQ(Strike().CurrentProgress(), isMended ? 2 : 0);
    }
}

TEST_F(OfStrikes, ALevelBegunInTimeCounts) {
    Win(2);
    Begin();
    PassHours(48);
    EXPECT_EQ(StateNow(), ProgressReset) << "the end waits";
    End(true);
    PassHours(0);
    EXPECT_EQ(StateNow(), RewardPending);
}

TEST_F(OfStrikes, AfterItsTimeAnUnfinishedChainIsOverAndTheNextEventStarts) {
    ShipEvents(Event("first") + Event("second", 47, 90));
    Win(1);
    Begin();
    PassHours(48);
    End(false);
    PassHours(0);
    EXPECT_EQ(StateNow(), EndNoReward);
    EXPECT_FALSE(Strike().CanStartEvent());
    PassHours(0);
    PassHours(0);
    EXPECT_EQ(StateNow(), Introduction);
    EXPECT_EQ(Strike().GetCurrentEventState()->EventId, "second");
}

TEST_F(OfStrikes, TheEncoreIsInAnotherKitchenForThoseWhoKnowIt) {
    ShipKitchen("Harbour", "<levels><level/></levels>");
    ShipConfig("Main/DefsConfig", "<root><restaurant name='Daybreak'/><restaurant name='Harbour'/></root>");
    GameState::Instance().TryRefreshConfigs();
    const auto balance = [](const std::string& id, const std::string& restaurant) {
        return "<balance balance_id='" + id + "' episode='" + restaurant +
               "'><level_info><level/></level_info></balance>";
    };
    ShipConfig("Events/StrikeEventConfig", "<root><events>" + Event("first") + Event("away") + Event("home") +
                                               "</events><balances>" + balance("first", "Daybreak") +
                                               balance("away", "Harbour") + balance("home", "Daybreak") +
                                               "</balances></root>");
    Strike().TryRefreshConfig();
    const auto afterPrize = [] {
        Win(StrikeEventController::UsualLevels);
        EXPECT_TRUE(Strike().ApplyReward());
        Strike().UpdateEvent();
        Strike().CompleteIntroductionState();
        return Strike().GetCurrentEventState() ? Strike().GetCurrentEventState()->EventId : "none";
    };
    EXPECT_EQ(afterPrize(), "home");
    GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Harbour");
    GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode("Harbour");
    EXPECT_EQ(afterPrize(), "away");
    EXPECT_EQ(afterPrize(), "none");
}

// The event's introduction is repeated for players who were away for long. A new player must not count as one
// of them.
TEST_F(OfStrikes, NobodyWasLongAwayBeforeTheVeryFirstRun) {
    EXPECT_EQ(GameState::Instance().Get<TimeController>().DaysFromLastLogin(), 0);
}

TEST_F(OfStrikes, AnEventThatTheConfigNoLongerListsGoesOnAndIsPaid) {
    Win(1);
    ShipEvents(Event("second", 47, 90));
    Win(2);
    PassHours(48);
    EXPECT_EQ(StateNow(), RewardPending);
    EXPECT_TRUE(Strike().ApplyReward());
    EXPECT_EQ(Due(), 9);
    PassHours(0);
    EXPECT_EQ(StateNow(), Introduction);

    ShipConfig("Events/StrikeEventConfig", "<root min_level='0'/>");
    Strike().TryRefreshConfig();
    PassHours(0);
    EXPECT_EQ(StateNow(), EndNoReward) << "it has no kitchen any more";
}

TEST_F(OfStrikes, ItsKitchenLendsWhatTheLevelSays) {
    const KitchenController& kitchens = GameState::Instance().Get<KitchenController>();
    const auto upgrade = [&](const char* name) {
        return *kitchens.GetUpgradesInfo(Strike().GetCurrentLevel())->GetUpgradeByName(name);
    };
    EXPECT_EQ(kitchens.TryGetKitchenConfig(Strike().GetCurrentLevel())->Levels.size(), 3u);
    EXPECT_EQ(upgrade("Pan").OpenLevel, 0);
    EXPECT_EQ(upgrade("Oven").OpenLevel, 999);
    Win(2);
    const std::vector<UpgradeLevelInfo> levels = upgrade("Pan").Levels;
    EXPECT_EQ(levels[1].RecommendationLevel, 1);
    EXPECT_EQ(levels[2].RecommendationLevel, 2);
    EXPECT_EQ(
        GameState::Instance().Get<UpgradesController>().GetUpgradeLevel("Pan", Strike().GetCurrentLevel()),
        2);
    EXPECT_EQ(kitchens.GetUpgradesInfo({"Daybreak", 0})->GetUpgradeByName("Pan")->OpenLevel, 5)
        << "the restaurant's own stays as it is";
}

TEST_F(OfStrikes, AKitchenThatCannotBeOpenedCostsNothing) {
    Win(1);
    const int32_t energy = GameState::Instance().Get<EnergyController>().EnergyAmount();
    GameState::Instance().Get<LevelController>().StartLevel(Strike().GetCurrentLevel(), {});
    EXPECT_EQ(GameState::Instance().Get<EnergyController>().EnergyAmount(), energy);
    EXPECT_EQ(StateNow(), Active);
    PassHours(48);
    EXPECT_EQ(StateNow(), EndNoReward) << "and the event doesn't wait for it";
}

TEST_F(OfStrikes, OnlyStatisticsHearOfALostRound) {
    std::string heard;
    Tarvik::EventManager::Subscribe<LevelFinished>(&Strike(),
                                                   [&](const LevelFinished&) { heard += "finished "; });
    Tarvik::EventManager::Subscribe<StrikeLevelLost>(&Strike(), [&](const StrikeLevelLost& e) {
        heard += Engine::EnumName(e.End.FinishReason) + " " + Engine::EnumName(e.End.LimitLossReason);
    });
    Begin();
    StrikeLevelProcessor().FinishLevel(Strike().GetCurrentLevel(), false, LevelFinishReason::LevelLost, {},
                                       LevelLimitType::burn);
    EXPECT_EQ(heard, "LevelLost burn");
}

TEST_F(OfStrikes, StatisticsHearOfItsStartItsRoundsAndItsPrize) {
    const Services::LocalPublisher publisher;
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    Strike().FinishEvent();
    ShipEvents(Event("second"));
    Strike().UpdateEvent();
    Strike().CompleteIntroductionState();
    EXPECT_FALSE(StrikeEventManager(false).TryReceiveReward());
    Win(1);
    Begin();
    End(false);
    Win(3);
    EXPECT_TRUE(Strike().ApplyReward());
    EXPECT_EQ(Heard(publisher),
              "activity_qualifid Strike\n"
              "game_awards second 1_0 0\n"
              "game_activity Strike 1_1\n"
              "game_activity Strike 1_0\n"
              "game_activity Strike 1_1\n"
              "game_activity Strike 1_2\n"
              "game_activity Strike 1_3\n"
              "game_awards Strike 1_3 1\n");
}
