#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/LevelEvents.h"
#include "game/publisher/VelkManager.h"
#include "tests/game/kitchen/balance/BalanceKitchen.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfDifficulty : BalanceKitchen {
    static constexpr const char* Levels = R"(
        <level steps="2"><target type="dish" count="5"/></level>
        <level steps="2" time="60s"><target type="dish" count="5"/></level>
        <level steps="30" difficulty_grade="SuperHard"><target type="dish" count="5"/></level>
        <level steps="2" override_difficulty="0.7"><target type="dish" count="5"/></level>
        <level><target type="dish" count="5"/></level>)";

    void SetUp() override {
        BalanceKitchen::SetUp();
        ShipLevels(Levels);
    }
    static float Start(int level, int attempt) {
        EventManager::Fire(LevelStarted{{"Harbour", level}, {}, attempt, false});
        return Balance().GetSettings({"Harbour", level}).Difficulty();
    }
    static void Finish(int level, int attempt, bool win = true,
                       LevelFinishReason reason = LevelFinishReason::LevelWon) {
        EventManager::Fire(
            LevelFinished{{"Harbour", level}, win, reason, attempt, LevelLimitType::nonLimit, {}});
    }
    static std::vector<float> History() {
        const AutobalanceState* state = Balance().GetState("Harbour");
        return state ? state->SavedDifficulty : std::vector<float>();
    }
};

}  // namespace

TEST_F(OfDifficulty, FollowsStepsAttemptsAndGrade) {
    const struct {
        int Level, Attempt;
        float Expected;
    } cases[] = {{0, 1, 0.6f}, {0, 3, 0.5f}, {1, 1, 0.55f}, {1, 3, 0.55f},
                 {2, 1, 1.2f}, {3, 1, 0.7f}, {4, 1, 0}};
    for (auto [level, attempt, expected] : cases)
        EXPECT_NEAR(Start(level, attempt), expected, 0.001f) << level << " " << attempt;
    EXPECT_EQ(Balance().GetSettings({"Harbour", 0, LevelHandlerType::Strike}).Difficulty(), 0.5f);
}

TEST_F(OfDifficulty, WonLevelsAreRemembered) {
    Start(0, 1);
    Finish(0, 1, false);
    Finish(0, 1, true, LevelFinishReason::Cheat);
    EventManager::Fire(Booster_Activated{BoosterType::TastyTime});
    Finish(0, 1);
    EXPECT_TRUE(History().empty());
    Finish(0, 2);
    ASSERT_EQ(History().size(), 1u);
    EXPECT_NEAR(History()[0], 0.55f, 0.001f);
    Start(0, 1);
    Finish(0, 1);
    EXPECT_NEAR(History()[1], 0.65f, 0.001f) << "0.55 was the average";
    for (int i = 0; i < 5; ++i) Finish(0, 1);
    EXPECT_EQ(History().size(), 3u);

    Balance().Cheat_SetDifficulty(0.1f, {"Harbour", 0});
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    ASSERT_EQ(History().size(), 4u);
    Finish(0, 1);
    EXPECT_NEAR(History().back(), 0.2f, 0.001f) << "who won it isn't a stranger after a kill";
    Balance().Cheat_SetDifficulty(0.2f, {"Harbour", 0});
    EXPECT_EQ(History(), (std::vector<float>{0.2f, 0.2f, 0.2f, 0.2f}));
    Balance().Cheat_SetDifficultyMode(DifficultyMode::Fixed);
    EXPECT_EQ(Start(0, 1), 0.2f);

    AutobalanceState fromBefore{{0.2f, 0.3f, 0.2f, 0.3f, 0.2f}};
    fromBefore.SaveDifficultyValue(0.7f, 2);
    EXPECT_EQ(fromBefore.SavedDifficulty, std::vector{0.7f}) << "what was won lately shows at once";
}

TEST_F(OfDifficulty, PrestigeLevelsHaveNumbersOfTheirOwn) {
    ShipLevels(Levels, "<autobalance saved_steps='3'/><autobalance_prestige saved_steps='2'/>");
    auto steps = [](LevelHandlerType type) {
        return Balance().GetAutobalanceInfo("Harbour", type)->MergedInfo->SavedSteps;
    };
    EXPECT_EQ(steps(LevelHandlerType::Prestige), 2);
    EXPECT_EQ(steps(LevelHandlerType::Normal), 3);
    EXPECT_EQ(Balance().GetAutobalanceInfo("Elsewhere", LevelHandlerType::Normal)->MergedInfo->SavedSteps, 4);
}

TEST_F(OfDifficulty, NothingIsKeptThatIsNoNumber) {
    ShipNumbers("saved_steps='4'");
    ShipLevels(Levels);
    EXPECT_EQ(Start(0, 1), 0.5f);
    Finish(0, 2);
    EXPECT_TRUE(History().empty());

    ShipNumbers("difficulty_min='0' difficulty_max='1' difficulty_step_size='0.05' saved_steps='4'");
    EXPECT_NEAR(Start(0, 1), 0.1f, 0.001f) << "nobody says where to begin";
    Finish(0, 2);
    ASSERT_EQ(History().size(), 1u);
    EXPECT_NEAR(History()[0], 0.05f, 0.001f);
}

