#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/time/TimeController.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/energy/EnergyWindow.h"
#include "game/publisher/VelkManager.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/RestaurantGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Tarvik::TimeDelta;

namespace {

constexpr const char* Config =
    "<root><energy max_energy='20' add_energy_time='10m' add_energy_amount='1' level_start_cost='5'>"
    "<energy_package name='Small' energy_amount='3' price='8' ads='true'/>"
    "<energy_package name='Full' energy_amount='20' price='20'/></energy></root>";

EnergyController& Energy() {
    return GameState::Instance().Get<EnergyController>();
}

struct OfEnergy : PlainGame, Engine::Referable {
    std::string Told;

    void SetUp() override {
        ShipConfig("Main/DefsConfig", Config);
        GameState::TryCreate();
        Tarvik::EventManager::Subscribe<EnergyChanged>(this, &OfEnergy::OnChange);
    }
    void OnChange(const EnergyChanged& e) {
        Told += (e.ChangeAmount < 0 ? "" : "+") + std::to_string(e.ChangeAmount) + "=" +
                std::to_string(e.Energy) + " ";
    }
    static void Pass(int minutes) { GameState::Instance().Get<TimeController>().AddMinutes(minutes); }
    void Have(int amount) {
        Energy().AddEnergyAmount(amount - Energy().EnergyAmount(), false, false, 0);
        Told.clear();
    }
};

}  // namespace

TEST_F(OfEnergy, ANewPlayerHasAllAndGetsItOnce) {
    EXPECT_EQ(Energy().EnergyAmount(), 20);
    Energy().TrySpendEnergy();
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_EQ(Energy().EnergyAmount(), 15);
    Have(4);
    Energy().TrySpendEnergy();
    EXPECT_EQ(Told, "") << "four are not enough for a level";
    EXPECT_FALSE(Energy().CanStartLevel());
}

TEST_F(OfEnergy, ComesBackWithTheTimeThatWasMissed) {
    struct Case {
        const char* What;
        int Had, Minutes, Has, NextInMinutes;
        const char* Told;
    };
    for (const Case& c : {Case{"nothing is due", 3, 9, 3, 1, ""},
                          {"four steps, and the fifth is half done", 3, 45, 7, 5, "+4=7 "},
                          {"two of four find room", 18, 40, 20, 0, "+4=20 "},
                          {"a package gave more than the maximum", 25, 10, 25, 0, "+1=25 "},
                          {"a year away", 0, 525600, 20, 0, "+52560=20 "}}) {
        Have(c.Had);
        Energy().StartDelivery();
        Pass(c.Minutes);
        Energy().CompleteDelivery();
        EXPECT_EQ(Energy().EnergyAmount(), c.Has) << c.What;
        EXPECT_EQ(std::lround(Energy().GetDeliveryTimeDelta().Minutes()), c.NextInMinutes) << c.What;
        EXPECT_EQ(Told, c.Told) << c.What;
    }
}

TEST_F(OfEnergy, WithoutEndCostsNothingAndAddsUp) {
    Have(2);
    Energy().AddEndlessEnergy(TimeDelta::FromMin(30));
    Energy().AddEndlessEnergy(TimeDelta::FromMin(30));
    EXPECT_EQ(std::lround(Energy().GetEndlessEnergyDelta().Minutes()), 60);
    Told.clear();
    Energy().TrySpendEnergy();
    EXPECT_EQ(Told, "");
    Pass(90);
    EXPECT_FALSE(Energy().IsEndlessEnergy());
    // The new minutes count from now, not from the old end, which was half an hour ago.
    Energy().AddEndlessEnergy(TimeDelta::FromMin(10));
    EXPECT_EQ(std::lround(Energy().GetEndlessEnergyDelta().Minutes()), 10);
}

TEST_F(OfEnergy, AStepWithoutLengthIsRefused) {
    ShipConfig("Main/DefsConfig", "<root><energy max_energy='5' add_energy_amount='1'/></root>");
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    Have(1);
    Energy().StartDelivery();
    Pass(1);
    Energy().CompleteDelivery();
    EXPECT_LE(Energy().EnergyAmount(), 5);
    EXPECT_TRUE(Console.Has("energy"));
}

// ---- A game that is killed while it buys ---------------------------------------------------------------

// Buys three units of energy for eight gems again and again: the energy must always match the gems paid.
static void BuyForEver(KilledGame& seen) {
    ShipConfig("Main/DefsConfig", Config);
    GameState& state = GameState::Instance();
    state.Get<DefsController>().TryRefreshConfig();
    static Engine::Referable owner;
    state.ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), &owner);
    EnergyManager energy;
    while (true) {
        const int32_t gems = state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
        const int32_t first = state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
        // The very first round stores the energy that the player begins with, plus 1, as the number of coins.
        if (first == 0) {
            const UnsaveGroup together;
            state.Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 1 + Energy().EnergyAmount(),
                                                        "test");
            state.Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 800000 - gems, "test");
            state.Save(true);
            continue;
        }
        const int32_t bought = (800000 - gems) / 8 * 3;
        if (Energy().EnergyAmount() != first - 1 + bought) seen.Fault = 1 + bought;
        energy.TryBuyPackage(energy.GetEnergyPackage("Small"), false);
        ++seen.Rounds;
    }
}

TEST(AKilledGame, NeitherLosesNorDoublesEnergy) {
    TempFolder folder;
    KilledGame::Repeat(100, folder.Path, BuyForEver);
}

// A newer config may lack the package by the time the advert ends.
using EnergyPackages = RestaurantGame;
TEST_F(EnergyPackages, CountNoAdvertThatHasBroughtNothing) {
    const Engine::ConsoleCapture missing;
    Services::LocalPublisher publisher;
    Configs = {{"Configs/Main/DefsConfig.xml", Config}};
    OpenRoom(
        "",
        "Package + EnergyPackageView package=Small BuyByHard=Buy BuyByAds=Watch Price=Price "
        "Amount=Amount AdsLeft=Left Reward=Gift CounterIcon=Icon\n"
        "  Buy size=100 + Image + ImageWrapper + Button + ButtonWrapper + HardPriceButtonView Image=Buy\n"
        "  Watch size=100 + Image + Button + ButtonWrapper\n"
        "  Price + Text + TextWrapper\n  Amount + Text + TextWrapper\n  Left + Text + TextWrapper\n"
        "  Gift + FlyingRewardBehaviour\n  Icon\n");
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    const auto package = Find("Package")->Get<EnergyPackageView>();
    package->Init({});
    Run(0.1f);
    const auto watch = [&](const char* name) {
        package->Name = name;
        package->BuyEnergyByAds->Button()->Clicked.Fire();
        Run(0.1f);
        return package->AdCount - VelkManager::Instance()->BrainCloudData.EnergyAdCount;
    };
    EXPECT_EQ(watch("Gone"), 0);
    EXPECT_EQ(watch("Small"), 1);
}
