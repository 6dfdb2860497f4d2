#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/time/TimeController.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/meta/upgrades/windows/PuzzleEffects.h"
#include "game/meta/upgrades/windows/RoomUpgradeButtons.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/meta/upgrades/windows/UpgradesDeliveryWindow.h"
#include "game/meta/upgrades/windows/UpgradesWindow.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::TimeDelta;

namespace {

struct OfUpgradeWindows : RestaurantGame {
    void SetUp() override {
        const std::string level =
            "<level wait='30s' spawn='5s'><target type='dish' count='1'/>"
            "<orders><order><alias value='Dish'/></order></orders></level>";
        std::string upgrades;
        for (const char* food : {"Soup", "Bread", "Pie", "Tea", "Cake"})
            upgrades += Engine::Format(
                "<upgrade name='{0}'><level food_price='5'/><level food_price='7' "
                "price_soft='10' delivery_duration='100m'/></upgrade>",
                food);
        upgrades +=
            "<upgrade name='Pot' open_level='1'><level cook_time='5s'/><level cook_time='3s'/></upgrade>"
            "<upgrade name='Oven'><level cook_time='5s'/><level cook_time='3s'/></upgrade>";
        Configs = {{"Configs/Main/DefsConfig.xml", "<root><restaurant name='Daybreak'/></root>"},
                   {"Configs/Locales/LocaleConfig_English.xml",
                    "<root><group name='UI'><group name='Time'><text name='Seconds' text='{0}s'/></group>"
                    "</group></root>"},
                   {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                    "<root><kitchen name='Daybreak'><upgrades>" + upgrades + "</upgrades><levels>" + level +
                        level + "</levels></kitchen></root>"}};
        const std::string look = " size=90,90 + Image + Button + ButtonWrapper", button = look + "\n",
                          price = look + " + ImageWrapper + HardPriceButtonView Image=SpeedUpButton\n",
                          text = " + Text + TextWrapper\n";
        OpenRoom("Table",
                 "Sooner at=0,0 size=400,200 + UpgradeDeliveryButtons\n"
                 "  SpeedUpButton at=-100,0" +
                     price + "  AdSpeedupButton at=100,0" + button + "  AdCounterText" + text +
                     "  AdButtonText" + text + "  Free\n  Price\n    SpeedUpPriceText" + text +
                     "  AdTimer + TimerView Text=AdLeft\n    AdLeft + Text\n"
                     "Next anchor=bottom size=300,100 + UpgradeDeliveryUI ButtonWrapper=Next move=0,-500"
                     " + Image + Button + ButtonWrapper\n"
                     "  Timer + UpgradeDeliveryTimer Text=Left\n    Left" +
                     text + "  CheckMark\n  ProgressFill + Image\n");
    }

    static UpgradeManager& Upgrades() { return *UpgradeManager::Instance(); }
    static UpgradeManager::Info Get(const char* name) { return Upgrades().GetUpgradeInfo(name); }
    static void Pass(int minutes) { GameState::Instance().Get<TimeController>().AddMinutes(minutes); }
    static int32_t Gems() {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
    }
    static std::string Names(const UpgradeManager::Infos& infos) {
        std::string names;
        for (const auto& info : infos) names += info->Name + " ";
        return names;
    }
};

TEST(UpgradesOnTheirWay, CostLessAsTimePasses) {
    const std::pair<float, int32_t> prices[] = {{105.5f, 15}, {105, 14}, {100, 14}, {60, 10}, {30, 8},
                                                {10, 6},      {5, 3},    {1.5f, 3}, {1, 0},   {0, 0}};
    for (const auto& [minutes, price] : prices)
        EXPECT_EQ(GetSpeedUpPrice(TimeDelta::FromMin(minutes)), price) << minutes;
}

TEST_F(OfUpgradeWindows, AWaitIsEndedForThePriceOfThatMoment) {
    auto sooner = Find("Sooner")->Get<UpgradeDeliveryButtons>();
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 20 - Gems(), "test");