TEST_F(OfDifficulty, UpgradesAreExpectedWhenTheyAreRecommended) {
    ShipKitchen("Harbour", R"(<upgrades><upgrade name="Soup" open_level="1">
        <level food_price="1"/><level food_price="2"/><level food_price="3" recom_level="3"/>
        <level food_price="4"/><level food_price="5" recom_level="7"/></upgrade></upgrades>
        <foods><food name="Soup" upgrade="Soup"/></foods>)");
    for (auto [level, price] : {std::pair{2, 1}, {5, 3}, {9, 5}})
        EXPECT_EQ(Balance().GetBalanceConfigProvider({"Harbour", level})->GetFoodPrice("Soup"), price)
            << level;
    auto config = Balance().GetBalanceConfigProvider({"Harbour", 0});
    EXPECT_FALSE(config->IsFoodUnlocked("Soup"));
    EXPECT_EQ(config->GetTotalUpgradeLevels("Nothing"), -1);
    EXPECT_EQ(config->GetAliasPrice("Nothing"), 0);
}

// ---- The difficulty score ----------------------------------------------------------------------------

TEST_F(OfDifficulty, TheScoreChangesNoLevelAtPresent) {
    DifficultyIntegralController& score = GameState::Instance().Get<DifficultyIntegralController>();
    score.IntegralChange(250, true);
    LevelTargetInfo target;
    target.Type = LevelTarget::money;
    target.Count = 1000;
    target.Limits = {LevelLimitType::burn};
    EXPECT_EQ(DifficultyDataUtil::GetDiffEffGoalNum(target), 1000);
    EXPECT_EQ(DifficultyDataUtil::GetDiffEffLimitsList(target), target.Limits);
    EXPECT_EQ(DifficultyDataUtil::GetDiffEffWaitSec(Tarvik::TimeDelta::FromSec(20)), 20);
    EXPECT_EQ(DifficultyEffect::GetEffect(Difficulty::DifficultyMode::SuperHard, score.CurInfo())
                  .GetGoalNum(target),
              1200);
}

TEST_F(OfDifficulty, TheScoreFollowsWinsAndLosses) {
    DifficultyIntegralController& score = GameState::Instance().Get<DifficultyIntegralController>();
    score.IntegralChange(110, true);
    for (int i = 0; i < 5; ++i) score.NotePass();  // four times 20, and 50 for the fifth win in a row
    EXPECT_EQ(score.CurIntegral(), 240);
    EXPECT_TRUE(score.CurInfo().LockSuperHard);
    EXPECT_GE(score.CurInfo().SpcLimitsList->size(), 2u);
    EXPECT_EQ(score.GetCurDifficultyMode(), Difficulty::DifficultyMode::SuperHard);
    score.NotePass();
    EXPECT_EQ(score.CurIntegral(), 0);
    EXPECT_FALSE(score.CurInfo().LockSuperHard);
    for (int i = 0; i < 3; ++i) score.NoteFail();
    EXPECT_EQ(score.CurIntegral(), -100);

    Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + 72 * Engine::TicksPerHour);
    EventManager::Fire(CrossDayEvent{true});
    EXPECT_EQ(score.CurIntegral(), -200);

    DifficultyIntegralInfo info;
    info.FailLowTime = 2;
    const auto easy = DifficultyEffect::GetEffect(Difficulty::DifficultyMode::SuperEasy, info);
    EXPECT_EQ(easy.PersonWaitTimePercent, 0);
    EXPECT_EQ(easy.ExtraFoodPrice, 4);
    std::vector<FoodModel> foods{FoodModel("Plate"), FoodModel("Bun"), FoodModel("Ham"), FoodModel("Oil")};
    easy.Simplify(foods);
    EXPECT_EQ(foods.size(), 2u);
}

TEST_F(OfDifficulty, RemoteTextsMayBeWrong) {
    DifficultyIntegralController& score = GameState::Instance().Get<DifficultyIntegralController>();
    EXPECT_TRUE(score.CheckIsOpen("Daybreak", 15));
    EXPECT_TRUE(score.InitRemoteCfgLimit("Daybreak/3/1,Harbour/0/1,Daybreak/9/1"));
    EXPECT_FALSE(score.CheckIsOpen("Daybreak", 8));
    EXPECT_TRUE(score.CheckIsOpen("Harbour", 0));
    EXPECT_FALSE(score.InitRemoteCfgLimit("Daybreak/x/1,Harbour/0/1"));
    EXPECT_FALSE(score.CheckIsOpen("Harbour", 0));
    EXPECT_FALSE(score.InitRemoteCfgIntegral("50/a/-50/-150"));
    score.IntegralChange(150, true);
    EXPECT_FALSE(score.IsCeilingIntegral());
    EXPECT_TRUE(score.InitRemoteCfgIntegral("50/150/-50/-150"));
    EXPECT_TRUE(score.IsCeilingIntegral());
    Difficulty::DifficultyConfig::Limits = {};
}

TEST_F(OfDifficulty, WithoutAPublisherTheGameAnswersInItsPlace) {
    using Difficulty::DifficultyConfig;
    const VelkManager& bridge = Engine::Object::Create("Publisher")->Add<VelkManager>();
    DifficultyIntegralController& score = GameState::Instance().Get<DifficultyIntegralController>();
    EXPECT_TRUE(score.InitRemoteCfgLimit(bridge.GetConfigValue(DifficultyConfig::SCKey_OpenLimit)));
    EXPECT_TRUE(score.InitRemoteCfgIntegral(bridge.GetConfigValue(DifficultyConfig::SCKey_Integral)));
}
