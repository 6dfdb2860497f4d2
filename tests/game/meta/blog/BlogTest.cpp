#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "game/ads/AdType.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTaskTargets.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/room/improvements/ImprovementController.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedRandom.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using enum BlogTaskType;

namespace {

constexpr const char* Levels =
    "<levels>"
    "<level max_xp='150'><sub_level level_percent='50'><rewards><reward type='Currency' name='Soft' "
    "value='4'/>"
    "</rewards></sub_level></level>"
    "<level max_xp='100'>"
    "<sub_level level_percent='100'><rewards><reward type='Currency' name='Soft' "
    "value='2'/></rewards></sub_level>"
    "<sub_level level_percent='50'><rewards><reward type='Currency' name='Soft' "
    "value='1'/></rewards></sub_level>"
    "</level></levels>";

std::string Pool(int index, int count, const char* tasks, const char* rewards, int copies = 1) {
    return Engine::Format(
        "<pool index='{0}' tasks_count='{1}' "
        "task_copies_count='{2}'><tasks>{3}</tasks><rewards>{4}</rewards></pool>",
        index, count, copies, tasks, rewards);
}

BlogController& Blog() {
    return GameState::Instance().Get<BlogController>();
}
int32_t Money(CurrencyType type) {
    return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(type);
}

void Configure(const std::string& parts) {
    ShipConfig("Main/BlogConfig", "<root>" + parts + "</root>");
    Blog().TryRefreshConfig();
}

void OpenHarbour() {
    ShipConfig("Main/DefsConfig",
               "<root><restaurant name='Harbour'/><features blog='true'/><unlocks><unlock unlocked_after='0'>"
               "<episode value='Harbour'/></unlock></unlocks></root>");
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    ShipKitchen("Harbour",
                "<upgrades><upgrade name='Soup' open_level='0'><level/></upgrade>"
                "<upgrade name='Fish' open_level='2'><level/></upgrade></upgrades>"
                "<foods><food name='Soup' upgrade='Soup'/><food name='Fish' upgrade='Fish'/></foods>"
                "<aliases><alias name='Soup00'><food name='Soup'/></alias>"
                "<alias name='Soup01'><food name='Soup'/></alias>"
                "<alias name='Stew'><food name='Soup'/><food name='Fish'/></alias>"
                "<alias name='Air'><food name='Soup'/></alias></aliases>"
                "<levels><level/><level/><level/><level/></levels>");
    GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Harbour");
}

struct OfTheBlog : PlainGame, Engine::Referable {
    void SetUp() override {
        GameState::TryCreate();
        OpenHarbour();
    }
    void TearDown() override { GameState::Instance().ManagerResolver().ClearAllManagers(); }

    BlogManager& Open(const std::string& parts, bool tryGenerateTasks = true) {
        Configure(parts);
        auto& managers = GameState::Instance().ManagerResolver();
        managers.AddManager(std::make_unique<CurrencyManager>(), this);
        managers.AddManager(std::make_unique<AdvertisementManager>(), this);
        BlogManager& blog = managers.AddManager(std::make_unique<BlogManager>(), this);
        blog.Init(tryGenerateTasks);
        return blog;
    }
    static void Reload() {
        ASSERT_TRUE(GameState::Instance().Save(true));
        GameState::Instance().Reload();
    }
    void Run(float seconds) {
        for (int i = 0; i < seconds * 10; ++i) Game.Frame(0.1f);
    }
    static const BlogController::Task& Daily(size_t slot = 0) { return Blog().ActiveDailyTasks().at(slot); }
    // The tasks with their progress, such as "PlayLevels 3/5, -, WinLevels 0/2". A free slot is "-".
    static std::string Texts(const BlogController::Tasks& tasks) {
        std::string text;
        for (const auto& task : tasks)
            text += (text.empty() ? "" : ", ") +
                    (task ? Engine::Format("{0} {1}/{2}", Engine::EnumName(task->TaskType), task->Progress,
                                           task->MaxProgress)
                          : "-");
        return text;
    }
};

}  // namespace

// ---- Levels ------------------------------------------------------------------------------------------

