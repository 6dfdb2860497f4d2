#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/core/player/CurrencyController.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventUI.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/events/EventCustomRewardItemViews.h"
#include "game/meta/rewards/events/TournamentCustomRewardItemView.h"
#include "game/meta/rewards/views/BoosterRewardItemView.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/meta/rewards/views/SoftCurrencyRewardItemView.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;
using enum RewardItemType;

namespace {

const std::string Text = " + Text + TextWrapper\n";
const std::string Bar = " + Slider + SliderWrapper\n";
const std::string Wallet =
    "Coins at=-800,600 size=200,100 + CurrencyUI currency=Soft + AnimatedCounter Value=Coins" + Text;

struct OfRewardKinds : RestaurantGame {
    Ref<RewardItemViewsHolder> Holder;

    void Show(const std::string& list, const std::string& view, const std::string& parts,
              const std::string& hud = "") {
        Engine::AssetFiles::AddText(
            Engine::Assets::Current(), "still.skeleton",
            "bones\n  all\nanimations\n  stand length=0.5\n    all turn=[0:0 0.5:9]\n");
        OpenRoom("",
                 hud + "Rewards + RewardItemViewsHolder ItemView=Item " + list +
                     "=[Special]\n"
                     "  Item size=100 + RewardItemView counts=[Amount] + FlyingRewardBehaviour duration=0.5\n"
                     "    + ShowRewardAnimation AlphaItem=Parts RewardImageTransform=Picture "
                     "scales=[{start_frame=0 end_frame=6 end_value=1}]\n"
                     "    Picture + Image\n"
                     "    Parts + CanvasGroup\n"
                     "      Amount + RewardCountView types=[Currency Booster] Value=Amount" +
                     Text + "  Special active=false + " + view + "\n" + parts);
        Holder = Find("Rewards")->Get<RewardItemViewsHolder>();
    }
    template <class T>
    Ref<T> Reveal(const RewardItemInfo& info) {
        info.Type == Unknown ? Holder->Init(RewardItemViewsHolder::Items{})
                             : Holder->Init(RewardsController::ConvertRewardInfoToRewardItem(info));
        if (Holder->ActiveItems().empty()) return {};
        Ref<T> view = Holder->ActiveItems()[0]->template Get<T>();
        view->GetShowRewardAnimation()->Hide();
        view->GetShowRewardAnimation()->CreateAnimation(view);
        return view;
    }
    static float ValueOf(const Ref<SliderWrapper>& bar) { return bar->Slider()->Value(); }
    static std::string TextOf(const Ref<TextWrapper>& text) { return text->Text()->GetText(); }
};

struct OfBoosterRewards : OfRewardKinds {
    void SetUp() override {
        RestaurantGame::SetUp();
        Configs.push_back({"Configs/Main/DefsConfig.xml",
                           "<root><boosters><booster type='Waiter' parts_count='3'/></boosters></root>"});
        OfRewardKinds::Show(
            "custom_views", "BoosterRewardItemView stands_for={type=Booster}",
            "    PartImage + Image\n"
            "    Views\n"
            "      ProgressBar + BoosterPartProgressBar ProgressBar=Fill ProgressAmount=Figures\n"
            "        Fill" +
                Bar + "        Figures" + Text +
                "      Checkmark\n"
                "      PlusOne\n"
                "        PlusOneText" +
                Text);
    }
    Ref<BoosterRewardItemView> Earn(int32_t parts) {
        GameState::Instance().Get<BoostersController>().AddBoosterParts(BoosterType::Waiter, parts, "test");
        return Reveal<BoosterRewardItemView>({"Waiter", Booster, parts});
    }
};

}  // namespace

TEST_F(OfBoosterRewards, PartsFillTheBarAndTurnIntoAWholeOne) {
    Earn(2);
    Ref<BoosterRewardItemView> view = Earn(2);
    EXPECT_FALSE(view->IsFullBooster());
    Ref<SliderWrapper> bar = view->ProgressBar->ProgressBar;
    EXPECT_NEAR(ValueOf(bar), 2 / 3.f, 0.01f) << "where it was before";
    Run(4);
    EXPECT_FALSE(view->ProgressBar->Owner().IsActive());
    EXPECT_FALSE(view->BoosterPartImage->Owner().IsActive());
    EXPECT_TRUE(view->BaseRewardView->RewardImage->Owner().IsActive());
    EXPECT_TRUE(view->PlusOneView->IsActive());
    EXPECT_EQ(TextOf(view->PlusOneText), "+1");
    EXPECT_EQ(view->BaseRewardView->Owner().LocalRotation().Y, 0);

    view = Earn(6);
    EXPECT_TRUE(view->IsFullBooster());
    EXPECT_EQ(TextOf(view->PlusOneText), "+2");
    EXPECT_FALSE(view->ActiveCountView()) << "the bar says it all";
    EXPECT_TRUE(view->BoosterPartImage->Owner().IsActive());
}

