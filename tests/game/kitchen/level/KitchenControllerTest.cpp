#include "game/kitchen/level/KitchenController.h"

#include <gtest/gtest.h>

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "game/core/configs/Configs.h"
#include "game/core/version/VersionUtility.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/visitors/VisitorsConfig.h"
#include "game/room/improvements/ImprovementsConfig.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;

namespace {

struct KitchenControllerTest : PlainGame {
    void SetUp() override {
        GameState::TryCreate();
        ShipKitchen("Harbour", R"(
            <upgrades>
                <upgrade name="Soup"><level food_price="5"/><level food_price="7" cook_time="1m 5s"/></upgrade>
                <upgrade name="Plate"><level/></upgrade>
            </upgrades>
            <machines><machine name="Pot" upgrade="Soup"/></machines>
            <foods><food name="Soup" upgrade="Soup" machine="Pot"/><food name="Bread"/></foods>
            <aliases><alias name="Lunch"><food name="Soup"/><food name="Bread"/></alias></aliases>
            <levels>
                <level time="1m 30s" difficulty_grade="hard">
                    <target type="like" count="7">
                        <limit type="burn"/><limit type="nonLimit"/><limit type="visitor"/><limit type="burn"/>
                    </target>
                    <orders><order><alias value="Lunch"/><alias value="Lunch"/></order></orders>
                    <difficult_rewards><reward type="booster" name="TastyTime" value="3"/></difficult_rewards>
                </level>
                <level/>
            </levels>)");
        Console.Clear();
    }
    static KitchenController& Kitchens() { return GameState::Instance().Get<KitchenController>(); }
};

}  // namespace

TEST_F(KitchenControllerTest, ALevelIsReadWithAllItsParts) {
    auto level = Kitchens().GetLevelInfoById({"Harbour", 0});
    ASSERT_TRUE(level && level->TargetInfo);
    EXPECT_EQ(level->Id.ToString(), "Harbour,0");
    EXPECT_EQ(level->Time.Sec(), 90);
    EXPECT_EQ(level->Steps, -999);
    EXPECT_EQ(level->TargetInfo->Type, LevelTarget::like);
    EXPECT_EQ(level->TargetInfo->Limits, (std::vector{LevelLimitType::visitor, LevelLimitType::burn}));
    ASSERT_EQ(level->Orders.size(), 1u);
    EXPECT_EQ(level->Orders[0].Aliases, (std::vector<std::string>{"Lunch", "Lunch"}));
    ASSERT_EQ(level->DifficultRewards.size(), 1u);
    EXPECT_EQ(level->DifficultRewards[0].Type, RewardItemType::Booster);
    EXPECT_EQ(level->DifficultRewards[0].DifficultyGrade, DifficultyGrade::Hard);

    EXPECT_EQ(level, Kitchens().GetLevelInfoById({"Harbour", 0, LevelHandlerType::Prestige}));
    EXPECT_FALSE(Kitchens().GetLevelInfoById({"Harbour", 2}));
    EXPECT_FALSE(Kitchens().GetLevelInfoById({"Harbour", -1}));
    EXPECT_EQ(Kitchens().GetLevelsAmount("Harbour"), 2);
}

TEST_F(KitchenControllerTest, FindsWhatAKitchenIsMadeOf) {
    LevelId level("Harbour", 1);
    ASSERT_TRUE(Kitchens().GetFoodInfo("Soup", level));
    EXPECT_EQ(Kitchens().GetFoodInfo("Soup", level)->Machine, "Pot");
    EXPECT_EQ(Kitchens().GetFoodInfo("Bread", level)->Upgrade, "None");
    EXPECT_EQ(Kitchens().GetMachineInfo("Pot", level)->Upgrade, "Soup");
    EXPECT_EQ(Kitchens().GetAliasInfos(level)->at(0).Foods[1].Name, "Bread");
    auto upgrades = Kitchens().GetUpgradableUpgrades(level);
    ASSERT_EQ(upgrades.size(), 1u);
    EXPECT_EQ(upgrades[0]->Levels[1].CookingTime.Sec(), 65);
    EXPECT_TRUE(upgrades[0]->IsEfficiencyUpgrade());
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 0);
}

TEST_F(KitchenControllerTest, WhatIsMissingIsToldAndNothingElseHappens) {
    EXPECT_FALSE(Kitchens().GetFoodInfo("soup", {"Harbour", 0}));
    EXPECT_TRUE(Console.Has("can't get food info by name soup : food not found"));
    EXPECT_FALSE(Kitchens().GetUpgradesInfo(LevelId::Empty));
    EXPECT_TRUE(Console.Has("KitchenController.GetUpgradesInfos: can't get food infos: input is invalid"));
    for (const char* name : {"Nowhere", "../Harbour", "x/../Harbour"}) {
        Console.Clear();
        EXPECT_EQ(Kitchens().GetLevelsAmount(name), 0);
        EXPECT_TRUE(Console.Has(std::string("KitchenBalanceConfig for '") + name + "' failed!"));
    }
}