TEST_F(OfTheBlog, ExperienceGoesOnLevelByLevel) {
    BlogProgressSubManager& progress = *Open(Levels).ProgressManager();
    struct Case {
        const char* What;
        float At, Left, Add, Is, Remains;
    };
    for (const Case& c : {Case{"within a level", 0, 0, 50, 50, 0},
                          {"into the next", 0, 0, 120, 100 + 20 / 1.5f, 0},
                          {"exactly to its end", 50, 0, 50, 100, 0},
                          {"over the last one", 180, 0, 100, 200, 70},
                          {"over all at once", 0, 0, 1000, 200, 750},
                          {"beyond the last one", 200, 5, 10, 200, 15},
                          {"and back", 100 + 20 / 1.5f, 0, -40, 80, 0},
                          {"back from what is left", 200, 10, -4, 200, 6},
                          {"and further", 200, 10, -40, 180, 0},
                          {"never below the first", 10, 0, -40, 0, 0},
                          {"nothing comes of nothing", 0, 0, -5, 0, 0}}) {
        Blog().SetProgress(BlogLevelId(c.At));
        Blog().ClearRemainingBlogXp();
        Blog().AddRemainingBlogXp(c.Left);
        progress.AddBlogXp(c.Add);
        EXPECT_NEAR(Blog().CurrentLevelId().FullPercent, c.Is, 0.001) << c.What;
        EXPECT_NEAR(Blog().RemainingBlogXp(), c.Remains, 0.01) << c.What;
    }
    Blog().ResetBlogProgress();
    {
        const UnsaveGroup quick;
        for (int i = 0; i < 250; ++i) progress.AddBlogXp(1);
    }
    EXPECT_EQ(Blog().CurrentLevelId().FullPercent, 200);
    // The remaining experience is used when there are more levels.
    progress.AddBlogXp(30);
    Configure("<levels><level max_xp='100'/><level max_xp='150'/><level max_xp='300'/></levels>");
    progress.TryAllocateBlogXp();
    EXPECT_NEAR(Blog().CurrentLevelId().FullPercent, 210, 0.001);
    EXPECT_EQ(Blog().RemainingBlogXp(), 0);
}

TEST_F(OfTheBlog, GiftsOnTheWayAreGivenOnceThePlayerSawThem) {
    Engine::Ref<BlogProgressSubManager> progress = Open(Levels).ProgressManager();
    progress->AddBlogXp(49);
    EXPECT_FALSE(progress->IsAttention());
    progress->AddBlogXp(126);  // the middle of the second level
    EXPECT_TRUE(progress->IsAttention());
    Reload();
    progress = Open(Levels).ProgressManager();
    EXPECT_TRUE(progress->IsAttention()) << "still owed at the next start";
    EXPECT_FALSE(GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false));
    progress->OnBlogProgressShown();
    progress->OnBlogProgressShown();
    EXPECT_FALSE(progress->IsAttention());
    Reload();  // the game restarts before a window has shown the rewards
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Soft), 1 + 2 + 4);
}

TEST_F(OfTheBlog, OpensWithEnoughLevels) {
    Configure("");
    ShipConfig("Main/BlogConfig",
               "<root min_level='2'><blog_reward_places><blog_reward_place type='EpisodeLevels'><rewards>"
               "<reward type='BlogXp' value='4'/></rewards></blog_reward_place></blog_reward_places></root>");
    Blog().TryRefreshConfig();
    std::string told;
    Blog().OnAvailabilityChanged.Subscribe(this, [&](bool is) { told += is ? "open " : "closed "; });
    for (const int level : {0, 1, 2, 3, 1}) {
        GameState::Instance().Get<ProgressController>().Cheat_SetLevel({"Harbour", level});
        Blog().UpdateAvailability();
        EXPECT_EQ(Blog().GetRewardsForPlace(BlogRewardPlaceType::EpisodeLevels).size(), level >= 2 ? 1 : 0);
    }
    EXPECT_EQ(told, "open closed ");
}

TEST_F(OfTheBlog, SpareCoinsOfAFinishedRestaurantBecomeExperience) {
    BlogProgressSubManager& progress = *Open(std::string(Levels) +
                                             "<end_episode_settings soft_to_blogxp_coef='0.12345' "
                                             "min_soft_amount='200'/>")
                                            .ProgressManager();
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 200, "test");
    EXPECT_FALSE(progress.TryConvertSoftToBlogXp({}));
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 401, "test");
    EXPECT_TRUE(progress.TryConvertSoftToBlogXp({}));
    EXPECT_EQ(Money(CurrencyType::Soft), 200);
    // 401 coins give 49.5 experience, which is rounded up.
    EXPECT_NEAR(Blog().CurrentLevelId().FullPercent, 50, 0.001);
}