TEST_F(OfRewardKinds, CoinsFlyOneAfterTheOther) {
    const std::string coin = " + Image + SoftCurrency_CoinView\n";
    Show("custom_views",
         "SoftCurrencyRewardItemView stands_for={type=Currency} coins=[A B C] delay_between_coins=0.4",
         "    CoinsRoot\n      Pile + Skeleton data=still + UiSkeletonWrapper\n      A at=50,0" + coin +
             "      B" + coin + "      C" + coin,
         Wallet);
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 30, "test");
    Run(2);
    Ref<CurrencyUI> wallet = Find("Coins")->Get<CurrencyUI>();
    wallet->SetupCounterAnimation(30);
    for (int round = 0; round < 2; ++round) {
        auto view = Reveal<SoftCurrencyRewardItemView>({"Soft", Currency, 30});
        EXPECT_EQ(view->Coins[0]->Owner().LocalPosition().X, 50) << "back in the pile";
        Run(0.5f);
        ASSERT_TRUE(view->GetFlyingAnimation(0, false).IsAlive());
        Run(1.2f);
        EXPECT_FALSE(view->Coins[0]->ActiveInHierarchy()) << "it has landed";
        EXPECT_TRUE(view->Coins[2]->ActiveInHierarchy()) << "it is on its way";
        Run(2);
        EXPECT_FALSE(view->Coins[2]->ActiveInHierarchy());
        EXPECT_EQ(wallet->CountText()->Value, 30);
    }
}

// ---- Events ------------------------------------------------------------------------------------------

namespace {

struct Tournament final : TournamentsManager {
    int32_t Score = 0;
    bool CanEarnScores() const override { return true; }
    int32_t PlayerLocalScore() const override { return Score; }
    int32_t MinScore() const override { return 50; }
    Engine::Promise<Setup> LoadSpriteSetup() override { return Engine::Promise<Setup>::Resolved(nullptr); }
};
struct Strike final : StrikeEventManager {
    int32_t Wins = 0;
    Strike() : StrikeEventManager(false) {}
    bool IsEventActive() const override { return true; }
    Tarvik::TimeDelta RemainingTime() const override { return Tarvik::TimeDelta::FromSec(9); }
    int32_t Progress() const override { return Wins; }
};
struct Subscribers final : SubscribersEventManager {
    bool IsEventActive() const override { return true; }
    bool IsEventOn() const override { return true; }
    Tarvik::TimeDelta RemainingTime() const override { return Tarvik::TimeDelta::FromSec(9); }
    int32_t MaxProgress() const override { return 6; }
    int32_t CurrentStep() const override { return 1; }
    int32_t RewardToShowIndex() const override { return 1; }
    bool HasUnrewardedProgress() const override { return true; }
    int32_t GetProgressAtStep(int32_t) const override { return 3; }
    int32_t GetWinsBetweenSteps(int32_t, int32_t) const override { return 3; }
};

struct OfEventRewards : OfRewardKinds {
    template <class T>
    T& Begin() {
        return GameState::Instance().ManagerResolver().AddManager(std::make_unique<T>(), this);
    }
    const std::string Steps = "    Root\n      ProgressBar" + Bar + "      StepText" + Text +
                              "      Checkmark + Skeleton data=still + UiSkeletonWrapper\n      Reward + "
                              "Image\n      Subscriber + Image\n";
};

}  // namespace

