/*
 * Drives level balancing from shipped XML to finished orders and guest spawns. Most tests ship
 * levels or numbers through the BalanceKitchen fixture, announce a start and read the resulting
 * AutobalanceManager. The rest call a single generator directly (density, orders or waves), so
 * that exact figures can be checked. The whole-level tests mostly check bounds and relations,
 * because the orders are drawn by chance. Levels and numbers have to be shipped before a start or
 * a config provider uses them.
 */
#include <set>

#include "framework/events/EventManager.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/generators/VisitorsWaveGenerator.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "tests/game/kitchen/balance/BalanceKitchen.h"

using namespace Zadodir;

namespace {

struct OfGenerators : BalanceKitchen {
    // The manager's constructor takes just the level, so the attempt number can reach the
    // balancing solely through the event. Fire it first, or the manager would be built without
    // knowing how often the player has tried.
    static AutobalanceManager Start(const LevelId& level, int attempt = 1) {
        Tarvik::EventManager::Fire(LevelStarted{level, {}, attempt, false});
        return AutobalanceManager(level);
    }
    // Holds the rules for a playable level, whatever its goal. ASSERT leaves just this helper, not
    // the calling test, so a caller that loops has to ask HasFatalFailure itself.
    static void Check(const AutobalanceManager& level, const std::string& which) {
        ASSERT_FALSE(level.Orders().empty()) << which;
        ASSERT_EQ(level.Orders().size(), level.Spawns().size()) << which;
        ASSERT_GT(level.Wait().Sec(), 0) << which;
        // A zero or infinite gap would let guests come all at once or not at all, so each gap must
        // be a finite number above 0.2 s.
        for (float spawn : level.Spawns())
            ASSERT_TRUE(std::isfinite(spawn) && spawn > 0.2f) << which << spawn;
        UpgradeManager upgrades(level.LevelId());
        auto config = Balance().GetBalanceConfigProvider(level.LevelId());
        // An order holds one to three dishes. Each dish must stand for at least one food, and its
        // foods and machines must be unlocked at this level, otherwise the player couldn't serve
        // it.
        for (const LevelOrderInfo& order : level.Orders()) {
            ASSERT_GE(order.Aliases.size(), 1u) << which;
            ASSERT_LE(order.Aliases.size(), 3u) << which;
            for (const std::string& dish : order.Aliases) {
                ASSERT_FALSE(config->GetFoodsForAlias(dish).empty()) << which << dish;
                for (const std::string& food : config->GetFoodsForAlias(dish))
                    ASSERT_TRUE(config->IsFoodUnlocked(food)) << which << food;
                for (const std::string& machine : config->GetAliasMachineNames(dish))
                    ASSERT_TRUE(upgrades.IsMachineOpened(machine)) << which << machine;
            }
        }
    }
    // Counts dishes rather than orders: orders of 1, 3 and 2 dishes give 6.
    static size_t Dishes(const AutobalanceManager& level) {
        size_t count = 0;
        for (const LevelOrderInfo& order : level.Orders()) count += order.Aliases.size();
        return count;
    }
};

}  // namespace

// The timer told beforehand must be the one the next start really uses, and asking twice must not
// draw a new one. The loop counter isn't passed to Start, so each start here is a first attempt
// and the differing lengths can't come from the attempt number.
TEST_F(OfGenerators, HowLongALevelLastsIsKnownBeforeItBegins) {
    ShipLevels("<level steps='0' time='60s'><target type='dish' count='12'/></level>");
    const LevelId level("Harbour", 0);
    std::set<float> lengths;
    for (int attempt = 1; attempt < 20; ++attempt) {
        const Tarvik::TimeDelta told = AutobalanceManager::TimerOfNext(level);
        EXPECT_EQ(AutobalanceManager::TimerOfNext(level), told);
        EXPECT_EQ(Start(level).Timer(), told);
        lengths.insert(told.Sec());
    }
    EXPECT_GT(lengths.size(), 1u) << "each has its own guests";
}

