#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"
#include "game/kitchen/windows/PauseWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/TripleTapWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfLevelWindows : RestaurantGame {
    std::vector<LevelFinished> Ends;

    void Play() {
        const std::string orders = "<orders><order><alias value='Dish'/></order></orders></level>";
        Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                           "<root><kitchen name='Daybreak'><levels><level time='600s' wait='30s' spawn='5s'>"
                           "<target type='dish' count='6'><limit type='burn'/></target>" +
                               orders + "<level wait='30s' spawn='5s'><target type='like' count='4'/>" +
                               orders + "</levels></kitchen></root>"});
        BeginRestaurant();
        GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode("Daybreak");
        GameState::Instance().Get<LevelController>().CurLevelId = LevelId("Daybreak", 0);
        OpenKitchen(
            "Nothing",
            "Coins + CurrencyUI currency=Soft behaviour=AutoHide + AnimatedCounter Value=Coins + Text + "
            "TextWrapper\n"
            "Next + Button + ButtonWrapper + NextLevelButton behaviour=AutoHide Button=Next "
            "TextWrapper=Number\n"
            "  Number + Text + TextWrapper\n  NormalState\n  PrestigeState\n  DoublePrestigeImage\n"
            "  DifficultyGradeView + Image + DifficultyGradeView Image=DifficultyGradeView\n");
        EventManager::Subscribe<LevelFinished>(this, &OfLevelWindows::OnFinished);
    }
    void OnFinished(const LevelFinished& e) { Ends.push_back(e); }

    template <class T>
    static bool IsOpen() {
        auto top = Windows().CurrentWindow();
        return top && top->Get<T>();
    }
    static Engine::Ref<Engine::Object> Part(std::string_view name) {
        return Windows().CurrentWindow()->Owner().FindBelow(name);
    }
    static std::string Text(std::string_view name) { return Part(name)->Get<Engine::Text>()->GetText(); }
    // Presses the button twice, as hasty players do.
    void Press(std::string_view button) { Press(Part(button)->Get<Engine::Button>()); }
    void PressNext() { Press(Find("Next")->Get<Engine::Button>()); }
    void Press(Engine::Ref<Engine::Button> pressed) {
        for (int i = 0; i < 2; ++i)
            if (pressed->IsInteractable()) pressed->Clicked.Fire();
        Run(1);
    }
    static bool IsPaused() { return PauseController::Instance()->IsPaused(); }
    static std::string Place() { return Engine::Scenes::Current().Active()->Name(); }
};

}  // namespace

TEST_F(OfLevelWindows, APauseHoldsTheLevelAndGivingUpAsksFirst) {
    Play();
    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(1);
    ASSERT_TRUE(IsOpen<PauseWindow>());
    EXPECT_TRUE(IsPaused());
    Press("Continue");
    EXPECT_FALSE(IsPaused());

    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(1);
    Part("PauseView")->FindBelow("GiveUp")->Get<Engine::Button>()->Clicked.Fire();
    EXPECT_EQ(Text("TargetProgress"), "<color=#de3e40>0<color=#374763>/6");
    EXPECT_FALSE(Part("Losses")->IsActiveSelf());
    Press("No");
    EXPECT_TRUE(LevelProcessManager::Instance()->IsLevelActive());

    EventManager::Fire(Combo_StepChanged{1, 5, 3});
    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(1);
    EXPECT_FALSE(Part("GiveUpView")->IsActiveSelf()) << "it begins with its first page again";
    EXPECT_TRUE(Part("Losses")->IsActiveSelf()) << "they would be lost";
    Part("PauseView")->FindBelow("GiveUp")->Get<Engine::Button>()->Clicked.Fire();
    Press("Yes");
    EXPECT_TRUE(Ends.empty()) << "the second tap of two quick ones";
    Run(1);
    Press("Yes");
    ASSERT_EQ(Ends.size(), 1u);
    EXPECT_EQ(Ends[0].FinishReason, LevelFinishReason::PlayerLeft);
    ASSERT_TRUE(IsOpen<StartLevelWindow>());

    LevelProcessManager::Instance()->ShowPauseWindow();  // does nothing, as the level is over
    Run(1);
    EXPECT_TRUE(IsOpen<StartLevelWindow>());
    Windows().CurrentWindow()->CommonHide();
    Run(0.5f);
    EXPECT_EQ(BrothwickContext::Instance().LoadingService().LastTargetScene().Value, "Room_Daybreak");
}