TEST_F(KitchenControllerTest, AnUpgradeWithoutLevelsIsRefused) {
    ShipKitchen("Harbour",
                "<upgrades><upgrade name='Nothing'/><upgrade name='Plate'><level/></upgrade></upgrades>");
    auto upgrades = Kitchens().GetUpgradesInfo({"Harbour", 0});
    ASSERT_TRUE(upgrades);
    EXPECT_FALSE(upgrades->GetUpgradeByName("Nothing"));
    EXPECT_TRUE(upgrades->GetUpgradeByName("Plate"));
    EXPECT_TRUE(Console.Has("upgrade 'Nothing' has no levels"));
}

TEST_F(KitchenControllerTest, RecordsOutliveAReload) {
    auto old = Kitchens().GetLevelInfoById({"Harbour", 0});
    ShipKitchen("Harbour", "<levels><level time='5s'/></levels>");
    EXPECT_EQ(old->Time.Sec(), 90);
    EXPECT_EQ(Kitchens().GetLevelInfoById({"Harbour", 0})->Time.Sec(), 5);
}

TEST_F(KitchenControllerTest, TheRosterSaysWhoComesWhere) {
    ShipConfig("Main/VisitorsConfig", R"(<root>
        <visitors><visitor name="Ann"/><visitor name="Bob" type="PremiumExternal" price="3"/></visitors>
        <restaurants_visitors max_visitors_per_restaurant="4">
            <restaurant name="Harbour"><visitor name="Bob"/><visitor name="Ann"/></restaurant>
        </restaurants_visitors></root>)");
    auto roster = Tarvik::IConfigsLoader::Current().GetLatest<VisitorsConfig>();
    ASSERT_TRUE(roster);
    EXPECT_EQ(*roster->VisitorsPerRestaurant.Find("Harbour"), (std::vector<std::string>{"Bob", "Ann"}));
    EXPECT_TRUE(roster->VisitorInfos[1].IsPremium());
    EXPECT_FALSE(roster->VisitorInfos[1].CanBuy());
}

TEST_F(PlainGame, WhatCantBePlayedWithGivesWayToWhatShips) {
    Engine::Device::Current().IsEditor = false;  // the editor reads only the shipped configs
    Configs::Use(Configs::Create());
    const std::pair<std::string, const char*> fromTheWeb[] = {
        {"VisitorsConfig.xml", "<root/>"},
        {"ImprovementsConfig_Harbour.xml", "<root/>"},
        {"KitchenBalanceConfig_Harbour.xml", "<root><kitchen name='Harbour'/></root>"},
        {"KitchenBalanceConfig_Garden.xml", "<root/>"}};
    std::string list;
    for (const auto& [name, text] : fromTheWeb) {
        Engine::FileSystem::Current().Write(Folder.Path + "/" + name, text);
        list += "<config name='" + name + "' crc32='0'/>";
    }
    Engine::FileSystem::Current().Write(
        Folder.Path + "/configs.xml",
        Engine::Format("<root client='{0}'>{1}</root>", VersionUtility::Client().ClientUniqueVer(), list));
    ShipConfig("Main/VisitorsConfig",
               "<root><restaurants_visitors><restaurant name='Harbour'>"
               "<visitor name='Bob'/></restaurant></restaurants_visitors></root>");
    ShipConfig("Room/ImprovementsConfig_Harbour",
               "<root><improvements><improvement name='Lamp'/></improvements></root>");
    auto& configs = Tarvik::IConfigsLoader::Current();
    EXPECT_EQ(configs.GetLatest<ImprovementsConfig>("Harbour")->ImprovementInfo.size(), 1u);
    EXPECT_TRUE(configs.GetLatest<VisitorsConfig>()->VisitorsPerRestaurant.Find("Harbour"));
    for (const char* kitchen : {"Harbour", "Garden"}) {
        ShipConfig(std::string("Balance/KitchenBalanceConfig_") + kitchen,
                   "<root><kitchen><levels><level/></levels></kitchen></root>");
        const auto balance = configs.GetLatest<KitchenBalanceConfig>(kitchen)->KitchenBalance;
        EXPECT_TRUE(balance && balance->Levels.size() == 1) << kitchen;
    }
}