// ---- Tasks -------------------------------------------------------------------------------------------

TEST(ABlogTask, AsksForRoundNumbers) {
    struct Case {
        int32_t Least, Most;
        std::vector<std::pair<int32_t, int32_t>> DrawnAndAsked;
    };
    for (const Case& c : {Case{7, 7, {{7, 7}}},
                          {1, 20, {{13, 13}}},
                          {1, 50, {{10, 10}, {12, 15}, {3, 5}}},
                          {1,
                           5000,
                           {{1, 1},
                            {10, 10},
                            {11, 11},
                            {102, 102},
                            {103, 100},
                            {137, 140},
                            {1010, 1010},
                            {1023, 1020},
                            {1024, 1000},
                            {1250, 1200},
                            {1350, 1400}}}}) {
        BlogTaskInfo task;
        task.MinValue = c.Least;
        task.MaxValue = c.Most;
        for (const auto& [drawn, asked] : c.DrawnAndAsked) {
            ScriptedRandom chance{(drawn - c.Least + 0.5) / (c.Most - c.Least + 1)};
            EXPECT_EQ(task.GetRandomValue(), asked) << drawn << " of " << c.Most;
        }
    }
}

TEST_F(OfTheBlog, WhatThePlayerDoesBringsTasksOn) {
    Open("", false);
    const BlogTasksPool pool;
    const auto add = [&](BlogTaskType type, const BlogTaskTarget& target = BlogTaskTarget::AnyTarget()) {
        BlogTaskInfo info;
        info.TaskType = type;
        info.MinValue = info.MaxValue = 1000;
        Blog().AddActiveDailyTask(std::make_shared<ActiveBlogTaskItem>(info, pool, target));
    };
    for (const BlogTaskType type :
         {PlayLevels, WinLevels, ServeDish, ServeCustomers, ChangeImprovementVariant, SpendCoins, EarnCoins,
          SpendRubies, EarnRubies, SpendEnergy, EarnEnergy, EarnPrestige, WatchAds, Login})
        add(type);
    add(ChangeImprovementVariantInEpisode, BlogTaskTarget("Harbour"));
    add(ChangeImprovementVariantInEpisode, BlogTaskTarget("Elsewhere"));

    const auto level = [](bool win, LevelFinishReason reason) {
        Tarvik::EventManager::Fire(
            LevelFinished{{"Harbour", 1}, win, reason, 1, LevelLimitType::Unknown, {}});
    };
    const auto advert = [](AdType type) {
        Tarvik::EventManager::Fire(AdvertisementWatched{"", type, Engine::Json::NewObject(), true});
    };
    const auto money = [](CurrencyType type, int32_t change) {
        Tarvik::EventManager::Fire(CurrencyChanged{type, 0, change, ""});
    };
    const auto login = [](bool authorized, LoginResultState result) {
        Tarvik::EventManager::Fire(Login_LoggedIn{result, authorized, false, ""});
    };
    struct Case {
        const char* What;
        std::function<void()> Act;
        const char* Is;
    };
    using enum CurrencyType;
    const Case cases[] = {
        {"won", [&] { level(true, LevelFinishReason::LevelWon); }, "PlayLevels 1 WinLevels 1 "},
        {"lost", [&] { level(false, LevelFinishReason::LevelLost); }, "PlayLevels 1 "},
        {"left", [&] { level(false, LevelFinishReason::PlayerLeft); }, ""},
        {"closed", [&] { level(false, LevelFinishReason::ClosedApp); }, ""},
        {"dish", [] { Tarvik::EventManager::Fire(Order_CompleteOrderItem{}); }, "ServeDish 1 "},
        {"half a guest",
         [] {
             Tarvik::EventManager::Fire(Visitor_ItemCompleted{false, "Ann"});
         },
         ""},
        {"a guest",
         [] {
             Tarvik::EventManager::Fire(Visitor_ItemCompleted{true, "Ann"});
         },
         "ServeCustomers 1 "},
        {"first look",
         [] {
             Tarvik::EventManager::Fire(ImprovementChanged{"Sofa", "1", "Harbour", true});
         },
         ""},
        {"new look",
         [] {
             Tarvik::EventManager::Fire(ImprovementChanged{"Sofa", "2", "Harbour", false});
         },
         "ChangeImprovementVariant 1 ChangeImprovementVariantInEpisode 1 "},
        {"the same look",
         [] {
             auto& room = GameState::Instance().Get<ImprovementController>();
             for (const char* variant : {"1", "1"}) room.SetupImprovementState("Harbour", "Lamp", variant);
         },
         "ChangeImprovementVariant 1 ChangeImprovementVariantInEpisode 1 "},
        {"coins", [&] { money(Soft, -300), money(Soft, 20), money(Soft, 0); },
         "SpendCoins 300 EarnCoins 20 "},
        {"gems", [&] { money(Hard, -3), money(Hard, 2); }, "SpendRubies 3 EarnRubies 2 "},
        {"prestige", [&] { money(Prestige, -3), money(Prestige, 9); }, "EarnPrestige 9 "},
        {"energy",
         [] {
             Tarvik::EventManager::Fire(EnergyChanged{5, 5, false, false, 0});
             Tarvik::EventManager::Fire(EnergyChanged{4, -1, false, false, 0});
         },
         "SpendEnergy 1 EarnEnergy 5 "},
        {"adverts", [&] { advert(AdType::Interstitial), advert(AdType::Rewarded); }, "WatchAds 1 "},
        {"login",
         [&] {
             login(false, LoginResultState::Success);
             login(true, LoginResultState::Cancelled);
             login(true, LoginResultState::Success);
         },
         "Login 1 "},
    };
    for (const Case& c : cases) {
        Blog().ResetTasksProgress();
        c.Act();
        std::string moved;
        for (const auto& task : Blog().ActiveDailyTasks())
            if (task->Progress > 0)
                moved += Engine::EnumName(task->TaskType) + " " + std::to_string(task->Progress) + " ";
        EXPECT_EQ(moved, c.Is) << c.What;
    }
}