TEST_F(OfLevelWindows, WhoHasReachedTheGoalLeavesAsAWinner) {
    Play();
    LevelProcessManager::Instance()->DebugMaxProgress();
    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(1);
    Part("PauseView")->FindBelow("GiveUp")->Get<Engine::Button>()->Clicked.Fire();
    Run(3);
    ASSERT_EQ(Ends.size(), 1u);
    EXPECT_TRUE(Ends[0].Win);
    EXPECT_TRUE(IsOpen<WinWindow>());
}

TEST_F(OfLevelWindows, ALossSaysWhatWasMissingAndCountsOnce) {
    Play();
    Engine::ConsoleCapture withoutPictures;
    EventManager::Fire(LevelAttempt_TimeLeft{});
    EventManager::Fire(LevelAttempt_TimeLeft{});
    while (!IsOpen<LoseLastChanceWindow>()) Game.Frame(0.02f);
    Run(0.3f);
    Press("GiveUpButton");
    EXPECT_TRUE(Ends.empty()) << "that finger was still cooking";
    ASSERT_TRUE(IsOpen<LoseLastChanceWindow>());
    EXPECT_EQ(Text("TargetProgress"), "<color=#5f7bec>0<color=#374763>/6");
    EXPECT_TRUE(Part("RunOut")->IsActiveSelf());
    Press("GiveUpButton");
    ASSERT_EQ(Ends.size(), 1u);
    EXPECT_FALSE(Ends[0].Win);
    EXPECT_EQ(Ends[0].FinishReason, LevelFinishReason::LevelLost);
    EXPECT_TRUE(IsOpen<StartLevelWindow>());
    EXPECT_EQ(Text("Length"), "10:00");
    EventManager::Fire(LevelAttempt_VisitorsLeft{});
    Run(1);
    EXPECT_TRUE(IsOpen<StartLevelWindow>()) << "the level is over";
}

TEST_F(OfLevelWindows, AStartWindowClosedForThePlayerDoesntLeadHome) {
    Play();
    LevelProcessManager::Instance()->CompleteLevel(false, LevelFinishReason::PlayerLeft);
    Run(1);
    ASSERT_TRUE(IsOpen<StartLevelWindow>());
    CommonWindowsHelper::TryShowNoticeWindow("Above it", true);
    Run(1);
    CommonWindowsHelper::HideWindow();
    Run(1);
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_NE(BrothwickContext::Instance().LoadingService().LastTargetScene().Value, "Room_Daybreak");
}

TEST_F(OfLevelWindows, ALevelBeginsAtTheFirstTapAndOnce) {
    Play();
    LevelProcessManager::Instance()->CompleteLevel(false, LevelFinishReason::PlayerLeft);
    while (!IsOpen<StartLevelWindow>()) Game.Frame(0.02f);
    const Engine::Ref<StartLevelWindow> window = Windows().CurrentWindow()->Get<StartLevelWindow>();
    int starts = 0;
    EventManager::Subscribe<LevelStarted>(this, [&](const LevelStarted&) { ++starts; });
    for (int i = 0; i < 3; ++i) window->PlayButton->Button()->Clicked.Fire();
    EXPECT_EQ(starts, 1);
}

TEST_F(OfLevelWindows, WhoWaitsForAStartWindowThatComesBackHearsItsButtons) {
    CommonWindows = {
        {"NoticeWindow.template",
         "NoticeWindow + NoticeWindow + WindowController + WindowShowHideAnimation + CanvasGroup\n"
         "  MainText + Text + TextWrapper\n  OkButton + Button + ButtonWrapper\n"}};
    Play();
    LevelProcessManager::Instance()->CompleteLevel(false, LevelFinishReason::PlayerLeft);
    Run(1);
    const Engine::Ref<StartLevelWindow> window = Windows().CurrentWindow()->Get<StartLevelWindow>();
    int taps = 0;
    const auto count = [&] { ++taps; };
    const auto listen = [&] { window->UpgradeButton->AddListener({this, count}); };
    const auto wait = [&](const Window_Show& e) {
        if (e.WindowController == window->Controller()) window->AnimationDone.Then(listen);
    };
    EventManager::Subscribe<Window_Show>({this, wait});
    {
        Engine::ConsoleCapture withoutUpgrades;
        window->UpgradeButton->Button()->Clicked.Fire();
        Run(1);
    }
    CommonWindowsHelper::TryShowNoticeWindow("Above it", true);
    Run(1);
    ASSERT_FALSE(IsOpen<StartLevelWindow>());
    Windows().TryToHideByBackButton();
    Run(1);
    ASSERT_TRUE(IsOpen<StartLevelWindow>());
    window->UpgradeButton->Button()->Clicked.Fire();
    EXPECT_EQ(taps, 1);
}

