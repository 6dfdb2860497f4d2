#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyController.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/views/RewardPopupView.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;
using enum RewardItemType;

namespace {

// RewardItemViewsHolder makes copies of this view.
const std::string Item =
    "Item size=100 + RewardItemView counts=[Count] + FlyingRewardBehaviour duration=0.5\n"
    "  Picture + Image\n"
    "  Count + Text + TextWrapper\n"
    "    + RewardCountViewFormatted Value=Count types=[Currency Booster Energy EndlessEnergy Avatar]\n";

std::string Below(int depth, std::string_view lines) {
    std::string text;
    for (std::string_view line : Engine::Split(lines, '\n'))
        if (!line.empty()) text += std::string(depth * 2, ' ') + std::string(line) + "\n";
    return text;
}

struct OfRewardViews : RestaurantGame {
    static RewardsController& Rewards() { return GameState::Instance().Get<RewardsController>(); }
    static RewardsController::Items Items(const std::vector<RewardItemInfo>& infos) {
        return Rewards().ConvertRewardInfosToRewardItems(infos, "test");
    }
    static std::string Names(const RewardItemViewsHolder& holder) {
        std::string names;
        for (const auto& view : holder.ActiveItems()) names += view->RewardItemInfo.Name + " ";
        return names;
    }
};

}  // namespace

TEST_F(OfRewardViews, AHolderKeepsItsViews) {
    OpenRoom("", "Rewards + RewardItemViewsHolder ItemView=Item custom_views=[Coin]\n" + Below(1, Item) +
                     "  Coin active=false + CustomRewardItemView stands_for={type=Currency name=Soft}\n");
    Ref<RewardItemViewsHolder> holder = Find("Rewards")->Get<RewardItemViewsHolder>();
    const size_t samples = holder->Owner().ChildCount();
    holder->Init(Items({{"Soft", Currency, 1}, {"Hard", Currency, 2}, {"Soft", Currency, 3}}));
    EXPECT_EQ(Names(*holder), "Soft Hard Soft ");
    EXPECT_TRUE(holder->ActiveItems()[0]->Get<CustomRewardItemView>());
    EXPECT_FALSE(holder->ActiveItems()[1]->Get<CustomRewardItemView>());
    holder->Init(Items({{"Soft", Currency, 4}}));
    EXPECT_EQ(holder->Owner().ChildCount(), samples + 3) << "nothing new was made";
    int shown = 0;
    for (const auto& child : holder->Owner().Children()) shown += child->IsActiveSelf();
    EXPECT_EQ(shown, 1);
}

TEST_F(OfRewardViews, ManyStandInLinesRatherThanBecomeTiny) {
    OpenRoom("", "Rewards size=500,320 + Lines spacing=10 + RewardItemViewsHolder ItemView=Item\n" +
                     Below(1, Item));
    const Ref<RewardItemViewsHolder> holder = Find("Rewards")->Get<RewardItemViewsHolder>();
    struct Case {
        size_t Count;
        int Lines;
        float Scale;
    };
    for (const Case& each : {Case{4, 1, 1}, {5, 2, 1}, {20, 4, 0.8f}, {1, 1, 1}}) {
        holder->Init(Items(std::vector<RewardItemInfo>(each.Count, {"Soft", Currency, 1})));
        Run(0.1f);
        std::set<float> heights;
        for (const auto& view : holder->ActiveItems()) heights.insert(view->Owner().LocalPosition().Y);
        EXPECT_EQ(heights.size(), each.Lines) << each.Count;
        EXPECT_NEAR(holder->Owner().LocalScale().X, each.Scale, 0.001f) << each.Count;
    }
}

TEST_F(OfRewardViews, EachKindHasItsOwnCount) {
    Configs.push_back({"Configs/Main/DefsConfig.xml",
                       "<root><boosters><booster type='Waiter' parts_count='3'/></boosters></root>"});
    OpenRoom("", "Rewards + RewardItemViewsHolder ItemView=Item\n" + Below(1, Item));
    Ref<RewardItemViewsHolder> holder = Find("Rewards")->Get<RewardItemViewsHolder>();
    const std::pair<RewardItemInfo, const char*> cases[] = {
        {{"Soft", Currency, 150}, "150"},
        {{"Waiter", Booster, 6}, "x2"},  // two boosters of three parts each
        {{"Waiter", Booster, 4}, "x4"},  // no whole number of boosters, so the parts are counted
        {{"", Energy, 10}, "+10"},
    };
    for (const auto& [info, text] : cases) {
        holder->Init(RewardsController::ConvertRewardInfoToRewardItem(info));
        Ref<RewardCountView> count = holder->ActiveItems()[0]->ActiveCountView();
        ASSERT_TRUE(count);
        EXPECT_EQ(count->Get<Engine::Text>()->GetText(), text);
    }
    holder->Init(RewardsController::ConvertRewardInfoToRewardItem({"x", Visitor, 1}));
    EXPECT_FALSE(holder->ActiveItems()[0]->ActiveCountView());
}