TEST_F(OfTheBlog, ATaskIsDonePaidOnceAndMakesRoomAfterAWhile) {
    BlogManager& manager = Open("<tasks><daily_tasks tasks_count='2' next_task_cooldown='1h'>" +
                                Pool(1, 2,
                                     "<task type='PlayLevels' min_value='3' max_value='3'/>"
                                     "<task type='WinLevels' min_value='3' max_value='3'/>",
                                     "<reward type='Currency' name='Soft' value='5'/><reward type='Currency' "
                                     "name='Soft' value='5'/>") +
                                "</daily_tasks></tasks>");
    BlogTasksSubManager& tasks = *manager.TasksManager();
    // The pool only offers coins, which the first task pays already, so there is no second task.
    EXPECT_TRUE(Console.Has("rewardItemInfo not found"));
    ASSERT_EQ(Blog().ActiveDailyTasks().size(), 1);
    const BlogController::Task first = Daily();
    const BlogTaskType type = first->TaskType;

    tasks.AddTaskProgress(type, BlogTaskTarget("Harbour"), 3);
    EXPECT_EQ(first->Progress, 0) << "it is asked for everywhere together";
    tasks.AddTaskProgress(type, BlogTaskTarget::AnyTarget(), 2);
    EXPECT_FALSE(tasks.IsAttention());
    tasks.AddTaskProgress(type, BlogTaskTarget::AnyTarget(), 2);
    EXPECT_EQ(first->Progress, 3);
    EXPECT_TRUE(tasks.IsAttention());
    tasks.OnBlogTaskVisible(first);
    EXPECT_TRUE(tasks.IsAttention()) << "until the reward is collected";

    int updates = 0;
    const auto count = [&] { ++updates; };
    for (int tap = 0; tap < 3; ++tap) tasks.CollectDailyTaskReward(first, tap > 0, count);
    EXPECT_EQ(updates, 1);
    EXPECT_FALSE(tasks.IsAttention());
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Soft), 5);
    EXPECT_EQ(manager.CompletedDailyTasks(), 1);

    GameState::Instance().Get<TimeController>().AddMinutes(59);
    Run(2);
    EXPECT_EQ(Daily(), first);
    GameState::Instance().Get<TimeController>().AddMinutes(2);
    Run(2);
    ASSERT_TRUE(Daily());
    EXPECT_NE(Daily()->TaskType, type) << "not the same again";
    EXPECT_EQ(manager.CompletedDailyTasks(), 1);
}

