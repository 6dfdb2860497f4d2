#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/DishSpriteCreator.h"
#include "game/meta/blog/windows/BlogTaskIconsGroup.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/blog/windows/SoftToBlogXpIndicator.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;
using ItemState = BlogTaskItemView::ItemState;

namespace {

constexpr const char* Config =
    "<root min_level='0'><tasks><daily_tasks tasks_count='1' next_task_cooldown='6h' cooldown_skip_price='5' "
    "skip_by_ads='true'><pool index='1' tasks_count='1'><tasks>"
    "<task type='PlayLevels' min_value='3' max_value='3' refresh_price='2'/>"
    "<task type='WinLevels' min_value='3' max_value='3' refresh_price='2'/></tasks>"
    "<rewards><reward type='Currency' name='Soft' value='10'/></rewards></pool></daily_tasks></tasks>"
    "<levels><level max_xp='100'><sub_level level_percent='50'><rewards>"
    "<reward type='Currency' name='Hard' value='1'/></rewards></sub_level></level>"
    "<level max_xp='100'/></levels></root>";

// The window without its design: many of its parts share an object.
constexpr const char* Window =
    "BlogWindow + BlogWindow Player=Me PlayerButton=Me PlayerName=Me + WindowController + "
    "WindowShowHideAnimation + CanvasGroup\n"
    "  Me + Button + ButtonWrapper + Text + TextWrapper + PlayerAppearance Avatar=Me Frame=Me + AvatarView "
    "Image=Face + AvatarFrameView Image=Face\n"
    "  Face + Image\n"
    "  Progress + BlogProgressPanel BlogLevel=Level BlogLevelText=Level BlogXpText=Likes MainReward=Guest "
    "NewCustomer=Guest NewCustomerImage=Face ComingSoon=Guest\n"
    "    Level + Text + TextWrapper\n"
    "    Likes + Text + TextWrapper\n"
    "    Guest + Button + ButtonWrapper\n"
    "    ProgressSlider + Slider + SliderWrapper\n"
    "    GiftSample + BlogProgressRewardView CanvasGroup=GiftSample Image=GiftSample Button=GiftSample + "
    "CanvasGroup + Image + Button + ButtonWrapper\n"
    "      Hint + RewardHint ItemView=Prize HintView=Hint + HintView\n"
    "        Prize + RewardItemView Picture=Prize + Image\n"
    "        Rows\n"
    "        Row\n"
    "  Tasks + BlogTasksPanel List=View\n"
    "    View size=900,900 + ScrollView\n"
    "      Content\n"
    "        DailyTasks\n"
    "        WeeklyTasks\n"
    "    TaskRow + BlogTaskItemView IconsGroup=Icons ButtonsGroup=Buttons RootButton=Whole Back=Whole "
    "RootTransform=Whole Content=Icons RefreshButtonGroup=Icons RefreshButtonIcon=Any "
    "RefreshButtonIconsRoot=Any CloseButtonIcon=Other SkipText=Any OtherEpisodeArrow=Any AttentionIcon=Any "
    "RewardItemView=Prize\n"
    "      Whole + Image + Button + ButtonWrapper\n"
    "      RefreshButton + Button + ButtonWrapper\n"
    "      TaskDescription + Text + TextWrapper\n"
    "      Any\n"
    "      Other + Image\n"
    "      CooldownTimer + BlogCooldownTimer TimerText=CooldownTimer + Text + TextWrapper\n"
    "      ChangeTaskParticles + ParticleEffect + ParticlesWrapper\n"
    "      Prize + RewardItemView Picture=Prize + Image\n"
    "      Icons + CanvasGroup + BlogTaskIconsGroup GetRewardView=Prize RefreshIcon=Any IconBack=Other "
    "CheckmarkImage=Any IconView=Icons Buttons=Icons\n"
    "        Icon + BlogTaskIcon DefaultIcon=One EpisodeIcon=Two RewardIcon=Three\n"
    "          One + Image\n"
    "          Two + Image\n"
    "          Three + Image\n"
    "        ProgressSlider + Slider + SliderWrapper\n"
    "        ProgressText + Text + TextWrapper\n"
    "        ProgressCheckmark + Skeleton + UiSkeletonWrapper\n"
    "      Buttons + BlogTaskButtonsGroup\n"
    "        GetX2RewardButton + Button + ButtonWrapper\n"
    "          GetX2RewardButtonText + Text + TextWrapper\n"
    "        GetRewardButton + Button + ButtonWrapper\n"
    "        SkipByAdButton + Button + ButtonWrapper\n"
    "          SkipByAdButtonText + Text + TextWrapper\n"
    "        SkipByHardButton + Image + ImageWrapper + Button + ButtonWrapper\n"
    "          + HardPriceButtonView Image=SkipByHardButton\n"
    "          SkipByHardButtonText + Text + TextWrapper\n";

struct OfBlogWindow : RestaurantGame {
    Engine::ConsoleCapture Console;
    Services::LocalPublisher Publisher;
    Ref<VelkManager> Bridge;

