#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/TimeController.h"
#include "game/events/LevelEvents.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "tests/support/ShippedKitchen.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct OfUpgrades : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::ConsoleCapture Console;

    void SetUp() override {
        GameState::TryCreate();
        ShipKitchen("Harbour", R"(
            <upgrades>
                <upgrade name="Soup" open_level="1">
                    <level food_price="5"/><level food_price="7" recom_level="3"/><level food_price="9"/>
                </upgrade>
                <upgrade name="Pot"><level cook_time="5s"/><level cook_time="3s" recom_level="0"/></upgrade>
                <upgrade name="Plate"><level/></upgrade>
            </upgrades>
            <machines><machine name="SoupMachine" upgrade="Soup"/><machine name="Shelf"/></machines>
            <foods><food name="Soup_Ready" upgrade="Soup"/><food name="Bread"/></foods>
            <levels><level/><level/></levels>)");
    }
    static UpgradesController& Saved() { return GameState::Instance().UpgradesController(); }
    static void Upgrade(const char* name, int times) {
        for (int i = 0; i < times; ++i) Saved().CompleteDelivery(name, "Harbour");
    }
    static std::vector<std::string> Names(const UpgradeManager::Infos& infos) {
        std::vector<std::string> names;
        for (const auto& info : infos) names.push_back(info->Name);
        return names;
    }
};
using List = std::vector<std::string>;

}  // namespace

TEST_F(OfUpgrades, TheKitchenAsksForItsLevels) {
    UpgradeManager upgrades({"Harbour", 1});
    EXPECT_TRUE(upgrades.IsMachineOpened("SoupMachine"));
    EXPECT_FALSE(upgrades.IsMachineOpened("Shelf"));
    EXPECT_FALSE(UpgradeManager({"Harbour", 0}).IsMachineOpened("SoupMachine"));
    EXPECT_TRUE(UpgradeManager({"Harbour", 0, LevelHandlerType::Prestige}).IsMachineOpened("SoupMachine"));

    EXPECT_EQ(upgrades.GetCurrentUpgradeLevelInfo(FoodModel("Soup_Ready"))->FoodPrice, 5);
    EXPECT_FALSE(upgrades.GetCurrentUpgradeLevelInfo(FoodModel("Bread")));
    Upgrade("Soup", 5);  // one more than there are
    EXPECT_EQ(upgrades.GetCurrentUpgradeLevelInfo(FoodModel("Soup_Ready"))->FoodPrice, 9);
    EXPECT_EQ(upgrades.GetNextUpgradeLevelInfo(upgrades.GetUpgradeInfo("Soup"))->FoodPrice, 9);
    EXPECT_EQ(Saved().GetUpgradeLevel("Soup", {"Harbour", 0, LevelHandlerType::Strike}), 0);
}

TEST_F(OfUpgrades, WhatToBuyNextGoesWithTheProgress) {
    UpgradeManager upgrades({"Harbour", 0});
    EXPECT_EQ(Names(upgrades.GetUpgradesInfo(UpgradesGroup::Recommended)), List{"Pot"});
    EXPECT_EQ(Names(upgrades.GetUpgradesInfo(UpgradesGroup::Money)), List{"Soup"});
    EXPECT_TRUE(upgrades.CanShowUpgradeAttention());
    Upgrade("Pot", 1);
    EXPECT_FALSE(upgrades.HaveRecommendedUpgrades());
    EXPECT_TRUE(upgrades.IsAllUpgraded(UpgradesGroup::Time));
    EXPECT_FALSE(upgrades.IsAllUpgraded(UpgradesGroup::Money));
    Tarvik::EventManager::Fire(UpdateProgress{{"Harbour", 3}});
    EXPECT_EQ(Names(upgrades.GetUpgradesInfo(UpgradesGroup::Recommended)), List{"Soup"});
    Upgrade("Soup", 2);
    EXPECT_TRUE(upgrades.IsAllUpgraded(UpgradesGroup::None));
    EXPECT_FALSE(upgrades.IsEpisodeHasAllUpgrades("Harbour")) << "it was never begun";
}

TEST_F(OfUpgrades, TheirIconComesALevelAfterThem) {
    UpgradeManager upgrades({"Harbour", 0});
    for (int from : {0, 1, 2}) {
        ShipConfig("Main/DefsConfig", Engine::Format("<root><ftue><upgrades restaurant='Harbour' "
                                                     "from_level='{0}'/></ftue></root>",
                                                     from));
        GameState::Instance().DefsController().TryRefreshConfig();
        EXPECT_EQ(upgrades.AreUpgradesUnlocked(), from <= 1) << from;
        EXPECT_EQ(upgrades.ShowUpgradesIcon(), from == 0) << from;
    }
}

TEST_F(OfUpgrades, DeliveriesEndOneAfterTheOther) {
    const Engine::DateTime now = GameState::Instance().TimeController().InterpolatedTime();
    auto start = [&](const char* name, const char* restaurant, int seconds) {
        Saved().StartDelivery(name, restaurant, now + seconds * Engine::TicksPerSecond, now);
    };
    EXPECT_TRUE(Saved().GetNearestDeliveryTime().IsZero());
    start("Soup", "Harbour", 90);
    start("Pot", "Harbour", 30);
    start("Old", "Elsewhere", -5);
    EXPECT_EQ(Saved().GetNearestDeliveryTime().Sec(), 30);
    EXPECT_TRUE(Saved().GetNearestDeliveryTime("Elsewhere").IsZero());
    EXPECT_FALSE(Saved().IsCompleteDelivery("Old", "Elsewhere"));

    Saved().AddShown(UpgradeMark::UpgradeInRestaurant, "Pot", "Harbour");
    Saved().AddShown(UpgradeMark::UpgradeInRestaurant, "Pot", "Harbour");
    Saved().AddShown(UpgradeMark::UnlockInPuzzle, "Pot", "Harbour");
    EXPECT_EQ(Saved().GetShown(UpgradeMark::UpgradeInRestaurant, "Harbour"), List{"Pot"});
    Upgrade("Pot", 1);
    EXPECT_FALSE(Saved().IsShown(UpgradeMark::UpgradeInRestaurant, "Pot", "Harbour"));
    EXPECT_TRUE(Saved().IsShown(UpgradeMark::UnlockInPuzzle, "Pot", "Harbour"));

    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_EQ(Saved().GetUpgradeLevel("Pot", {"Harbour", 0}), 1);
    EXPECT_EQ(Saved().GetNearestDeliveryTime("Harbour").Sec(), 90);
    EXPECT_EQ(Saved().GetStartDeliveryTime("Soup", "Harbour"), now);
}