    Upgrades().StartDelivery(Get("Soup"));
    sooner->Setup(Get("Soup"));
    sooner->UpgradeSpeedUpShow(TimeDelta::FromMin(0.5f));  // the label is outdated and says "free"
    Tap("SpeedUpButton");
    EXPECT_EQ(Gems(), 6);

    Upgrades().StartDelivery(Get("Bread"));
    sooner->Setup(Get("Bread"));
    sooner->UpgradeSpeedUpShow(TimeDelta::FromMin(100));
    Run(1);
    Tap("SpeedUpButton");
    EXPECT_EQ(Gems(), 6) << "14 are asked for";

    Engine::ConsoleCapture noTexts;
    GameState::Instance().Reload();  // as after the game was killed
    EXPECT_EQ(Gems(), 6);
    UpgradesController& saved = GameState::Instance().Get<UpgradesController>();
    EXPECT_EQ(saved.GetUpgradeLevel("Soup", {"Daybreak", 0}), 1);
    EXPECT_EQ(saved.GetUpgradeLevel("Bread", {"Daybreak", 0}), 0);
    EXPECT_FALSE(saved.IsCompleteDelivery("Bread", "Daybreak"));
}

TEST_F(OfUpgradeWindows, APriceInThePlaceOfFreeWaitsUntilItCanHaveBeenSeen) {
    auto sooner = Find("Sooner")->Get<UpgradeDeliveryButtons>();
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 20 - Gems(), "test");
    Upgrades().StartDelivery(Get("Soup"));
    sooner->Setup(Get("Soup"));
    sooner->UpgradeSpeedUpShow(TimeDelta::FromMin(0.5f));
    Run(1);
    sooner->UpgradeSpeedUpShow(TimeDelta::FromMin(100));
    Tap("SpeedUpButton");
    EXPECT_EQ(Gems(), 20);
    Run(1);
    Tap("SpeedUpButton");
    EXPECT_EQ(Gems(), 6);
}

TEST_F(OfUpgradeWindows, ABoxHoldsThreeAndTheRestFollows) {
    for (const char* name : {"Soup", "Bread", "Pie", "Tea", "Cake"}) Upgrades().StartDelivery(Get(name));
    DeliveryQueue queue;
    queue.Init(Upgrades());
    EXPECT_FALSE(queue.HasDue());
    queue.AddDue(Get("Tea"));  // Upgrade_DeliveryTimerComplete comes again until the delivery is taken
    queue.AddDue(Get("Tea"));
    EXPECT_EQ(Names(queue.TakeBox()), "Tea ");
    EXPECT_FALSE(queue.IsExpected(Get("Tea")));

    Pass(101);
    Run(0.1f);
    queue.FindDue(Upgrades());
    EXPECT_EQ(queue.TakeBox().size(), 3u);
    EXPECT_TRUE(queue.HasDue());
    EXPECT_EQ(queue.TakeBox().size(), 1u);
    EXPECT_TRUE(queue.Deliverable().empty());
}

TEST_F(OfUpgradeWindows, TheRoomFollowsTheNearestDelivery) {
    auto next = Find("Next")->Get<UpgradeDeliveryUI>();
    EXPECT_FALSE(next->IsShown());
    Upgrades().StartDelivery(Get("Soup"));
    EXPECT_TRUE(next->IsShown());
    Pass(50);
    Run(0.1f);
    Upgrades().StartDelivery(Get("Bread"));
    EXPECT_EQ(next->GetDeliverableUpgrade()->Name, "Soup");
    EXPECT_NEAR(next->ProgressFill->Fill(), 0.5f, 0.01f);
    EXPECT_FALSE(next->CheckMark->IsActiveSelf());
    Pass(51);
    Run(1.2f);
    EXPECT_TRUE(next->CheckMark->IsActiveSelf());
    EXPECT_EQ(next->ProgressFill->Fill(), 1);
    Upgrades().CompleteDelivery(Get("Soup"), 0);
    EXPECT_FALSE(next->CheckMark->IsActiveSelf()) << "now it is the bread";
    Upgrades().CompleteDelivery(Get("Bread"), 0);
    EXPECT_FALSE(next->IsShown());
}