TEST_F(OfGenerators, AThousandLevelsCanAllBePlayed) {
    std::string levels;
    const char* targets[] = {"dish", "like", "money"};
    const char* more[] = {
        "", "wait='20s'", "spawn='4s'", "den_order='2.5'", "den_order='7'", "den_order='0.3'"};
    // Mixes the attributes by index. For i = 5 the level has steps 4, a 60 s clock, den_order 0.3
    // and a money goal of 60 + 20 * 5 = 160. The goal follows i / 2 and the clock i % 2, so each
    // kind of goal comes both with and without a clock. Steps run from -1 to 5, which includes a
    // value below zero.
    for (int i = 0; i < 36; ++i)
        levels += Engine::Format("<level steps='{0}' {1} {2}><target type='{3}' count='{4}'/></level>",
                                 i % 7 - 1, i % 2 ? "time='60s'" : "", more[i % 6], targets[i / 2 % 3],
                                 i / 2 % 3 == 2 ? 60 + 20 * i : 4 + i);
    ShipLevels(levels);
    Console.Clear();
    std::set<int> waves;
    for (int i = 0; i < 1000; ++i) {
        // 36 and 5 share no divisor, so in the course of the thousand starts each level is played
        // in both modes.
        const LevelId id("Harbour", i % 36,
                         i % 5 == 4 ? LevelHandlerType::Prestige : LevelHandlerType::Normal);
        // The attempt rises after each round of 36 levels and goes from 1 to 9, then starts again:
        // i = 400 gives 400 / 36 = 11, 11 % 9 = 2, attempt 3.
        const AutobalanceManager level = Start(id, 1 + i / 36 % 9);
        const std::string which = Engine::Format("{0}, attempt {1}: ", id.ToString(), 1 + i / 36 % 9);
        Check(level, which);
        // Without this the loop would go on after a failed Check and read results that may not be
        // there.
        if (HasFatalFailure()) return;
        auto info = GameState::Instance().Get<KitchenController>().GetLevelInfoById(id);
        // A level has a clock exactly when its config gives it one; balancing may change the
        // length but not add or remove the clock.
        EXPECT_EQ(level.Timer().IsZero(), info->Time.IsZero()) << which;
        const LevelParamsGeneratorResult& result = *level.LevelParamsGeneratorResult();
        // A money goal is compared with the prices plus the combo money. The other goals are
        // compared with the number of dishes, so a like goal also needs at least that many dishes.
        const int32_t reached = info->TargetInfo->Type == LevelTarget::money
                                    ? result.TotalPrice + result.TotalComboMoney
                                    : static_cast<int32_t>(Dishes(level));
        EXPECT_GE(reached, info->TargetInfo->Count) << which;
        waves.insert(level.LevelParamsGeneratorResult()->WaveType);
    }
    // The sets must be equal: each of the three wave types has to turn up, and no other.
    EXPECT_EQ(waves, (std::set<int>{1, 2, 3}));
}

// Even without numbers, without a goal or with an odd goal type, a start has to give a playable
// level and report errors instead of hanging or giving nothing.
TEST_F(OfGenerators, ConfigsWithHolesGiveLevelsThatEnd) {
    const std::string level = "<level steps='1'><target type='{0}' count='8'/></level>";
    for (const char* target : {"dish", "like", "money", "Unknown"}) {
        ShipNumbers("");
        ShipLevels(Engine::Format(level, target) + "<level/>");
        for (int index : {0, 1}) {
            // Errors of an earlier start would otherwise satisfy the count below.
            Console.Clear();
            Check(Start({"Harbour", index}, 4), target);
            EXPECT_GT(Console.Count(Engine::ConsoleLevel::Error), 0);
        }
    }
    // A kitchen without foods, a goal that is out of reach, and a level that doesn't exist.
    ShipKitchen("Harbour", "<levels>" + Engine::Format(level, "dish") + "</levels>");
    EXPECT_TRUE(Start({"Harbour", 0}).Orders().empty());
    // The loop above left the numbers empty, so the fixture's own are shipped again before the
    // next case.
    ShipNumbers(Numbers);
    ShipLevels("<level><target type='money' count='2000000000'/></level>");
    // Generation has to stop at a limit of its own here, since two thousand million coins would
    // take more orders than can be made.
    EXPECT_LE(Dishes(Start({"Harbour", 0})), 2000u);
    EXPECT_TRUE(Start({"Harbour", 99}).Orders().empty());
}