    void SetUp() override {
        Configs = {
            {"Configs/Main/BlogConfig.xml", Config},
            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
             "<root><kitchen name='Daybreak'><foods><food name='Soup'/></foods><aliases><alias "
             "name='Soup00'><food name='Soup'/></alias></aliases><levels><level/></levels></kitchen>"
             "</root>"},
            {"Configs/Main/DefsConfig.xml", "<root><features blog='true' advertisement='true'/></root>"},
            {"Configs/Main/AdsConfig.xml",
             "<root><placements><placement name='blog_task_skip' enabled='true'/><placement "
             "name='blog_task_cooldown_skip' enabled='true'/><placement "
             "name='blog_task_get_x2_reward' enabled='true'/></placements></root>"}};
        CommonWindows = {{"BlogWindow.template", Window}};
        Prefabs = {
            {"Food_Soup.template", "Food_Soup + FoodController food=Soup upgrade=Soup + EmptyFoodView"}};
        OpenRoom("Chair");
        Publisher.ReadyAds = {"pass_mfzs", "mission_mfzs"};
        Bridge = &Engine::Object::Create("Publisher")->Add<VelkManager>();
    }
    static BlogManager& Blog() { return *BlogManager::Instance(); }
    static const BlogController::Task& Task() { return Blog().TasksManager()->ActiveDailyTasks().at(0); }
    static int32_t Money(CurrencyType type) {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(type);
    }
    void OpenBlog() {
        CommonWindowsHelper::TryShowBlogWindow();
        Run(1);
    }
    static Ref<BlogTaskItemView> Row() { return Find("DailyTasks")->GetBelow<BlogTaskItemView>(); }
    static Ref<Engine::Object> Part(std::string_view name) { return Row()->Owner().FindBelow(name); }
    static void Press(std::string_view button) {
        if (!Part(button)->IsActive()) throw Engine::Error(std::string(button) + " is not there");
        Part(button)->Get<Engine::Button>()->Clicked.Fire();
    }
    void Finish() {
        Blog().TasksManager()->AddTaskProgress(Task()->TaskType, Task()->Target, Task()->MaxProgress);
        Run(4);
    }
};

}  // namespace

TEST_F(OfBlogWindow, ATaskPaysOnceHoweverFastTheTaps) {
    OpenBlog();
    EXPECT_EQ(Row()->State, ItemState::Default);
    EXPECT_FALSE(Part("GetRewardButton")->IsActive());
    Finish();
    ASSERT_EQ(Row()->State, ItemState::GetReward);
    for (int tap = 0; tap < 3; ++tap) Press("GetRewardButton");
    Run(1);
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Soft), 10);
    EXPECT_EQ(Row()->State, ItemState::WaitUntilNextTask);
    EXPECT_FALSE(Part("GetRewardButton")->IsActive());
}

