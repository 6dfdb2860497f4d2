#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;

namespace {

struct OfUpgrades : PlainGame {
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
            <levels><level/><level/><level/><level/>
                <level difficulty_grade="Hard"><target type="dish"/></level></levels>)");
    }
    static UpgradesController& Saved() { return GameState::Instance().Get<UpgradesController>(); }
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
    Upgrade("Soup", 5);  // more levels than there are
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
    Tarvik::EventManager::Fire(UpdateProgress{{"Harbour", 4}});
    EXPECT_TRUE(upgrades.HaveRecommendedUpgrades());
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
        GameState::Instance().Get<DefsController>().TryRefreshConfig();
        EXPECT_EQ(upgrades.AreUpgradesUnlocked(), from <= 1) << from;
        EXPECT_EQ(upgrades.ShowUpgradesIcon(), from == 0) << from;
    }
}

TEST_F(OfUpgrades, DeliveriesEndOneAfterTheOther) {
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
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

// ---- Bought and delivered ----------------------------------------------------------------------------

namespace {

struct OfDeliveries : OfUpgrades, Engine::Referable {
    std::string Told;
    UpgradeManager* Upgrades = nullptr;

    void SetUp() override {
        OfUpgrades::SetUp();
        ShipConfig("Main/DefsConfig",
                   "<root><common upgrade_delivery_duration='10m' "
                   "upgrade_ad_skip_threshold='5m' soft_to_hard_coef='0.1'/></root>");
        GameState::Instance().Get<DefsController>().TryRefreshConfig();
        ShipKitchen("Harbour", R"(
            <upgrades>
                <upgrade name="Soup">
                    <level/>
                    <level food_price="9" price_soft="100" price_hard="5" recom_level="0" delivery_duration="2h"/>
                </upgrade>
                <upgrade name="Pot">
                    <level/>
                    <level cook_time="3s" price_soft="10" recom_level="0"/>
                    <level cook_time="2s" recom_level="0"/>
                </upgrade>
            </upgrades>
            <levels><level/></levels>)");
        auto& managers = GameState::Instance().ManagerResolver();
        managers.AddManager(std::make_unique<CurrencyManager>(), this);
        Upgrades = &managers.AddManager(std::make_unique<UpgradeManager>(LevelId("Harbour", 0), true), this);
        Tarvik::EventManager::Subscribe<Upgrade_DeliveryTick>(this, &OfDeliveries::OnTick);
        Tarvik::EventManager::Subscribe<Upgrade_DeliveryTimerComplete>(this, &OfDeliveries::OnDue);
        Tarvik::EventManager::Subscribe<Upgrade_DeliveryComplete>(this, &OfDeliveries::OnComplete);
    }
    void OnTick(const Upgrade_DeliveryTick& e) {
        Told += e.UpgradeName + "=" + std::to_string(int(e.TimeDelta.Minutes())) + " ";
    }
    void OnDue(const Upgrade_DeliveryTimerComplete& e) { Told += e.UpgradeInfo->Name + " due "; }
    void OnComplete(const Upgrade_DeliveryComplete& e) {
        Told += e.UpgradeInfo->Name + " done" + std::to_string(e.UpgradeLevel) + " ";
    }
    std::string TellAll() {
        Told.clear();
        Upgrades->CheckUpgradeDeliveryTimers();
        return Told;
    }
    UpgradeManager::Info Get(const char* name) const { return Upgrades->GetUpgradeInfo(name); }
    bool Buy(const char* name) {
        return Upgrades->TryBuyUpgrade(Get(name), Upgrades->GetUpgradePrice(Get(name)));
    }
    static void Pass(int minutes) { GameState::Instance().Get<TimeController>().AddMinutes(minutes); }
    static int32_t Has(CurrencyType type) {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(type);
    }
    static void Own(int32_t soft, int32_t hard) {
        for (auto [type, count] :
             {std::pair(CurrencyType::Soft, soft), std::pair(CurrencyType::Hard, hard)}) {
            GameState::Instance().Get<CurrencyController>().SpendCurrency(type, Has(type), "test");
            GameState::Instance().Get<CurrencyController>().AddCurrency(type, count, "test");
        }
    }
};

}  // namespace

TEST_F(OfDeliveries, CostAllOrNothing) {
    struct Case {
        int32_t Soft, Hard;
        bool IsBought;
        int32_t SoftLeft, HardLeft;
    };
    for (const Case& each : {Case{20, 50, false, 20, 50},
                             {500, 3, false, 500, 3},
                             {120, 7, true, 20, 2},
                             // In the last case, the soup is being delivered already.
                             {500, 50, false, 500, 50}}) {
        Own(each.Soft, each.Hard);
        EXPECT_EQ(Buy("Soup"), each.IsBought) << each.Soft;
        EXPECT_EQ(Has(CurrencyType::Soft), each.SoftLeft);
        EXPECT_EQ(Has(CurrencyType::Hard), each.HardLeft);
    }
    Own(20, 50);
    EXPECT_EQ(*Upgrades->GetConvertedUpgradePrice(Get("Soup")), CurrencyPrice(20, 13));
    GameState::Instance().Reload();  // the purchase has been saved already
    EXPECT_FALSE(Saved().IsCompleteDelivery("Soup", "Harbour"));
}

TEST_F(OfDeliveries, AreOfferedAsLongAsOneCanBePaid) {
    Own(5, 0);
    EXPECT_FALSE(Upgrades->HasAnyPurchasableRecommendedUpgrades()) << "the pot costs more";
    Own(200, 10);
    Upgrades->StartDelivery(Get("Soup"));
    EXPECT_TRUE(Upgrades->HasAnyPurchasableRecommendedUpgrades());
    Upgrades->StartDelivery(Get("Pot"));
    EXPECT_FALSE(Upgrades->HasAnyPurchasableRecommendedUpgrades()) << "nothing is left to buy";
}

TEST_F(OfDeliveries, AreToldUntilSomebodyTakesThem) {
    Upgrades->StartDelivery(Get("Soup"));
    Upgrades->StartDelivery(Get("Pot"));
    EXPECT_EQ(TellAll(), "Soup=120 Pot=10 ");
    EXPECT_EQ(Names(Upgrades->GetDeliverableUpgrades()), (List{"Pot", "Soup"}));
    Pass(10);
    EXPECT_EQ(TellAll(), "Soup=110 Pot=0 Pot due ");
    EXPECT_EQ(TellAll(), "Soup=110 Pot=0 Pot due ");
    Tarvik::EventManager::Fire(UpgradeItem_Selected{nullptr, Get("Soup"), false});
    Tarvik::EventManager::Fire(UpgradeItem_Selected{nullptr, Get("Pot"), false});
    EXPECT_EQ(TellAll(), "Soup=110 ");
    EXPECT_EQ(Upgrades->GetCurrentUpgradeLevel("Pot"), 1);
    EXPECT_EQ(Upgrades->GetCurrentUpgradeLevel("Soup"), 0);
}

TEST_F(OfDeliveries, ComeSoonerForAnAdvert) {
    Upgrades->StartDelivery(Get("Soup"));
    EXPECT_EQ(Upgrades->GetUpgradeAdSkipTime(Get("Soup")), 60);
    for (int left : {60, 30, 15, 7, 3}) {
        Told.clear();
        Upgrades->AdSpeedupOrCompleteDelivery("Soup");
        EXPECT_EQ(Told, "Soup=" + std::to_string(left) + " ");
    }
    EXPECT_TRUE(Upgrades->UpgradeInfoIsComplete(Get("Soup")));
    EXPECT_EQ(Upgrades->GetUpgradeAdSkipTime(Get("Soup")), 5);
    Told.clear();
    Upgrades->AdSpeedupOrCompleteDelivery("Soup");
    Upgrades->AdSpeedupOrCompleteDelivery("Soup");  // an advert that ends too late
    EXPECT_EQ(Told, "Soup done1 ");
    GameState::Instance().Reload();
    EXPECT_EQ(Saved().GetUpgradeLevel("Soup", {"Harbour", 0}), 1);
}

// Buys levels for a coin each. Each coin must have become a level, or be in the running delivery.
static void BuyForEver(KilledGame& seen) {
    std::string levels;
    for (int i = 0; i < 5000; ++i) levels += "<level price_soft='1' delivery_duration='1s'/>";
    ShipKitchen("Harbour", "<upgrades><upgrade name='Tower'>" + levels +
                               "</upgrade></upgrades><levels><level/></levels>");
    GameState& state = GameState::Instance();
    CurrencyController& wallet = state.Get<CurrencyController>();
    Engine::Referable owner;
    state.ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), &owner);
    UpgradeManager upgrades({"Harbour", 0}, true);
    const UpgradeManager::Info tower = upgrades.GetUpgradeInfo("Tower");
    if (wallet.GetCurrencyValue(CurrencyType::Prestige) == 0) {
        const UnsaveGroup first;
        wallet.AddCurrency(CurrencyType::Prestige, 1, "test");
        wallet.AddCurrency(CurrencyType::Soft, 5000 - wallet.GetCurrencyValue(CurrencyType::Soft), "test");
    }
    while (true) {
        const int32_t paid = 5000 - wallet.GetCurrencyValue(CurrencyType::Soft);
        const int32_t got = upgrades.GetCurrentUpgradeLevel("Tower") + !upgrades.IsCompleteDelivery("Tower");
        if (paid != got) seen.Fault = 1 + paid;
        if (!upgrades.IsCompleteDelivery("Tower")) upgrades.CompleteDelivery(tower, 0);
        upgrades.TryBuyUpgrade(tower, {1, 0});
        ++seen.Rounds;
    }
}

TEST(AKilledGame, HasPaidForWhatItGets) {
    TempFolder folder;
    KilledGame::Repeat(100, folder.Path, BuyForEver);
}