TEST_F(OfTheBlog, AFreeSlotDoesNotHoldUpTheNextTask) {
    const auto config = [](int count) {
        return Engine::Format("<tasks><daily_tasks tasks_count='{0}' next_task_cooldown='1h'>", count) +
               Pool(1, 2,
                    "<task type='PlayLevels' min_value='3' max_value='3'/><task type='WinLevels' "
                    "min_value='3' max_value='3'/><task type='ServeDish' min_value='3' max_value='3'/>",
                    "<reward type='BlogXp' value='5'/>") +
               "</daily_tasks></tasks>";
    };
    BlogTasksSubManager& tasks = *Open(config(2)).TasksManager();
    ASSERT_EQ(Blog().ActiveDailyTasks().size(), 2);
    for (const size_t slot : {0, 1}) tasks.CollectDailyTaskReward(Daily(slot), false, {});
    Configure(config(1));  // asks for one task only, so one of the two slots stays free
    GameState::Instance().Get<TimeController>().AddMinutes(59);
    Run(2);
    EXPECT_TRUE(Daily(0) && Daily(0)->CooldownStarted) << "it takes an hour still";
    GameState::Instance().Get<TimeController>().AddMinutes(2);
    Run(4);
    EXPECT_EQ(std::ranges::count(Blog().ActiveDailyTasks(), nullptr), 1);
    for (const auto& task : Blog().ActiveDailyTasks()) EXPECT_FALSE(task && task->CooldownStarted);
}

TEST_F(OfTheBlog, NobodyIsAskedForAnEventThatIsOver) {
    Open("<tasks><daily_tasks tasks_count='1'>" +
         Pool(1, 1, "<task type='WinLevels' min_value='3' max_value='3'/>",
              "<reward type='BlogXp' value='5'/>") +
         "</daily_tasks></tasks>");
    for (const auto& [won, left] : {std::pair(2, "PlayEvent 2/2"), {1, "WinLevels 0/3"}}) {
        Blog().ClearActiveTasks();
        const auto show = std::make_shared<ActiveBlogTaskItem>();
        show->TaskType = BlogTaskType::PlayEvent;
        show->PoolIndex = 1;
        show->Target = BlogTaskTarget("event_strike", "event_strike", "last week's");
        show->MaxProgress = 2;
        show->Progress = won;
        Blog().AddActiveDailyTask(show);
        Run(3);
        EXPECT_EQ(Texts(Blog().ActiveDailyTasks()), left);
    }
    EXPECT_EQ(Blog().CompletedDailiesAmount(), 0);
}

TEST_F(OfTheBlog, AnAdvertDoublesARewardAndReplacesATask) {
    BlogTasksSubManager& tasks =
        *Open("<tasks><daily_tasks tasks_count='1' next_task_cooldown='1h' skip_by_ads='true'>" +
              Pool(1, 1,
                   "<task type='PlayLevels' min_value='3' max_value='3' refresh_price='4'/>"
                   "<task type='WinLevels' min_value='3' max_value='3' refresh_price='4'/>",
                   "<reward type='BlogXp' value='5'/>") +
              "</daily_tasks></tasks>" + Levels)
             .TasksManager();
    const auto replaced = [&](bool isCooldownSkip, bool byHard) {
        const BlogController::Task before = Daily();
        tasks.SkipTask(before, isCooldownSkip, byHard, true);
        // A second tap on the same task.
        tasks.SkipTask(before, isCooldownSkip, byHard, true);
        return Daily() != before;
    };
    EXPECT_TRUE(replaced(false, false));
    EXPECT_FALSE(replaced(false, true)) << "there are no gems";
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 10, "test");
    EXPECT_TRUE(replaced(false, true));
    EXPECT_EQ(Money(CurrencyType::Hard), 6);
    EXPECT_FALSE(replaced(true, true));
    EXPECT_TRUE(Console.Has("CooldownSkipPrice for task"));
    EXPECT_EQ(Blog().CompletedDailiesAmount(), 0);

    tasks.CollectDailyTaskReward(Daily(), true, {});
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_NEAR(Blog().CurrentLevelId().FullPercent, 10, 0.001);
    EXPECT_TRUE(replaced(true, false));
}