TEST_F(OfBlogWindow, ThreeAdvertsADayBringOtherTasks) {
    OpenBlog();
    for (int advert = 0; advert < 3; ++advert) {
        const BlogController::Task before = Task();
        Press("RefreshButton");
        Run(2);
        ASSERT_EQ(Row()->State, ItemState::SkipTask);
        Press("SkipByAdButton");
        Run(4);
        EXPECT_NE(Task(), before) << advert;
        EXPECT_EQ(Row()->TaskItem, Task());
        EXPECT_EQ(Row()->State, ItemState::Default);
    }
    Press("RefreshButton");
    Run(2);
    EXPECT_FALSE(Part("SkipByAdButton")->IsActive());
    EXPECT_TRUE(Part("SkipByHardButton")->IsActive());

    Bridge->BrainCloudData.SkipByAdAdTime = "2001-01-01 23:59:59";  // the day of these adverts is over
    Press("RefreshButton");
    Run(2);
    Press("RefreshButton");
    Run(2);
    EXPECT_TRUE(Part("SkipByAdButton")->IsActive());
}

// All rows share the day's adverts.
TEST_F(OfBlogWindow, AnAdvertButtonGoesWhenTheLastOneWasWatchedInAnotherRow) {
    OpenBlog();
    Press("RefreshButton");
    Run(2);
    ASSERT_TRUE(Part("SkipByAdButton")->IsActive());
    Bridge->BrainCloudData.SkipByAdCount = 0;
    Run(1.5f);
    EXPECT_FALSE(Part("SkipByAdButton")->IsActive());
}

// When the advert has ended, the row may show another task or be gone.
TEST_F(OfBlogWindow, AnAdvertCountsForTheTaskForWhichItWasWatched) {
    OpenBlog();
    Finish();
    Publisher.Delay = 3;
    Press("GetX2RewardButton");
    Run(1);
    Windows().CurrentWindow()->Hide();
    Run(4);
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Soft), 20);
    EXPECT_TRUE(Task()->CooldownStarted);

    Publisher.Delay = 0;
    OpenBlog();
    Publisher.Answers = Services::LocalPublisher::Mood::Failing;
    Press("SkipByAdButton");
    Run(4);
    EXPECT_TRUE(Task()->CooldownStarted) << "not watched to its end";
}

// Not every scene has a blog, so the reward waits for the next one that has.
TEST_F(OfBlogWindow, AnAdvertThatEndsWithoutABlogIsStillPaidFor) {
    OpenBlog();
    Finish();
    Publisher.Delay = 1;
    Press("GetX2RewardButton");
    auto& managers = GameState::Instance().ManagerResolver();
    managers.RemoveManager<BlogManager>();
    Run(3);
    managers.AddManager(std::make_unique<BlogManager>(), this).Init(false);
    Run(1);
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Soft), 20);
}

TEST_F(OfBlogWindow, AnAdvertThatEndsBetweenTwoScenesIsPaidInTheNext) {
    Bridge->Owner().SurviveSceneLoads();
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    int rewards = 0;
    Publisher.Delay = 0.1f;
    Bridge->OnShowAd("pass_mfzs", [&] {
        rewards++;
        EXPECT_FALSE(loading.LoadingInProcess());
    });
    loading.LoadScene("Room_Daybreak");
    Run(0.2f);
    ASSERT_TRUE(loading.LoadingInProcess());
    Run(10);
    EXPECT_EQ(rewards, 1);
}