// Orders written in the config bypass the generators, so dishes, their order, the spawn gap, the
// clock and the waiting time come through unchanged.
TEST_F(OfGenerators, AWrittenLevelStaysAsItIs) {
    ShipLevels(R"(<level time="70s" wait="20s" spawn="4s"><target type="like" count="2"/><orders>
        <order><alias value="Soup"/></order><order><alias value="Pie"/><alias value="Soup"/></order>
        <order><alias value="Soup"/></order></orders></level>)");
    const AutobalanceManager level = Start({"Harbour", 0});
    EXPECT_FALSE(level.IsAutobalanceLevel());
    EXPECT_EQ(level.GetTargetGoalType(), LevelTarget::like);
    // The single written gap of 4 s is repeated for each of the three orders.
    EXPECT_EQ(level.Spawns(), (std::vector<float>{4, 4, 4}));
    EXPECT_EQ(level.Orders()[1].Aliases, (std::vector<std::string>{"Pie", "Soup"}));
    EXPECT_EQ(level.Timer().Sec(), 70);
    EXPECT_EQ(level.Wait().Sec(), 20);
    EXPECT_EQ(level.ComboCooldown().Sec(), 5);
    // Nothing was generated, so there is no result; code that reads it must check for this first.
    EXPECT_FALSE(level.LevelParamsGeneratorResult());
}

TEST_F(OfGenerators, DensityFollowsMachinesAndTaps) {
    ShipNumbers("a_tap_time='0.5' b_tap_time='0' min_timeperone='2' no_timer_coeff='0.5' focus_length='0'");
    ShipLevels("<level/><level/><level/><level/>");
    auto at = [](int level) {
        auto config = Balance().GetBalanceConfigProvider({"Harbour", level});
        return DenSecGenerator(*config).Generate(0);
    };
    // Two dishes share the pot, which makes 8 s for each. The taps for a dish take 1.5 s.
    EXPECT_NEAR(*at(0).AliasAmounts.Find("Soup"), 0.125f / 1.375f, 0.0001f);
    // Both dishes together: machines alone would allow 2 * 0.125 = 0.25 dishes a second. At 1.5 s
    // of taps for each dish, that adds 0.375 s of work to each second, so 0.25 / 1.375 = 0.182
    // remain.
    EXPECT_NEAR(at(0).DenSec, 0.182f, 0.0001f);
    // At level 2 the pies are unlocked, but their oven isn't.
    EXPECT_FALSE(at(2).AliasAmounts.Contains("Pie"));
    EXPECT_TRUE(at(3).AliasAmounts.Contains("Pie"));
}

TEST_F(OfGenerators, NewDishesAreOrderedMoreOften) {
    ShipNumbers("a_tap_time='0.5' focus_length='1' focus_ingredient='1.5' max_focus='0.6'");
    ShipLevels("<level/>");
    // Gives the share of pies after the focus divided by the share before it, so 1 means no focus.
    // The sums must agree, because the focus takes from other dishes what it gives to the pie.
    auto pies = [](int level) {
        auto config = Balance().GetBalanceConfigProvider({"Harbour", level});
        const DenSecGeneratorResult result = DenSecGenerator(*config).Generate(0);
        float now = 0, before = 0;
        for (const auto& [dish, amount] : result.AliasAmounts) now += amount;
        for (const auto& [dish, amount] : result.AliasAmountsRaw) before += amount;
        EXPECT_NEAR(now, before, 0.0001f) << "nobody cooks faster for that";
        return *result.AliasAmounts.Find("Pie") / *result.AliasAmountsRaw.Find("Pie");
    };
    EXPECT_NEAR(pies(5), 1.5f, 0.0001f);  // the second level of the pie's upgrade is recommended here
    // A focus_length of 1 covers one level, so the pie is back to its plain amount at the next.
    EXPECT_NEAR(pies(6), 1, 0.0001f);
    ShipNumbers("a_tap_time='0.5' focus_length='1' focus_ingredient='9' max_focus='0.6'");
    // The factor asks for nine times as many pies, but the limit on the focus keeps the gain below
    // three.
    EXPECT_LT(pies(5), 3);
}