TEST_F(OfTheBlog, PoolsLimitWhatComesUp) {
    const char* kinds =
        "<task type='PlayLevels' min_value='1' max_value='9'/><task type='SpendCoins' min_value='1' "
        "max_value='9'/>"
        "<task type='WinLevels' min_value='1' max_value='9' weight='5'/><task type='Login' min_value='1' "
        "max_value='1'/>"
        "<task type='ServeConcreteDish' min_value='1' max_value='9' weight='5'/>";
    const char* rewards =
        "<reward type='Currency' name='Soft' value='5'/><reward type='BlogXp' value='5'/><reward "
        "type='Energy' value='1'/>";
    const std::string config =
        "<tasks><daily_tasks tasks_count='5' task_copies_count='2'>" + Pool(1, 2, kinds, rewards) +
        Pool(2, 9, kinds, rewards, 2) + "</daily_tasks><weekly_tasks tasks_count='1'>" +
        Pool(7, 1, kinds, rewards) +
        "</weekly_tasks></tasks><dish_names_settings><dish_name restaurant='Harbour' alias='Soup'/>"
        "<dish_name restaurant='Harbour' alias='Stew'/></dish_names_settings>";
    BlogManager& manager = Open(config);
    GameState::Instance().ManagerResolver().AddManager(std::make_unique<AuthManager>(), this);
    Engine::Object::Create("Publisher")->Add<VelkManager>().LoadOrSaveData("IsWeiChatLogin", "1");
    std::optional<UnsaveGroup> quick{std::in_place};
    for (int round = 0; round < 200; ++round) {
        manager.TasksManager()->Cheat_RegenerateAllTasks();
        std::map<int32_t, int> ofPool;
        std::map<BlogTaskType, int> ofType;
        std::set<std::pair<int32_t, RewardItemType>> paid;
        for (const auto& task : Blog().ActiveDailyTasks()) {
            ASSERT_TRUE(task && task->IsValid());
            ++ofPool[task->PoolIndex];
            ++ofType[task->TaskType];
            const bool isNewReward = paid.insert({task->PoolIndex, task->RewardItemInfo.Type}).second;
            EXPECT_TRUE(isNewReward || task->RewardItemInfo.Type == RewardItemType::BlogXp);
        }
        EXPECT_LE(ofPool[1], 2);
        for (const auto& [type, count] : ofType) EXPECT_LE(count, 2) << Engine::EnumName(type);
        EXPECT_EQ(ofType.count(Login), 0) << "the player is signed in to WeChat";
        EXPECT_GE(Blog().ActiveDailyTasks().size(), 4) << Texts(Blog().ActiveDailyTasks());
        EXPECT_EQ(Blog().ActiveWeeklyTasks().size(), 1);
    }
    quick.reset();
    const std::string before = Texts(Blog().ActiveDailyTasks());
    Reload();
    Open(config);
    EXPECT_EQ(Texts(Blog().ActiveDailyTasks()), before) << "nothing is free";
}