TEST_F(OfBlogWindow, ItsButtonsOutliveAShowThatIsCutShort) {
    const auto works = [](std::string_view button) {
        return Part(button)->IsActive() && Part(button)->Get<Engine::Button>()->IsInteractable();
    };
    OpenBlog();
    Blog().TasksManager()->AddTaskProgress(Task()->TaskType, Task()->Target, Task()->MaxProgress);
    Run(0.3f);
    EXPECT_FALSE(works("GetRewardButton"));
    Windows().CurrentWindow()->Hide();
    Run(1);
    OpenBlog();
    ASSERT_TRUE(works("GetRewardButton"));

    // The window closes right after the reward was taken, and opens again on the next day.
    Press("GetRewardButton");
    Windows().CurrentWindow()->Hide();
    GameState::Instance().Get<TimeController>().AddDays(1);
    Run(2);
    OpenBlog();
    Run(3);
    EXPECT_EQ(Row()->State, ItemState::Default);
    EXPECT_TRUE(works("RefreshButton"));
}

// The price for replacing the task completes it just before it is replaced.
TEST_F(OfBlogWindow, ATaskToSpendGemsIsReplacedForGems) {
    Task()->TaskType = BlogTaskType::SpendRubies;
    Task()->MaxProgress = Task()->RefreshPrice = 2;
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 2, "test");
    OpenBlog();
    Press("RefreshButton");
    Run(2);
    Press("SkipByHardButton");
    Run(0.1f);
    EXPECT_NE(Task()->TaskType, BlogTaskType::SpendRubies);
    EXPECT_EQ(Row()->TaskItem, Task());
    EXPECT_EQ(Row()->State, ItemState::Default);
    EXPECT_FALSE(Row()->IconsGroup->IsGetRewardAnimPlaying());
    Run(4);
    EXPECT_EQ(Row()->State, ItemState::Default);
}

TEST_F(OfBlogWindow, ProgressMovesOnlyWhileItIsSeen) {
    OpenBlog();
    const Ref<Engine::Slider> bar = Find("Progress/ProgressSlider")->Get<Engine::Slider>();
    Windows().CurrentWindow()->Hide();
    Run(1);
    Blog().ProgressManager()->AddBlogXp(60);
    Run(3);
    EXPECT_EQ(Money(CurrencyType::Hard), 0);
    CommonWindowsHelper::TryShowBlogWindow();
    Game.Frame(0.02f);
    EXPECT_EQ(bar->Value(), 0);
    Run(3);
    EXPECT_FLOAT_EQ(bar->Value(), 60);
    EXPECT_EQ(Blog().ProgressManager()->PreviousLevelId(), Blog().ProgressManager()->CurrentLevelId());
    GameState::Instance().Get<RewardsController>().ReceiveRewards(false);
    EXPECT_EQ(Money(CurrencyType::Hard), 1) << "the gift on the way";
}

TEST_F(OfBlogWindow, StatisticsTellWhatHappensInIt) {
    std::string told;
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, [&](const AnalyticsEvent& e) {
        told += e.EventName;
        for (const auto& [key, value] : e.EventProperties) told += " " + key + "=" + Tarvik::ToText(value);
        for (const RewardItemInfo& reward : e.Rewards)
            told += Engine::Format(" {0} {1}", reward.Value, reward.Name);
        told += "\n";
    });
    const std::string first = Engine::EnumName(Task()->TaskType);
    Blog().TasksManager()->SkipTask(Task(), false, false, true);
    const std::string second = Engine::EnumName(Task()->TaskType);
    Blog().TasksManager()->CollectDailyTaskReward(Task(), true, {});
    Publisher.Statistics.clear();
    Blog().ProgressManager()->AddBlogXp(60);
    Blog().ProgressManager()->OnBlogProgressShown();
    EXPECT_EQ(told, "blog_task_skip kind=daily type=" + first +
                        " pool_number=1 ad_watched=True price=0\n"
                        "blog_task_complete kind=daily type=" +
                        second +
                        " pool_number=1 ad_watched=True 20 Soft\n"
                        "blog_stage_complete blog_level=0 blog_level_stage =0 final_reward=True 1 Hard\n");

    OpenBlog();
    Windows().CurrentWindow()->Hide();
    Run(1);
    told.clear();
    for (const auto& [id, parameters] : Publisher.Statistics) {
        told += id;
        for (const auto& [key, value] : parameters) told += " " + key + "=" + value;
        told += "\n";
    }
    EXPECT_EQ(told,
              "game_activity activity_id=Blog activity_progress=1_0\n"
              "game_awards activity_id=Blog activity_progress=1_0 bonus_status=0 reward_id=1\n"
              "self_blog_progress task_daily=1 task_week=0 activity_progress=1_60\n");
}