TEST_F(OfLevelWindows, WhoLosesByThrowingAwayIsOfferedThreeTaps) {
    Play();
    Engine::ConsoleCapture withoutPictures;
    EventManager::Fire(LevelAttempt_LimitViolated{LevelLimitType::trash, {}, {}});
    LevelProcessManager::Instance()->ShowLastChanceWindowByLimit(LevelLimitType::trash, {});
    Run(1);
    EXPECT_TRUE(Part("BrokenLimit")->IsActiveSelf());
    Press("GiveUpButton");
    ASSERT_TRUE(IsOpen<TripleTapWindow>());
    EXPECT_TRUE(Ends.empty()) << "it decides what follows";
    Press("EnableButton");
    EXPECT_EQ(GameState::Instance().Get<TripleTapController>().TapsForThrowingAway(), 3);
    EXPECT_EQ(Ends.size(), 1u);
    EXPECT_TRUE(IsOpen<StartLevelWindow>());
}

TEST_F(OfLevelWindows, AWonLevelLeadsToTheNextOne) {
    Play();
    LevelProcessManager::Instance()->ShowPauseWindow();
    Run(1);
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(1);
    EXPECT_FALSE(Windows().CurrentWindow()) << "a pause gives way at once";
    Run(4);
    ASSERT_TRUE(IsOpen<WinWindow>());
    Windows().TryToHideByBackButton();
    Run(1);
    ASSERT_TRUE(IsOpen<WinWindow>()) << "it can't be lost by mistake";
    EXPECT_TRUE(Find("Next")->Get<NextLevelButton>()->IsShown());
    PressNext();
    EXPECT_FALSE(Find("Next")->Get<NextLevelButton>()->IsShown());
    Run(2);
    ASSERT_TRUE(IsOpen<StartLevelWindow>());
    EXPECT_EQ(Text("LevelTargetText"), "4");
    EXPECT_FALSE(Part("Burn")->IsActiveSelf());
    EXPECT_FALSE(Part("Clock")->IsActiveSelf());
    Press("PlayButton");
    EXPECT_EQ(GameState::Instance().Get<LevelController>().CurLevelId, LevelId("Daybreak", 1));
    Run(3);
    EXPECT_EQ(Place(), "Kitchen_Daybreak");
    EXPECT_TRUE(LevelProcessManager::Instance()->IsLevelActive());
    EXPECT_FALSE(Windows().HasWindows());
}

TEST_F(OfLevelWindows, ATapShowsTheRestOfAWinFaster) {
    Play();
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    const auto secondsToGoOn = [&](float untilTap) {
        while (!Windows().CurrentWindow()) Run(0.1f);
        const auto window = Windows().CurrentWindow()->Get<WinWindow>();
        Run(untilTap);
        window->PointerClicked({});
        float seconds = untilTap;
        for (; !window->ContinueButton->Button()->IsInteractable() && seconds < 9; seconds += 0.1f) Run(0.1f);
        return seconds;
    };
    const float usual = secondsToGoOn(0);  // a tap this early doesn't count
    Run(1);
    PressNext();
    Run(2);
    Press("PlayButton");
    Run(3);
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    EXPECT_LT(secondsToGoOn(0.5f), usual * 0.6f);
}

TEST_F(OfLevelWindows, WhoStillTapsWhenTheWaysOnAppearStays) {
    Play();
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    while (!Windows().CurrentWindow()) Run(0.1f);
    const auto home = Windows().CurrentWindow()->Get<WinWindow>()->ContinueButton->Button();
    const auto next = Find("Next")->Get<Engine::Button>();
    const auto leavesBy = [&](const Engine::Ref<Engine::Button>& way) {
        way->Clicked.Fire();
        return !home->IsInteractable();
    };
    for (int i = 0; !home->IsInteractable() && i < 90; ++i) Run(0.1f);
    EXPECT_FALSE(leavesBy(home));
    EXPECT_FALSE(leavesBy(next));
    Run(0.55f);
    EXPECT_FALSE(leavesBy(next)) << "it has only just slid in";
    Run(0.5f);
    EXPECT_TRUE(leavesBy(next));
}

