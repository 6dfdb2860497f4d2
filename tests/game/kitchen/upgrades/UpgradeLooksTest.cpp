/*
 * Opens a kitchen at several levels of the Pot upgrade and checks which objects show, where one of
 * them stands and when the effects of a new level play. Enter does the work: it raises the saved
 * level, then builds the scene again, so that its components read the new level as they start.
 */
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/upgrades/UpgradeLooks.h"
#include "game/messages/KitchenEvents.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfUpgradeLooks : RestaurantGame {
    int Effects = 0;

    void Enter(int level) {
        // The configs and the restaurant are set up on the first call. Later calls keep the saved
        // game, which lets a test see what is remembered between two visits.
        if (!GameState::HasInstance()) {
            Configs = {
                {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                 "<root><kitchen name='Daybreak'><upgrades><upgrade name='Pot'><level/><level/><level/>"
                 "<level/></upgrade><upgrade name='Oven' open_level='5'><level/></upgrade></upgrades>"
                 "<levels><level wait='30s' spawn='5s'><target type='dish' count='1'/><orders><order>"
                 "<alias value='Dish'/></order></orders></level></levels></kitchen></root>"}};
            CommonPrefabs = {{"Glow.template", "Glow + UpgradeEffectView\n"}};
            BeginRestaurant();
            Tarvik::EventManager::Subscribe<Kitchen_UpgradeEffect>(this, &OfUpgradeLooks::OnEffect);
        }
        // Deliveries can only raise the level, so a test has to ask for levels in rising order.
        while (Saved().GetUpgradeLevel("Pot", {"Daybreak", 0}) < level)
            Saved().CompleteDelivery("Pot", "Daybreak");
        // Reset after the deliveries, so that what is counted comes from opening the kitchen.
        Effects = 0;
        OpenKitchen(
            "From2 + UpgradeRequirement upgrade=Pot level=2\n"
            "Only2 + ConcreteUpgradeRequirement upgrade=Pot level=2\n"
            "Oven + UpgradeRequirement upgrade=Oven\n"
            "Lock + KitchenUpgradeLockView upgrade=Oven\n"
            "PotLock + KitchenUpgradeLockView upgrade=Pot\n"
            "Moved + UpgradePositionModifier upgrade=Pot positions=[1,0,0 2,0,0 3,0,0 4,0,0]\n"
            "New1 + UpgradeEffect upgrade=Pot levels=[1 2]\n"
            "New2 + UpgradeEffect upgrade=Pot levels=[1 2]");
        Game.Frame(0.02f);
    }
    void OnEffect() { ++Effects; }
    static UpgradesController& Saved() { return GameState::Instance().Get<UpgradesController>(); }
    static std::string There() {
        std::string names;
        // Asks for each object's own flag. Every name is followed by a space, the last one too.
        for (const char* name : {"From2", "Only2", "Oven", "Lock", "PotLock"})
            if (Find(std::string("GameLevel/") + name)->IsActiveSelf()) names += std::string(name) + " ";
        return names;
    }
};

}  // namespace

TEST_F(OfUpgradeLooks, ComeAndGoWithLevels) {
    struct Case {
        int Level;
        const char* There;
        int Effects;
    };
    // Level 1 comes twice: its two effects play on the first visit and not on the second. Level 3
    // is not in their list and plays none. The Oven stays locked throughout, as its level is never
    // raised.
    for (const Case& each : {Case{0, "Lock ", 0},
                             {1, "Lock ", 2},
                             {1, "Lock ", 0},
                             {2, "From2 Only2 Lock ", 2},
                             {3, "From2 Lock ", 0}}) {
        Enter(each.Level);
        EXPECT_EQ(There(), each.There) << each.Level;
        EXPECT_EQ(Effects, each.Effects) << each.Level;
        EXPECT_EQ(Find("GameLevel/New1")->Children().size(), each.Effects ? 1u : 0u);
        // The positions start at 1 for level 0, so level 3 stands at 4.
        EXPECT_EQ(Find("GameLevel/Moved")->LocalPosition().X, static_cast<float>(each.Level + 1));
    }
}

TEST_F(OfUpgradeLooks, KeepTheLastValueBeyondTheirList) {
    Enter(0);
    auto moved = Find("GameLevel/Moved")->Get<UpgradePositionModifier>();
    Engine::ConsoleCapture console;
    // Below the list the first position is used without a word; beyond it the last one is used and
    // a message is logged.
    moved->SetCurLevel(-1);
    EXPECT_EQ(moved->Owner().LocalPosition().X, 1);
    EXPECT_FALSE(console.Has("There is no offset"));
    moved->SetCurLevel(7);
    EXPECT_EQ(moved->Owner().LocalPosition().X, 4);
    EXPECT_TRUE(console.Has("There is no offset for level _currlevel;"));
}
