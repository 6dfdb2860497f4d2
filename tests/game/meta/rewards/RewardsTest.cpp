#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/room/tasks/TasksController.h"
#include "tests/support/KilledGame.h"

using namespace Zadodir;
using enum RewardItemType;

namespace {

struct OfRewards : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::ConsoleCapture Console;
    Engine::Referable Listener;

    void SetUp() override { GameState::TryCreate(); }
    static RewardsController& Rewards() { return GameState::Instance().Get<RewardsController>(); }
    static int32_t Soft() {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
    }
    // The rewards that are still due, such as "Currency Soft 150, Booster Waiter 3 bought".
    static std::string Due() {
        auto state = std::dynamic_pointer_cast<RewardsControllerState>(Rewards().Save());
        std::string text;
        for (const RewardItemInfo& due : state->RewardItemsData)
            text += (text.empty() ? "" : ", ") + Engine::EnumName(due.Type) + " " + due.Name + " " +
                    std::to_string(due.Value) + (due.Purchased ? " bought" : "");
        return text;
    }
    static std::string Texts(const RewardsController::Items& items) {
        std::string text;
        for (const auto& item : items) text += item->Name() + " " + std::to_string(item->Value()) + ";";
        return text;
    }
};

}  // namespace

TEST_F(OfRewards, AddUpByKindUntilTheyAreCredited) {
    Rewards().ReceiveRewards({{"Soft", Currency, 100}, {"Hard", Currency, 1}, {"Soft", Currency, 50}},
                             "test");
    RewardItemInfo bought{.Name = "Soft", .Type = Currency, .Value = 7, .Purchased = true};
    Rewards().ReceiveRewards({bought, {"odd", Unknown, 3}}, "test");
    EXPECT_EQ(Due(), "Currency Soft 150, Currency Hard 1, Currency Soft 7 bought");
    EXPECT_EQ(Soft(), 0);

    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    EXPECT_EQ(Texts(Rewards().ReceiveRewards(false)), "Soft 150;Hard 1;");
    EXPECT_EQ(Soft(), 150);
    EXPECT_FALSE(Rewards().HasUncollectedRewards(false));
    EXPECT_TRUE(Rewards().HasUncollectedRewards(true));
    EXPECT_EQ(Texts(Rewards().ReceiveRewards(false)), "");
    EXPECT_EQ(Texts(Rewards().ReceiveRewards(true)), "Soft 7;");
    EXPECT_EQ(Soft(), 157);
}

TEST_F(OfRewards, GoToThoseWhoKeepThem) {
    Rewards().ReceiveRewards({{"Daybreak", UpgradePoint, 2}, {"Farmer", Visitor, 0}}, "test");
    Rewards().ReceiveRewards(false);
    EXPECT_EQ(GameState::Instance().Get<TasksController>().GetTaskPoints("Daybreak"), 2);
    EXPECT_TRUE(GameState::Instance().Get<VisitorsController>().IsVisitorUnlocked("Farmer"));
}

// Experience for the blog can only be credited in a scene with a blog.
TEST_F(OfRewards, WhatCantBeCreditedStaysDue) {
    Rewards().ReceiveRewards({{"", BlogXp, 20}, {"Soft", Currency, 5}}, "test");
    for (int i = 0; i < 2; ++i) Rewards().ReceiveRewards(false);
    EXPECT_EQ(Due(), "BlogXp  20");
    EXPECT_EQ(Soft(), 5);
}

// Nobody can collect them here, so a window that waits for that would open without end.
TEST_F(OfRewards, OfKindsThatALaterVersionAddedWaitForIt) {
    auto kept = std::dynamic_pointer_cast<RewardsControllerState>(Rewards().Save());
    kept->RewardItemsData.push_back({"odd", Unknown, 3});
    EXPECT_FALSE(Rewards().HasUncollectedRewards(false));
    EXPECT_EQ(Due(), "Unknown odd 3");
}

TEST_F(OfRewards, WithNamesThatSayNothingAreDropped) {
    Rewards().ReceiveRewards({{"", Visitor, 1},
                              {"shells", Currency, 1},
                              {"Broom", Booster, 1},
                              {"Broom", EndlessBooster, 1},
                              {"", UpgradePoint, 1},
                              {"mirvette", Avatar, 1},
                              {"Soft", Currency, 5}},
                             "test");
    EXPECT_EQ(Texts(Rewards().ReceiveRewards(false)), "Soft 5;");
    EXPECT_EQ(Due(), "");
}

TEST_F(OfRewards, AreCreditedOnceThoughSomebodyAsksMeanwhile) {
    Tarvik::EventManager::Subscribe<CurrencyChanged>(
        &Listener, [](const CurrencyChanged&) { Rewards().ReceiveRewards(false); });
    Rewards().ReceiveRewards({{"Soft", Currency, 10}, {"Hard", Currency, 1}}, "test");
    Rewards().ReceiveRewards(false);
    EXPECT_EQ(Soft(), 10);
    EXPECT_EQ(Due(), "");
}

TEST_F(OfRewards, AnItemNeverChangesItsConfig) {
    const RewardItemInfo info{"", Energy, 10};
    auto item = RewardsController::ConvertRewardInfoToRewardItem(info);
    item->OverrideValue(3);
    EXPECT_EQ(item->ToString(), "Reward: (type: 'Energy', name: '', value: '3')");
    EXPECT_EQ(info.Value, 10);
    EXPECT_FALSE(RewardsController::ConvertRewardInfoToRewardItem({"x", Unknown, 1}));
    EXPECT_FALSE(RewardsController::ConvertRewardCurrency(*item));
}

// ---- A game that is killed while it pays -------------------------------------------------------------

// Earns a coin and a star in each round, which are credited together.
static void EarnForEver(KilledGame& seen) {
    GameState& state = GameState::Instance();
    while (true) {
        const int32_t coins = state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
        const int32_t stars = state.Get<TasksController>().GetTaskPoints("Daybreak");
        auto due = std::dynamic_pointer_cast<RewardsControllerState>(state.Get<RewardsController>().Save());
        const int32_t round = state.Get<CurrencyController>().GetCurrencyValue(CurrencyType::Hard);
        int32_t waiting = 0;
        for (const RewardItemInfo& info : due->RewardItemsData)
            if (info.Type == Currency) waiting = info.Value;
        if (coins != stars || coins + waiting != round) seen.Fault = 1 + round;
        {  // the gems count the rounds
            UnsaveGroup step;
            state.Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 1, "test");
            state.Get<RewardsController>().ReceiveRewards(
                {{"Soft", Currency, 1}, {"Daybreak", UpgradePoint, 1}}, "test");
        }
        state.Get<RewardsController>().ReceiveRewards(false);
        ++seen.Rounds;
    }
}

TEST(AKilledGame, NeitherLosesNorDoublesRewards) {
    TempFolder folder;
    KilledGame::Repeat(100, folder.Path, EarnForEver);
    Engine::Runtime game({.Headless = true, .DataFolder = folder.Path});
    Engine::ConsoleCapture quiet;
    GameState::TryCreate();
    EXPECT_GT(GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 50);
}