TEST_F(OfLevelWindows, TheLastLevelPromisesNoOther) {
    Play();
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(5);
    EXPECT_FALSE(Part("OnlyWay")->IsActive());
    PressNext();
    Run(2);
    Press("PlayButton");
    Run(3);
    GameState::Instance().Get<RewardsController>().ReceiveRewards({{"Waiter", RewardItemType::Booster, 1}},
                                                                  "test");
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(5);
    ASSERT_TRUE(IsOpen<WinWindow>());
    EXPECT_TRUE(Part("OnlyWay")->IsActive()) << "it is green now";
    Press("ContinueButton");
    EXPECT_TRUE(Find("Next")->Get<NextLevelButton>()->IsShown()) << "the booster has somewhere to fly to";
    EXPECT_FALSE(Find("Next")->IsActive());
}

TEST_F(OfLevelWindows, AnAdvertIsPaidForOnceEvenWhenTheWindowHasGone) {
    Play();
    Services::LocalPublisher publisher;
    publisher.ReadyAds = {"double_mfzs"};
    Engine::ConsoleCapture withoutFirstScene;
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(5);
    ASSERT_TRUE(IsOpen<WinWindow>());
    publisher.Delay = 4;
    publisher.AnswerCount = 2;
    Press("RewardButton");
    PressNext();
    Run(2);
    ASSERT_TRUE(IsOpen<StartLevelWindow>());
    auto money = [] {
        return GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
    };
    EXPECT_EQ(money(), 0);
    Run(4);
    EXPECT_EQ(money(), 100);
}

TEST_F(OfLevelWindows, AdvertsThatAreLeftDontWaitForThePublishersClock) {
    Configs = {{"Configs/Main/DefsConfig.xml",
                "<root><features advertisement='true'/><restaurant name='Daybreak'/></root>"},
               {"Configs/Main/AdsConfig.xml",
                "<root><placements><placement name='double_reward' enabled='true'/></placements></root>"}};
    Play();
    Services::LocalPublisher publisher;
    publisher.ReadyAds = {"double_mfzs"};
    Engine::ConsoleCapture withoutFirstScene;
    auto& bridge = Engine::Object::Create("Publisher")->Add<VelkManager>();
    Run(0.1f);
    publisher.Answers = Services::LocalPublisher::Mood::Silent;
    bridge.BrainCloudData.DoubleAdCount = 1;
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(5);
    ASSERT_TRUE(IsOpen<WinWindow>());
    EXPECT_TRUE(Part("RewardButton")->IsActive());
    EXPECT_EQ(Text("Count"), "1");
}

TEST_F(OfLevelWindows, AnAdvertAddsToTheMoneyThatFliesToTheWallet) {
    Play();
    Services::LocalPublisher publisher;
    publisher.ReadyAds = {"double_mfzs"};
    Engine::ConsoleCapture withoutFirstScene;
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    GameState::Instance().Get<RewardsController>().ReceiveRewards({{"Soft", RewardItemType::Currency, 250}},
                                                                  "test");
    LevelProcessManager::Instance()->CompleteLevel(true, LevelFinishReason::LevelWon);
    Run(5);
    ASSERT_TRUE(IsOpen<WinWindow>());
    EXPECT_EQ(Text("Amount"), "250");
    Press("RewardButton");
    Run(1);
    auto rewards = Windows().CurrentWindow()->Get<WinWindow>()->RewardHolder()->ActiveItems();
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0]->RewardItemInfo.Value, 400);
    Press("ContinueButton");
    Run(1.2f);
    EXPECT_EQ(Find("Coins")->Get<CurrencyUI>()->CountText()->Value, 400);
}

TEST(WinWindow, LargeRewardsGrowByLess) {
    for (const auto& [value, bonus] : {std::pair(150, 150), {200, 120}, {250, 150}, {450, 270}, {451, 300}}) {
        float multiplier = 0;
        EXPECT_EQ(WinWindow::DoubleReward(value, multiplier), bonus) << value;
    }
}