TEST_F(OfGenerators, OrdersFitTheGoal) {
    ShipNumbers("order_queue_rand='1' likes_coeff='1.5' combo_max='1'");
    ShipLevels(
        R"(<level><target type="dish" count="10"/></level><level><target type="like" count="5"/></level>
                  <level><target type="money" count="100"/></level>)");
    // The density is set by hand, so this test depends on OrdersGenerator alone.
    DenSecGeneratorResult density;
    density.AliasAmounts.Set("Soup", 0.2f);
    density.AliasAmounts.Set("SoupAndBread", 0.1f);
    auto make = [&](int level, float combo = 0) {
        auto config = Balance().GetBalanceConfigProvider({"Harbour", level});
        OrdersGenerator generator(*config, 2, combo, density);
        return generator.Generate();
    };
    const OrdersGeneratorResult dishes = make(0);
    EXPECT_EQ(dishes.Orders.size(), 5u);
    size_t count = 0;
    for (const auto& order : dishes.Orders) count += order.Aliases.size();
    EXPECT_EQ(count, 10u);
    // Five likes times the coefficient 1.5 make 7.5, which is rounded up to 8 orders.
    EXPECT_EQ(make(1).Orders.size(), 8u);
    // Three dishes cost 12 + 12 + 16, and their combo pays 10 + 20 + 30.
    EXPECT_EQ(make(2, 1).TotalPrice, 40);
    // The prices and the combo, 40 + 60, meet the goal of 100 exactly. Without a combo the same
    // goal has to be met by prices alone.
    EXPECT_EQ(make(2, 1).TotalComboMoney, 60);
    EXPECT_EQ(make(2).TotalComboMoney, 0);
}

TEST_F(OfGenerators, WhoLosesOftenGetsEasierLevels) {
    ShipLevels(R"(<level steps="1" time="60s" spawn="6s"><target type="dish" count="12"/></level>
                  <level steps="1" time="60s"><target type="money" count="150"/></level>)");
    // Counts the orders of ten starts, since each start draws its orders by chance.
    const auto countOrders = [&](int attempt) {
        size_t count = 0;
        for (int i = 0; i < 10; ++i) count += Start({"Harbour", 0}, attempt).Orders().size();
        return count;
    };
    EXPECT_GT(countOrders(5), countOrders(1));
    // The 6 s in the config are a base, and the fifth attempt shortens them. More guests then come
    // within the same clock.
    EXPECT_LT(Start({"Harbour", 0}, 5).LevelParamsGeneratorResult()->Spawn, 6);
    EXPECT_NEAR(Start({"Harbour", 1}, 1).ComboCooldown().Sec(), 5, 0.01f);
    // The fifth attempt makes the cooldown half as long again: 5 * 1.5 = 7.5 s.
    EXPECT_NEAR(Start({"Harbour", 1}, 5).ComboCooldown().Sec(), 7.5f, 0.01f);
    EXPECT_EQ(Start({"Harbour", 1}, 2).LevelParamsGeneratorResult()->WaveType, 2);
}

TEST_F(OfGenerators, WavesFillTheClock) {
    ShipLevels("<level/>");
    auto config = Balance().GetBalanceConfigProvider({"Harbour", 0});
    VisitorsWaveGenerator waves(2, 0.5f, 4, *config);
    // The wave starts at the base gap of 4 s and speeds up, so no gap may be longer than the one
    // before it.
    waves.InitWave(9, true);
    EXPECT_NEAR(waves.GetSpawn(0), 4, 0.01f);
    for (size_t i = 1; i < 9; ++i) EXPECT_LE(waves.GetSpawn(i), waves.GetSpawn(i - 1));
    EXPECT_LT(waves.GetSpawn(8), 3.3f);
    // Nine gaps of about 4 s at most add up to about 36 s, so the wave has to be stretched to fill
    // a clock of 60 s, yet it must end before the clock does.
    waves.WaveNormalization(60, 4);
    EXPECT_LT(waves.FullWaveTime(), 60);
    EXPECT_GT(waves.FullWaveTime(), 50);
    // The wave has gaps 0 to 8. An index past its end gives the base gap instead of reading out of
    // range.
    EXPECT_EQ(waves.GetSpawn(9), 4);
}
