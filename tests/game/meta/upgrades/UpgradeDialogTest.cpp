#include <gmock/gmock.h>

#include <set>

#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradeDialogHandler.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;
using Event = UpgradeDialogEventType;

namespace {

// A restaurant in which most phrases are the name of the event that they are about.
struct OfUpgradeDialogs : RestaurantGame {
    Engine::Ref<UpgradeDialogHandler> Handler;
    Engine::ConsoleCapture Console;
    std::string Balance, Texts;  // in place of the made-up ones

    void SetUp() override {
        std::string dialogs, texts;
        for (const auto& [name, value] : Engine::TableOf<Event>().Rows) {
            if (name == "Unknown" || name == "TimeTabClick") continue;
            dialogs += "<upgrade_dialog event='" + name + "' upgrade_item='Soup'/>";
            if (name != "MoneyTabClick" && name != "PuzzleTabClick" && name != "ConcreteUpgradeItemClick")
                texts += "<group name='" + name + "'><text name='Text_0' text='" + name + "'/></group>";
        }
        dialogs += "<upgrade_dialog event='ConcreteUpgradeItemClick' upgrade_item='Pot'/>";
        texts +=
            "<group name='ConcreteUpgradeItemClick_Pot'><text name='Text_0' text='Shiny'/>"
            "<text name='Text_1' text='{Speed_now}, then {Speed_new}'/></group>"
            "<group name='MoneyTabClick'><text name='Text_0' text='One'/><text name='Text_1' text='Two'/>"
            "</group><group name='ConcreteUpgradeItemClick_Soup'>"
            "<text name='Text_0' text='{upgrade_name} {Cost_now} {Cost_new} {Speed_new}'/></group>"
            "<group name='PuzzleTabClick'><text name='Text_0' text='Same'/><text name='Text_1' text='Same'/>"
            "</group>";
        Configs = {
            {"Configs/Main/DefsConfig.xml", "<root><restaurant name='Daybreak'/></root>"},
            {"Configs/Room/DialogsConfig_Daybreak.xml",
             "<root><upgrade_dialogs>" + dialogs + "</upgrade_dialogs></root>"},
            {"Configs/Room/TasksConfig_Daybreak.xml",
             "<root><task_rewards><task_reward reward_name='puzzle_finished'>"
             "<reward type='Currency' name='Soft' value='70'/></task_reward></task_rewards></root>"},
            {"Configs/Locales/LocaleConfig_English.xml",
             !Texts.empty()
                 ? Texts
                 : "<root><group name='Restaurants'><group name='Common'><group name='UpgradeDialogs'>" +
                       texts +
                       "</group></group><group name='Daybreak'><group name='Upgrades'><text name='Soup' "
                       "text='Borscht'/>"
                       "</group><group name='UpgradeDialogs'><group name='UpgradeAll'>"
                       "<text name='Text_0' text='never'/></group></group></group></group></root>"},
            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
             !Balance.empty()
                 ? Balance
                 : "<root><kitchen name='Daybreak'><upgrades>"
                   "<upgrade name='Soup'><level food_price='5'/><level food_price='7'/></upgrade>"
                   "<upgrade name='Pot'><level cook_time='5s'/><level cook_time='3.9s'/><level "
                   "cook_time='3.2s'/></upgrade>"
                   "</upgrades><levels><level wait='30s' spawn='5s'><target type='dish' count='1'/>"
                   "<orders><order><alias "
                   "value='Dish'/></order></orders></level></levels></kitchen></root>"}};
        OpenRoom("Table",
                 "Talk + UpgradeDialogHandler DialogText=Words CharacterRoot=Root\n"
                 "  Words + Text + TextWrapper\n  Root");
        Handler = Find("Talk")->Get<UpgradeDialogHandler>();
        Handler->Init();
    }
    static UpgradeManager& Upgrades() { return *UpgradeManager::Instance(); }
    static UpgradeManager::Info Get(const char* name) { return Upgrades().GetUpgradeInfo(name); }
    std::string Said() const { return Handler->DialogText->Text()->GetText(); }
    std::string After(const auto& happening) {
        EventManager::Fire(happening);
        return Said();
    }
};

TEST_F(OfUpgradeDialogs, SayWhatFits) {
    using enum UpgradesGroup;
    const UpgradeManager::Info soup = Get("Soup"), pot = Get("Pot");
    EXPECT_EQ(After(UpgradeItem_TapLockItem{nullptr, pot}), "LockUpgradeItemClick");
    EXPECT_EQ(After(Upgrade_FilterTabSelected{Time}), "LockUpgradeItemClick")
        << "nothing is to be said there";
    EXPECT_EQ(After(UpgradeItem_Selected{nullptr, soup, false}), "Borscht 5 7 {Speed_new}");
    Upgrades().StartDelivery(pot);
    EXPECT_EQ(Said(), "DeliveredUpgradeItemClick");
    Upgrades().CompleteDelivery(pot, 0);
    EXPECT_EQ(Said(), "CompleteUpgradeMachine");
    Upgrades().CompleteDelivery(pot, 0);
    EXPECT_EQ(Said(), "UpgradeAllMachines");
    EXPECT_EQ(After(Upgrade_FilterTabSelected{Time}), "UpgradeAllMachines");
    Upgrades().CompleteDelivery(soup, 0);
    EXPECT_EQ(Said(), "UpgradeAllFoods");
    EXPECT_EQ(After(UpgradeItem_Selected{nullptr, soup, false}), "MaxUpgradeFood");
    EXPECT_EQ(After(UpgradeItem_Selected{nullptr, pot, false}), "MaxUpgradeMachine");
    EXPECT_EQ(After(UpgradeItem_Selected{nullptr, soup, true}), "MaxUpgradeMachine")
        << "not the player's tap";
    EXPECT_EQ(After(Upgrade_FilterTabSelected{Money}), "UpgradeAll");

    EXPECT_EQ(After(Upgrade_PuzzleTabSelected{false}), "Same");
    EXPECT_EQ(After(Upgrade_PuzzleTabSelected{false}), "Same") << "there are two that read alike";
    Upgrades().AddShown(UpgradeMark::PuzzleChunk, "Soup");
    EXPECT_EQ(After(Upgrade_CompleteChunksAnimation{}), "OpenPenultimatePuzzleChunk");
    Upgrades().AddShown(UpgradeMark::PuzzleChunk, "Pot");
    EXPECT_EQ(After(Upgrade_CompleteChunksAnimation{}), "PuzzleComplete");

    Handler->Enabled = false;
    EXPECT_EQ(After(UpgradeItem_TapLockItem{nullptr, pot}), "PuzzleComplete");
}