TEST_F(OfUpgradeWindows, WhatIsStillOnItsWayTakesASecondAtLeast) {
    const auto timer = Find("Next/Timer")->Get<UpgradeDeliveryTimer>();
    for (const auto& [seconds, shown] : {std::pair(58.2f, "59s"), {2, "2s"}, {0.3f, "1s"}}) {
        timer->UpdateTime(TimeDelta::FromSec(seconds));
        EXPECT_EQ(timer->Text->Text()->GetText(), shown);
    }
    timer->UpdateTime(TimeDelta::Zero);
    EXPECT_FALSE(timer->Owner().IsActiveSelf());
}

TEST_F(OfUpgradeWindows, TheWindowOpensWhereSomethingCanBeBought) {
    const UpgradeManager::Infos list = UpgradesChoice::GetList(Upgrades());
    EXPECT_EQ(Names(list), "Oven Soup Bread Pie Tea Cake Pot ")
        << "by the level that opens them, and machines before food";
    EXPECT_EQ(Names(Upgrades().GetUpgradesInfo()), "Soup Bread Pie Tea Cake Pot Oven ")
        << "the config's order";
    EXPECT_EQ(UpgradesChoice::GetGroup(Upgrades(), list), UpgradesGroup::Money);
    EXPECT_EQ(UpgradesChoice::GetItem(Upgrades(), list)->Index, 0u) << "the pot is still locked";
    Upgrades().StartDelivery(Get("Oven"));
    EXPECT_EQ(UpgradesChoice::GetItem(Upgrades(), list)->Index, 1u) << "the oven is on its way";
    for (const char* name : {"Soup", "Bread", "Pie", "Tea", "Cake"})
        Upgrades().CompleteDelivery(Get(name), 0);
    EXPECT_EQ(UpgradesChoice::GetGroup(Upgrades(), list), UpgradesGroup::Time) << "also while it comes";
    EXPECT_EQ(UpgradesChoice::GetItem(Upgrades(), list)->Index, 0u);
    Upgrades().CompleteDelivery(Get("Oven"), 0);
    EXPECT_EQ(UpgradesChoice::GetGroup(Upgrades(), list), UpgradesGroup::Money);
    const auto item = UpgradesChoice::GetItem(Upgrades(), list);
    EXPECT_EQ(item->Index, 0u);
    EXPECT_FALSE(item->CanBeBought);
    EXPECT_FALSE(UpgradesChoice::GetItem(Upgrades(), {}));
}

// ---- The puzzle's pictures

TEST(PuzzlePictures, SparksSweepFromEdgeToEdge) {
    using Effect = ParticleAssemblePuzzleEffect;
    const struct {
        float End, Middle, Width;
    } cases[] = {{-100, -100, 0}, {-90, -95, 10}, {0, -10, 20}, {110, 95, 10}, {120, 100, 0}};
    for (const auto& c : cases) {
        const Effect::Band band = Effect::BandAt(c.End, 200, 20);
        EXPECT_FLOAT_EQ(band.Middle(), c.Middle) << c.End;
        EXPECT_FLOAT_EQ(band.Width(), c.Width) << c.End;
    }
}

TEST(PuzzlePictures, APieceIsWhatLiesUnderIt) {
    Engine::Runtime game{{.Headless = true}};
    auto picture =
        Engine::Sprite::Whole(Engine::Texture::Create("picture", 400, 200, Engine::Texture::Format::Color));
    Engine::Ref<Engine::Object> whole = Engine::Object::Create("Whole");
    whole->SetSize({800, 400});  // twice the size of the sprite
    auto& image = whole->Add<Engine::Image>();
    image.SetSprite(picture);
    Engine::Ref<Engine::Object> piece = Engine::Object::Create("Piece");
    piece->SetSize({200, 200});
    piece->SetPosition({-300, 100, 0});
    EXPECT_EQ(PartialImage::FindPiece(*piece, image), (Engine::Rect{0, 100, 100, 100}));
    piece->SetPosition({380, -190, 0});
    EXPECT_EQ(PartialImage::FindPiece(*piece, image), (Engine::Rect{300, 0, 100, 100}))
        << "moved back inside";
}

}  // namespace