TEST_F(OfEventRewards, ATournamentShowsTheWayInAndThenTheScore) {
    Show("event_views", "TournamentCustomRewardItemView",
         "    Root\n      ProgressBar" + Bar + "      Target + Image\n      IntroText" + Text +
             "      Progress\n        Score + AnimatedCounter Value=Score" + Text +
             "        DeltaRoot\n          Delta + AnimatedCounter Value=Delta" + Text + "      Reward\n");
    EXPECT_FALSE(Reveal<TournamentCustomRewardItemView>({})) << "there is none";
    // Replaces the game's manager with the test's own.
    GameState::Instance().ManagerResolver().RemoveManager<TournamentsManager>();
    auto& tournament = Begin<Tournament>();
    tournament.Score = 55;
    EXPECT_FALSE(Reveal<TournamentCustomRewardItemView>({})) << "the level has changed nothing";
    GameState::Instance().Get<TournamentsController>().LastPlayerScoreChange = 15;

    auto view = Reveal<TournamentCustomRewardItemView>({});
    ASSERT_TRUE(view);
    EXPECT_EQ(TextOf(view->IntroProgressText), "55/50");
    EXPECT_NEAR(ValueOf(view->ProgressBar), 0.8f, 0.01f);
    EXPECT_TRUE(view->RewardView->IsActive());
    Run(1.6f);
    EXPECT_EQ(ValueOf(view->ProgressBar), 1);

    tournament.Score = 75;
    view = Reveal<TournamentCustomRewardItemView>({});
    EXPECT_FALSE(view->RewardView->IsActive());
    EXPECT_EQ(view->ScoreCounter->Value, 60);
    EXPECT_EQ(TextOf(view->DeltaScoreCounter->Get<TextWrapper>()), "+15");
    Run(3);
    EXPECT_EQ(view->ScoreCounter->Value, 75);
    EXPECT_EQ(view->DeltaScoreRoot->LocalScale().X, 0);
}

TEST_F(OfEventRewards, AStrikeFillsItsBarUpToTheMark) {
    Show("event_views", "StrikeEventCustomRewardItemView", Steps);
    // Replaces the game's manager with the test's own.
    GameState::Instance().ManagerResolver().RemoveManager<StrikeEventManager>();
    auto& strike = Begin<Strike>();
    EXPECT_FALSE(Reveal<StrikeEventCustomRewardItemView>({}));
    strike.Wins = 3;
    GameState::Instance().Get<StrikeEventController>().LastProgress = 2;
    auto view = Reveal<StrikeEventCustomRewardItemView>({});
    EXPECT_EQ(TextOf(view->StepProgressText), "3/5");
    EXPECT_FALSE(view->Checkmark->Owner().IsActive());
    Run(0.9f);
    EXPECT_GT(ValueOf(view->ProgressBar), 0.42f);
    EXPECT_LT(ValueOf(view->ProgressBar), 0.58f) << "a fifth takes a second";
    strike.Wins = 5;
    view = Reveal<StrikeEventCustomRewardItemView>({});
    EXPECT_TRUE(view->Checkmark->Owner().IsActive());
    EXPECT_FALSE(view->StepProgressText->Owner().IsActive());
}

TEST_F(OfEventRewards, ANewSubscribersRewardFliesOnce) {
    Show("event_views", "SubscribersEventCustomRewardItemView", Steps,
         "Event at=500,500 + SubscribersEventUI Button=Event + Button + ButtonWrapper\n"
         "  DefaultIcon + Image\n  RewardIcon + Image\n  Timer" +
             Text + "    + TimerView Text=Timer\n");
    // Replaces the game's manager with the test's own.
    GameState::Instance().ManagerResolver().RemoveManager<SubscribersEventManager>();
    Begin<Subscribers>();
    UiManager::FindUi<SubscribersEventUI>()->Init();
    SubscribersEventController& state = GameState::Instance().Get<SubscribersEventController>();
    auto view = Reveal<SubscribersEventCustomRewardItemView>({});
    ASSERT_TRUE(view);
    Run(1);
    Engine::Sequence flight = view->GetFlyingAnimation(0, false);
    EXPECT_EQ(state.LastShownWinWindowStep, 1);
    Run(0.7f);
    EXPECT_FALSE(Find("RewardIcon")->IsActive()) << "it is on its way";
    Run(2);
    EXPECT_TRUE(Find("RewardIcon")->IsActive());
    EXPECT_EQ(view->RootTransform->LocalScale().X, 0);
    EXPECT_LT(view->GetFlyingAnimation(0, false).Duration(), 1.2f) << "only the view goes";
}