// ---- Pictures ----------------------------------------------------------------------------------------

TEST_F(OfBlogWindow, ALatePictureIsNotThatOfTheNextTask) {
    OpenBlog();
    const Ref<BlogTaskIcon> icon = Row()->IconsGroup->Icon;
    Engine::Promise<BlogTaskIcon::Sprite> slow, quick;
    const auto first = std::make_shared<Engine::Sprite>(), second = std::make_shared<Engine::Sprite>();
    icon->ShowWhenLoaded(slow);
    icon->ShowWhenLoaded(quick);
    quick.Resolve(second);
    slow.Resolve(first);
    EXPECT_EQ(icon->DefaultIcon->GetSprite(), second);
}

TEST_F(OfBlogWindow, DishesAreDrawnOnceAndUnknownOnesNotAtAll) {
    DishSpriteCreator& dishes = DishSpriteCreator::Instance();
    EXPECT_EQ(dishes.GetOrCreateDishSprite("Nowhere", "Dish").Result(), nullptr);
    EXPECT_TRUE(Console.Has("EpisodeConfig not found for 'Nowhere'"));
    EXPECT_EQ(dishes.GetOrCreateDishSprite("Daybreak", "Nothing").Result(), nullptr);
    EXPECT_TRUE(Console.Has("Alias 'Nothing' not found for 'Daybreak'"));

    const auto soup = [&] {
        const Engine::Promise<DishSpriteCreator::Sprite> drawn =
            dishes.GetOrCreateDishSprite("Daybreak", "Soup00");
        Run(1);
        return drawn.Result();
    };
    const DishSpriteCreator::Sprite first = soup();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->UnitSize(), (Engine::Vec2{243, 203}));
    EXPECT_EQ(soup(), first);
    Tarvik::EventManager::Fire(Upgrade_DeliveryComplete{nullptr, 1, 0});
    EXPECT_NE(soup(), first) << "it looks better now";
}

// ---- Converting coins --------------------------------------------------------------------------------

TEST_F(OfBlogWindow, CoinsAreCountedBeforeTheyBecomeLikes) {
    Ref<Engine::Object> object = Engine::Object::Create("Indicator");
    auto& indicator = object->Add<SoftToBlogXpIndicator>();
    const auto counter = [&](const char* name) {
        return &Engine::Object::Create(name, object)->Add<AnimatedCounter>();
    };
    indicator.CoinsCountText = counter("Coins");
    indicator.BlogXpCountText = counter("Likes");
    const auto shows = [&](int32_t coins, int32_t likes) {
        return indicator.CoinsCountText->Value == coins && indicator.BlogXpCountText->Value == likes;
    };
    indicator.Init(500, 25);
    indicator.StartAnimation();
    Run(1.5f);
    EXPECT_TRUE(shows(500, 0));
    EXPECT_TRUE(indicator.IsPlaying()) << "though both counters rest";
    Run(2);
    EXPECT_TRUE(shows(0, 25));
    EXPECT_FALSE(indicator.IsPlaying());

    indicator.Init(500, 25);
    indicator.StartAnimation();
    Run(0.3f);
    indicator.ForceCompleteAnimations();
    EXPECT_TRUE(shows(0, 25));
    Run(3);
    EXPECT_TRUE(shows(0, 25)) << "and nothing starts again";
}