TEST_F(OfTheBlog, OnlyDishesAreAskedForThatCanBeMade) {
    Configure(
        "<dish_names_settings><dish_name restaurant='Harbour' alias='Soup'/><dish_name "
        "restaurant='Harbour' alias='St'/></dish_names_settings>");
    const auto dishes = [] {
        std::string text;
        for (const BlogTaskTarget& target : GetBlogTaskTargets(ServeConcreteDish, Blog().DailyTasks()))
            text += target.Episode + "/" + target.TargetItem + " ";
        return text;
    };
    // `Air` has no `dish_name`, and the fish for `Stew` is unlocked later.
    EXPECT_EQ(dishes(), "Harbour/Soup ");
    GameState::Instance().Get<ProgressController>().Cheat_SetLevel({"Harbour", 2});
    EXPECT_EQ(dishes(), "Harbour/Soup Harbour/Stew ");
    BlogTaskInfo info;
    info.TaskType = ServeConcreteDish;
    info.MinValue = info.MaxValue = 1;
    Blog().AddActiveDailyTask(
        std::make_shared<ActiveBlogTaskItem>(info, BlogTasksPool(), BlogTaskTarget("Harbour", "Stew")));
    EXPECT_EQ(dishes(), "Harbour/Soup ");
    Blog().CompleteDailyTask(Daily(), BlogTaskCooldownSkipReason::TaskRefreshed, 0);
    EXPECT_EQ(dishes(), "Harbour/Soup ") << "not twice in a row";
    ASSERT_EQ(Blog().ActiveDailyTasks().size(), 1);
    EXPECT_FALSE(Daily()) << "the slot stays, free";
    Reload();
    ASSERT_EQ(Blog().ActiveDailyTasks().size(), 1);
    EXPECT_FALSE(Daily());
    EXPECT_EQ(dishes(), "Harbour/Soup ");
}

TEST_F(OfTheBlog, PrestigeIsAskedForAgainAndAgainOnceThereIsSome) {
    const auto isOffered = [] { return !GetBlogTaskTargets(EarnPrestige, Blog().DailyTasks()).empty(); };
    const auto finish = [](BlogTaskType type) {
        BlogTaskInfo info;
        info.TaskType = type;
        info.MinValue = info.MaxValue = 1;
        Blog().AddActiveDailyTask(
            std::make_shared<ActiveBlogTaskItem>(info, BlogTasksPool(), BlogTaskTarget::AnyTarget()));
        Blog().CompleteDailyTask(Daily(), BlogTaskCooldownSkipReason::NotSkipped, 0);
    };
    EXPECT_FALSE(isOffered());
    GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode("Harbour");
    EXPECT_TRUE(isOffered());
    finish(EarnPrestige);
    EXPECT_FALSE(isOffered()) << "something else first";
    finish(PlayLevels);
    EXPECT_TRUE(isOffered());
}

// ---- A game that is killed while it pays ---------------------------------------------------------------

// Each task earns a coin, and each level of the blog a gem. The coins must always match the completed tasks,
// and the gems the levels.
static void BlogForEver(KilledGame& seen) {
    static Engine::Referable owner;
    GameState& state = GameState::Instance();
    OpenHarbour();
    std::string levels;
    for (int i = 0; i < 2000; ++i)
        levels +=
            "<level max_xp='10'><sub_level level_percent='100'><rewards><reward type='Currency' name='Hard' "
            "value='1'/></rewards></sub_level></level>";
    Configure("<levels>" + levels + "</levels><tasks><daily_tasks tasks_count='1'>" +
              Pool(1, 1,
                   "<task type='PlayLevels' min_value='1' max_value='1'/><task type='WinLevels' "
                   "min_value='1' max_value='1'/>",
                   "<reward type='Currency' name='Soft' value='1'/>") +
              "</daily_tasks></tasks>");
    BlogManager& blog = state.ManagerResolver().AddManager(std::make_unique<BlogManager>(), &owner);
    blog.Init(true);
    while (true) {
        state.Get<RewardsController>().ReceiveRewards(false);
        if (Money(CurrencyType::Soft) != Blog().CompletedDailiesAmount())
            seen.Fault = 1 + Money(CurrencyType::Soft);
        if (Money(CurrencyType::Hard) != Blog().PreviousLevelId().LevelIndex())
            seen.Fault = 1000000 + Money(CurrencyType::Hard);
        const auto task = Blog().ActiveDailyTasks().at(0);
        if (task && !task->CooldownStarted)
            blog.TasksManager()->CollectDailyTaskReward(task, false, {});
        else if (task)
            Blog().CompleteDailyTask(task, BlogTaskCooldownSkipReason::NotSkipped, 0);
        blog.TasksManager()->RegenerateTasks();
        blog.ProgressManager()->AddBlogXp(10);
        blog.ProgressManager()->OnBlogProgressShown();
        ++seen.Rounds;
    }
}

TEST(AKilledGame, NeitherLosesNorDoublesWhatTheBlogPays) {
    TempFolder folder;
    KilledGame::Repeat(40, folder.Path, BlogForEver);
}