TEST_F(OfUpgradeDialogs, DoNotRepeatThemselves) {
    std::string last;
    for (int i = 0; i < 20; ++i) {
        const std::string said = After(Upgrade_FilterTabSelected{UpgradesGroup::Money});
        EXPECT_NE(said, last);
        last = said;
    }
    EXPECT_TRUE(last == "One" || last == "Two") << last;
}

TEST_F(OfUpgradeDialogs, PromiseNoSpeedThatReadsLikeTheOneNow) {
    const UpgradeManager::Info pot = Get("Pot");
    std::set<std::string> said;
    for (int i = 0; i < 10; ++i) said.insert(After(UpgradeItem_Selected{nullptr, pot, false}));
    EXPECT_THAT(said, testing::ElementsAre("5, then 3", "Shiny"));
    Upgrades().CompleteDelivery(pot, 0);
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(After(UpgradeItem_Selected{nullptr, pot, false}), "Shiny") << "3.9 and 3.2 s";
}

// The game's own restaurants, one after the other in the place of the first.
struct TheCook : OfUpgradeDialogs, testing::WithParamInterface<const char*> {
    void SetUp() override {
        const std::string balance = Engine::ReadFile("content/configs/Balance/KitchenBalanceConfig_" +
                                                     std::string(GetParam()) + ".xml");
        Balance = Engine::Replace(balance, GetParam(), "Daybreak");
        Texts = Engine::ReadFile("content/configs/Locales/LocaleConfig_English.xml");
        OfUpgradeDialogs::SetUp();
    }
};

TEST_P(TheCook, OnlyCallsFasterWhatHasBecomeFaster) {
    for (const UpgradeManager::Info& upgrade : Upgrades().GetUpgradesInfo()) {
        EventManager::Fire(UpgradeItem_Selected{nullptr, upgrade, true});
        for (int level = 1; level < upgrade->MaxLevel(); ++level) {
            Upgrades().CompleteDelivery(upgrade, 0);
            const auto seconds = [&](int at) {
                return upgrade->Levels[at].CookingTime.Span / Engine::TicksPerSecond;
            };
            for (int i = 0; i < 10; ++i) {
                EventManager::Fire(Upgrade_DeliveryComplete{upgrade, level, 0});
                if (Said().find("second") == std::string::npos) continue;
                EXPECT_LT(seconds(level), seconds(level - 1)) << upgrade->Name << ": " << Said();
                EXPECT_LT(seconds(level + 1), seconds(level)) << upgrade->Name << ": " << Said();
            }
        }
    }
}
INSTANTIATE_TEST_SUITE_P(Restaurants, TheCook,
                         testing::Values("Daybreak", "FrostBar", "GreenBowl", "SandTerrace", "Trattoria"));

TEST_F(OfUpgradeDialogs, GiveFiguresOnlyOfWhatIsShown) {
    EventManager::Fire(UpgradeItem_Selected{nullptr, Get("Soup"), false});
    for (int i = 0; i < 10; ++i) {
        Handler->SetupDialog(Event::ConcreteUpgradeItemClick, Get("Pot"));
        EXPECT_EQ(Said(), "Shiny");
    }
}

TEST_F(OfUpgradeDialogs, GoOnWithoutPicturesOrSpeaker) {
    const auto preview = Upgrades().GetPreviewAsync("Soup");
    const auto puzzle = Upgrades().GetUpgradesPuzzlePrefabAsync();
    const auto speaker = Handler->GetUpgradeDialogCharacter();
    Run(0.5f);
    EXPECT_FALSE(preview.Result());
    EXPECT_FALSE(puzzle.Result());
    EXPECT_FALSE(speaker.Result());
    EXPECT_TRUE(Console.Has("LoadUpgradesPuzzlePrefab failed"));
}

TEST_F(OfUpgradeDialogs, ThePuzzleIsRewardedOnce) {
    EXPECT_TRUE(Upgrades().TryShowPuzzleRewardWindow());
    EXPECT_FALSE(Upgrades().TryShowPuzzleRewardWindow());
    Run(0.5f);
    GameState::Instance().Reload();
    EXPECT_TRUE(
        GameState::Instance().Get<TasksController>().IsMilestoneRewarded("Daybreak", "puzzle_finished"));
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 70);
}

}  // namespace