TEST_F(OfRewardViews, APictureFliesToItsCounterWhichThenCounts) {
    OpenRoom(
        "",
        "Coins at=-800,600 size=200,100 + CurrencyUI currency=Soft + AnimatedCounter Value=Coins + Text + "
        "TextWrapper\n"
        "Flying + FlyingRewardsHelper + RewardItemViewsHolder ItemView=Item\n" +
            Below(1, Item));
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 30, "test");
    Run(2);
    Ref<CurrencyUI> coins = Find("Coins")->Get<CurrencyUI>();
    coins->SetupCounterAnimation(30);
    ASSERT_EQ(coins->CountText()->Value, 0);

    Ref<FlyingRewardsHelper> helper = Find("Flying")->Get<FlyingRewardsHelper>();
    const RewardItemInfo thirty{"Soft", Currency, 30};
    Ref<BaseRewardItemView> first = helper->SpawnFlyIcon(thirty, helper->Owner().Position(), 0);
    Ref<BaseRewardItemView> second = helper->SpawnFlyIcon(thirty, coins->Owner().Position(), 0);
    EXPECT_NE(first, second) << "the first one is still there";
    EXPECT_FALSE(helper->SpawnFlyIcon({"", Unknown, 1}, {}, 0));

    ASSERT_TRUE(first->GetFlyingAnimation(0, false).IsAlive());
    Run(0.95f);
    EXPECT_LT((first->Owner().Position() - coins->RewardTargetPosition()).XY().Length(), 150);
    EXPECT_EQ(coins->CountText()->Value, 0);
    Run(1.5f);
    EXPECT_FALSE(first->ActiveInHierarchy());
    EXPECT_EQ(coins->CountText()->Value, 30);
    second->RewardItemInfo.Type = BlogXp;
    EXPECT_FALSE(second->GetFlyingAnimation(0, false).IsAlive()) << "nothing in the HUD takes it";
}

TEST_F(OfRewardViews, OnePopupIsSeenAtATime) {
    const std::string popup = " active=false + RewardPopupView Layout=Holder\n  Holder size=1\n" +
                              Below(2, "ItemView" + Item.substr(4));
    OpenRoom("", "One" + popup + "Two" + popup);
    Ref<RewardPopupView> one = Find("One")->Get<RewardPopupView>(), two = Find("Two")->Get<RewardPopupView>();
    const std::vector<RewardItemInfo> seven(7, {"Soft", Currency, 1});
    one->Init(Items(seven), true);
    two->Init(Items({{"Soft", Currency, 1}}), false);
    EXPECT_EQ(one->Holder->Size(), Engine::Vec2(175 + 3 * 95, 160 + 115)) << "two rows of up to four";
    EXPECT_TRUE(one->IsShown());
    two->Show();
    Run(0.7f);
    EXPECT_TRUE(two->IsShown());
    EXPECT_FALSE(one->Owner().IsActive());
    one->Show();
    Run(0.1f);
    one->Owner().Parent()->SetActive(false);  // as if the popups' window were hidden during the animation
    one->Owner().Parent()->SetActive(true);
    EXPECT_FALSE(one->Owner().IsActive());
    one->Show();
    Run(0.7f);
    EXPECT_TRUE(one->IsShown());
}

TEST_F(OfRewardViews, AHintListsRewardsUntilTheNextTap) {
    OpenRoom("",
             "Shop size=10\nCard at=200,0 size=10\n"
             "Hints + RewardHintsHolder RewardHint=Hint\n"
             "Hint + RewardHint ItemView=Item HintView=Hint + HintView\n"
             "  Rows\n    Row\n" +
                 Below(1, Item));
    Ref<RewardHintsHolder> hints = Find("Hints")->Get<RewardHintsHolder>();
    const auto rows = [](const RewardHint& hint) {
        std::string text;
        for (const auto& row : hint.RawsParent->Children())
            if (row->IsActiveSelf()) text += std::to_string(row->ChildCount()) + " ";
        return text;
    };
    const auto seven = Items(std::vector<RewardItemInfo>(7, {"Soft", Currency, 1}));
    hints->ShowRewardHint(Find("Shop"), seven);
    Ref<RewardHint> ofShop = hints->Owner().GetBelow<RewardHint>();
    ASSERT_TRUE(ofShop);
    EXPECT_EQ(rows(*ofShop), "4 3 ");
    hints->ShowRewardHint(Find("Card"), seven);
    Run(0.5f);
    EXPECT_FALSE(ofShop->Owner().IsActive());
    Ref<RewardHint> ofCard = hints->Owner().GetBelow<RewardHint>();
    EXPECT_NEAR(ofCard->Owner().Position().X, Find("Card")->Position().X, 0.01f);
    Engine::Input::Current().Press({5, 5});
    Run(0.5f);
    EXPECT_FALSE(ofCard->Owner().IsActive());
}

TEST_F(OfRewardViews, AHintStaysWithinItsWindow) {
    OpenRoom("",
             "Window size=1000\n"
             "  First at=-450,0 size=10\n  Middle size=10\n  Last at=450,0 size=10\n"
             "  Hints + RewardHintsHolder RewardHint=Hint Within=Window\n"
             "  Hint size=400,100 + RewardHint ItemView=Item HintView=Hint + HintView\n"
             "    Rows\n      Row\n" +
                 Below(2, Item));
    Ref<RewardHintsHolder> hints = Find("Hints")->Get<RewardHintsHolder>();
    const std::pair<const char*, float> leftEdges[] = {{"First", -500}, {"Middle", -200}, {"Last", 100}};
    for (const auto& [gift, left] : leftEdges) {
        hints->ShowRewardHint(Find(gift), Items({{"Soft", Currency, 1}}));
        const Engine::Object& hint = hints->Owner().Children().back()->Get<RewardHint>()->Owner();
        EXPECT_NEAR(hint.Position().X, Find(gift)->Position().X, 0.01f) << gift;
        EXPECT_NEAR(hint.LocalPosition().X + hint.LocalRect().Left(), left, 0.01f) << gift;
    }
}

// ---- Windows -----------------------------------------------------------------------------------------

namespace {

struct OfRewardWindows : OfRewardViews {
    std::vector<std::string> Heard;

    void SetUp() override {
        RestaurantGame::SetUp();
        const std::string window =
            " + WindowController + WindowShowHideAnimation + CanvasGroup\n"
            "  Rewards + Row + CanvasGroup + RewardItemViewsHolder ItemView=Item\n" +
            Below(2, Item) + "  CollectRewardButton size=100 at=0,-300 + Image + Button + ButtonWrapper\n";
        CommonWindows.push_back(
            {"CommonRewardWindow.template",
             "CommonRewardWindow size=900 + CommonRewardWindow" + window + "  Title + Text + LocaleText\n"});
        OpenRoom("",
                 "Coins at=-800,600 size=200,100 + CurrencyUI currency=Soft + AnimatedCounter Value=Coins + "
                 "Text + TextWrapper\n");
        Tarvik::EventManager::Subscribe<RewardWindow_ShowItemsAnimCompleted>(
            this, [this](const RewardWindow_ShowItemsAnimCompleted&) { Heard.push_back("shown"); });
        Tarvik::EventManager::Subscribe<RewardWindow_PlayItemsAnimCompleted>(
            this, [this](const RewardWindow_PlayItemsAnimCompleted&) { Heard.push_back("flown"); });
    }
};

}  // namespace

TEST_F(OfRewardWindows, CreditAtOnceAndCollectOnce) {
    Rewards().ReceiveRewards({{"Soft", Currency, 100}, {"Daybreak", UpgradePoint, 1}, {"Hard", Currency, 5}},
                             "test");
    int ended = 0;
    Windows().ShowWindow<CommonRewardWindow>([&](CommonRewardWindow& window) {
        window.Init();
        window.SetupHideAction([&] { ++ended; });
        window.Controller()->Show();
    });
    EXPECT_EQ(GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 100);
    Run(1);
    Ref<CommonRewardWindow> window = Windows().CurrentWindow()->Get<CommonRewardWindow>();
    EXPECT_EQ(Names(*window->RewardHolder()), "Hard Soft Daybreak ");
    Ref<Engine::Canvas> hud = Find("Hud")->Get<Engine::Canvas>();
    const Engine::Sorting behind = hud->GetSorting();
    Tap("CollectRewardButton");
    EXPECT_FALSE(window->CollectRewardButton->Owner().IsActive()) << "there is nothing to tap a second time";
    EXPECT_GT(hud->GetSorting(), behind) << "the counters are seen while the rewards fly to them";
    Run(0.4f);
    EXPECT_EQ(window->Get<Engine::CanvasGroup>()->Alpha(), 0) << "an empty panel stands behind what flies";
    EXPECT_TRUE(window->RewardHolder()->Get<Engine::CanvasGroup>()->IgnoresParentGroups());
    Run(4);
    EXPECT_TRUE(hud->GetSorting() == behind);
    EXPECT_EQ(Heard, (std::vector<std::string>{"shown", "flown"}));
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_EQ(Find("Coins")->Get<CurrencyUI>()->CountText()->Value, 100);
}
