/*
 * Checks how HUD elements slide out of view and back, and what the manager, layout groups,
 * windows, currency counters and attention marks make of it. OfHud builds the game state, a
 * UiManager and a canvas; its Add makes an element and Ready announces the scene, after which the
 * manager knows the element. OfHudGroup adds a column of two elements and OfWallet a currency
 * counter, and both call Ready at the end of their SetUp. Tests move time on with Frames, while
 * true passed to Show or Hide puts an element in place at once.
 */
#include "engine/graphics/Renderer.h"
#include "engine/text/Text.h"
#include "engine/ui/Layout.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/hud/AttentionMark.h"
#include "game/ui/hud/BaseLayoutUI.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/MovingUIElement.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/UICanvas.h"
#include "game/ui/windows/WindowManager.h"
#include "game/ui/windows/WindowShowHideAnimation.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;
using Engine::Vec2;
using Tarvik::EventManager;

namespace {

// Heard logs both callbacks in the order they come, which lets a test tell the start of a slide
// from its end.
struct PlayButton : BaseUI {
    std::string Heard;
    void SetInteractable(bool enable) override { Heard += enable ? "usable " : "unusable "; }
    void OnVisibleChanged() override { Heard += "there "; }
};
struct MapButton final : PlayButton {};

struct HasFiles {
    MemoryFiles Files;
};

// HasFiles is the first base so that Files is built before the screen and destroyed after it.
struct OfHud : HasFiles, UiScreen, Engine::Referable {
    Ref<UiManager> Manager;
    int Shown = 0;

    void SetUp() override {
        UiScreen::SetUp();
        GameState::TryCreate();
        Manager = &GameState::Instance().ManagerResolver().AddManager(std::make_unique<UiManager>(), this);
        UICanvas& canvas = Sheet->Owner().Add<UICanvas>();
        // Ready puts the elements under this object, so it has to be set before.
        canvas.UIElementsParent = Place("elements", nullptr, {}, {2731, 1536});
        EventManager::Subscribe<UiShown>(this, [this](const UiShown&) { ++Shown; });
    }
    template <class T>
    Ref<T> Add(Vec2 place, Ref<Engine::Object> parent = nullptr) {
        T& ui = Place("ui", parent, place, {100, 100})->template Add<T>();
        // To be hidden is to be moved by this vector: an element resting at height 10 hides at
        // 210.
        ui.MoveDirectionVector = {0, 200};
        return &ui;
    }
    // The manager finds an element only when this has run after the element was added, so a test
    // that adds more calls it again.
    void Ready() {
        EventManager::Fire(Scene_Initialized{});
        Frames();
    }
    static float Height(const Ref<BaseUI>& ui) { return ui->Owner().AnchoredPosition().Y; }
};

}  // namespace

TEST_F(OfHud, ElementsSlideAwayAndBack) {
    Ref<PlayButton> play = Add<PlayButton>({0, 10});
    Ready();
    EXPECT_EQ(play->Owner().Parent(), UICanvas::Instance()->UIElementsParent);
    play->Hide(false);
    EXPECT_FALSE(play->IsShown());
    Frames(15);
    EXPECT_GT(Height(play), 20);
    // The way out has not called SetInteractable so far; the first word comes with Show.
    EXPECT_EQ(play->Heard, "");
    // A full slide takes 30 frames and the way back takes its share of that: from an offset of 100
    // it is 0.5 * 30 = 15 frames. After one frame less the element must not count as shown yet,
    // and three frames later it must.
    const float progress = play->LocalHideOffset().Y / 200;
    play->Show(false);
    EXPECT_EQ(play->Heard, "usable ");
    Frames(static_cast<int>(progress * 30) - 1);
    EXPECT_EQ(Shown, 0);
    Frames(3);
    EXPECT_EQ(Height(play), 10) << "back in as much time as it was away";
    EXPECT_EQ(Shown, 1);
    EXPECT_EQ(play->Heard, "usable there ");

    play->Hide(true);
    EXPECT_EQ(Height(play), 210);
    EXPECT_EQ(Shown, 1);
    // The second announcement must not take the hidden height of 210 for the resting place, or
    // Show would not lead back to 10.
    Ready();  // again, while the element is hidden
    play->Show(true);
    EXPECT_EQ(Height(play), 10);
    EXPECT_EQ(Shown, 2);
}

TEST_F(OfHud, EachElementFollowsTheWindowsInItsOwnWay) {
    Ref<PlayButton> shows = Add<PlayButton>({}), hides = Add<PlayButton>({}), stays = Add<PlayButton>({});
    hides->Behaviour = WindowClosedUIBehaviour::AutoHide;
    stays->Behaviour = WindowClosedUIBehaviour::None;
    Ready();
    EXPECT_FALSE(hides->IsShown());
    hides->Show(true);
    shows->Hide(true);
    stays->Hide(true);
    // A closed window brings back an element with the default behaviour, sends an AutoHide one
    // away and leaves None as it was. Each is first put where a wrong reaction would be seen:
    // stays is hidden, so showing it by mistake would fail the test.
    UiExtensions::OnWindowHidden(Manager->GetAllUi());
    EXPECT_TRUE(shows->IsShown());
    EXPECT_FALSE(hides->IsShown());
    EXPECT_FALSE(stays->IsShown());
}

TEST_F(OfHud, TheManagerFindsElementsByClassAndForgetsTheDead) {
    Ref<PlayButton> play = Add<PlayButton>({});
    Ref<MapButton> shop = Add<MapButton>({});
    Ref<PlayButton> ignored = Add<PlayButton>({});
    ignored->IgnoredByUIManager = true;
    EXPECT_TRUE(Manager->GetUi<BaseUI>().empty()) << "nobody is ready yet";
    Ready();
    // MapButton derives from PlayButton and still isn't counted here, so a class asked for has to
    // match exactly. BaseUI stands for both of them, and the ignored element is missing from
    // either answer.
    EXPECT_EQ(Manager->GetUi<PlayButton>().size(), 1u);
    EXPECT_EQ(Manager->GetUi<BaseUI>().size(), 2u);
    const auto isShop = [&](const BaseUI& ui) { return &ui == shop.Get(); };
    EXPECT_EQ(Manager->GetUi<BaseUI>(isShop).size(), 1u);
    auto all = Manager->GetAllUi();

    shop->Owner().Destroy();
    EXPECT_EQ(Manager->GetUi<BaseUI>().size(), 1u);
    EXPECT_EQ(Manager->GetAllUi().size(), 1u);
    // This list was taken before shop died and still holds a Ref to it, which Hide and IsAnyShown
    // have to pass over.
    UiExtensions::Hide(all, true);
    EXPECT_FALSE(UiExtensions::IsAnyShown(all));
    // A Ref to a dead element equals an empty one, and so the old list contains it.
    EXPECT_TRUE(UiExtensions::Contains(all, Ref<BaseUI>()));
}

// ---- Groups ------------------------------------------------------------------------------------------

namespace {

struct OfHudGroup : OfHud {
    Ref<BaseLayoutUI> Column;
    Ref<BaseLayoutElementUI> First, Second;

    void SetUp() override {
        OfHud::SetUp();
        BrothwickContext::Instance();  // creates the window manager
        Ref<Engine::Object> place = Place("column", nullptr, {}, {100, 500});
        // The elements are 100 high and hang from the top of the column, which puts their centres
        // at -50 and -150.
        place->Add<Engine::Column>().SetAlignment(Engine::Alignment::Top);
        Column = &place->Add<BaseLayoutUI>();
        First = Add<BaseLayoutElementUI>({}, place);
        Second = Add<BaseLayoutElementUI>({}, place);
        Ready();
    }
    Ref<WindowController> Open() {
        Ref<Engine::Object> object = Place("window", nullptr, {}, {});
        object->Add<WindowShowHideAnimation>();
        WindowController& window = object->Add<WindowController>();
        window.Show(true);
        return &window;
    }
};

}  // namespace

TEST_F(OfHudGroup, ItPacksItselfWhenSomethingComesOrGoes) {
    EXPECT_EQ(Height(Second), -150);
    // Second moves up into the free slot, from -150 to -50. No frame runs in between, so the
    // packing has to happen within the call itself.
    First->Owner().SetActive(false);
    EXPECT_EQ(Height(Second), -50);
    First->Owner().SetActive(true);
    EXPECT_EQ(Height(Second), -150);
    First->Owner().Destroy();
    EXPECT_EQ(Height(Second), -50);
    EXPECT_FALSE(Column->Layout->IsEnabled()) << "it rests, so that elements can slide";

    // A layout element without a column is hidden from the start. Once attached, it takes the slot
    // below Second, which has moved up to -50, and so lands at -150.
    Ref<BaseLayoutElementUI> third = Add<BaseLayoutElementUI>({});
    EXPECT_FALSE(third->IsShown()) << "it belongs nowhere";
    third->Show(true);
    third->AttachTo(*Column);
    EXPECT_EQ(Height(third), -150);
}

// A HUD in which nothing moves must not give the renderer a changed frame. The text, counter and
// image are there because each could cause one. The 60 frames leave ample time for the slide of 30
// to end before the quiet is checked.
TEST_F(OfHudGroup, AtRestNothingIsBuiltAnew) {
    First->Owner().Add<Engine::Text>().SetText("5 / 5");
    Second->Owner().Add<CurrencyUI>();
    Second->Owner().Add<Engine::Image>();
    Ready();
    Second->Hide(false);
    Frames(5);
    EXPECT_TRUE(Engine::Renderer::Current().LastFrame().Changed);
    Frames(60);
    for (int i = 0; i < 120; ++i) {
        Frames();
        ASSERT_FALSE(Engine::Renderer::Current().LastFrame().Changed) << i;
    }
}

TEST_F(OfHudGroup, WhatItDoesNotPlaceItselfStaysWhereItIs) {
    // A plain BaseUI inside First is not a layout element, so updating the column has to leave its
    // offset alone: it must neither be reset nor added again with each of the three updates.
    Ref<BaseUI> inner = Add<BaseUI>({0, 10}, &First->Owner());
    Ready();
    inner->Hide(true);
    for (int i = 0; i < 3; ++i) Column->UpdateLayout();
    EXPECT_EQ(Height(inner), 10 + 200);
    inner->Show(true);
    EXPECT_EQ(Height(inner), 10);
}

TEST_F(OfHudGroup, HiddenElementsKeepTheirDistance) {
    // Second hides while its slot is at -150 and then gets the slot at -50, so it waits at -50 +
    // 200 = 150. Show must lead to the new slot, and switching the whole group off and on
    // meanwhile must not mix the offset into it.
    Second->Hide(true);
    First->Owner().SetActive(false);
    EXPECT_EQ(Height(Second), -50 + 200);
    Column->Owner().Parent()->SetActive(false);
    Column->Owner().Parent()->SetActive(true);
    Second->Show(true);
    EXPECT_EQ(Height(Second), -50);
}

TEST_F(OfHudGroup, WhatComesUnderAWindowComesHidden) {
    // With First gone Second stands at -50. First comes back while a window is open and so starts
    // hidden, at 150, but it still takes up its slot and pushes Second down to -150. Second was
    // there before and is not sent away.
    First->Owner().SetActive(false);
    Open();
    First->Owner().SetActive(true);
    EXPECT_FALSE(First->IsShown());
    EXPECT_EQ(Height(First), -50 + 200);
    EXPECT_EQ(Height(Second), -150);
}

TEST_F(OfHudGroup, AMovingElementGivesWayToWindows) {
    struct MapWindow final : BaseWindow {};
    MovingUIElement& element = Place("element", nullptr, {0, 50}, {100, 100})->Add<MovingUIElement>();
    element.MoveDirectionVector = {0, 300};
    // The list names window classes by text, so MapWindow has to be registered under the same
    // name.
    element.UseWithWindows = {{"MapWindow"}};
    Engine::Types::Add<MapWindow>("MapWindow");
    Frames();
    const auto height = [&] { return element.Owner().LocalPosition().Y; };
    Ref<WindowController> first = Open(), second = Open();
    Frames(40);
    EXPECT_EQ(height(), 350);
    // One window of two is left, and that is enough to keep the element at 50 + 300 = 350.
    second->Hide(true);
    Frames(40);
    EXPECT_EQ(height(), 350) << "another one is still open";
    // The window was already open without being a MapWindow. The event therefore has to be fired
    // by hand, and it brings the element back although a window is still open.
    first->Owner().Add<MapWindow>();
    EventManager::Fire(Window_Appear{first});
    Frames(40);
    EXPECT_EQ(height(), 50);
    // Hidden by hand just before the last window closes, the element must still end at its own
    // place.
    element.Hide(true);
    first->Hide(true);
    Frames(40);
    EXPECT_EQ(height(), 50);
}

// ---- Currencies and marks ----------------------------------------------------------------------------

namespace {

struct OfWallet : OfHud {
    Ref<CurrencyUI> Coins;

    void SetUp() override {
        OfHud::SetUp();
        GameState::Instance().ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), this);
        Coins = Add<CurrencyUI>({});
        Coins->CurrencyType = CurrencyType::Soft;
        Coins->Owner().Add<AnimatedCounter>();
        // Money earned before Ready is simply there: the counter begins at 100 and does not count
        // up to it.
        Earn(CurrencyType::Soft, 100);
        Ready();
    }
    static void Earn(CurrencyType type, int amount) {
        GameState::Instance().Get<CurrencyController>().AddCurrency(type, amount, "test");
    }
    int Count() { return Coins->CountText()->Value; }
};

}  // namespace

TEST_F(OfWallet, ACounterFollowsItsCurrency) {
    EXPECT_EQ(Count(), 100);
    Earn(CurrencyType::Hard, 5);
    Frames(10);
    // A gain in another currency must not make this counter swell, so its scale stays at exactly
    // 1.
    EXPECT_EQ(Coins->Owner().LocalScale().X, 1);
    Earn(CurrencyType::Soft, 100);
    Frames(10);
    EXPECT_GT(Count(), 100);
    EXPECT_LT(Count(), 150);
    EXPECT_GT(Coins->Owner().LocalScale().X, 1);
    // A gain in the middle of counting goes on from the number reached, without a jump. Only the
    // goal moves: 100 + 100 + 100 = 300.
    const int reached = Count();
    Earn(CurrencyType::Soft, 100);
    EXPECT_EQ(Count(), reached);
    Frames(61);
    EXPECT_EQ(Count(), 300);
    EXPECT_EQ(Coins->Owner().LocalScale().X, 1);
}

TEST_F(OfWallet, ARewardIsCountedWhenItIsCollected) {
    Earn(CurrencyType::Soft, 50);
    // The wallet already holds 150, but this call keeps the counter at 100 until the flying item
    // has arrived.
    Coins->SetupCounterAnimation(50);
    EXPECT_EQ(Count(), 100);
    Frames(30);
    EXPECT_EQ(Count(), 100);
    Coins->OnFlyingItemAcquired();
    // The start follows right on the arrival, and the 50 must still be counted once.
    Coins->StartAnimation();
    Frames(61);
    EXPECT_EQ(Count(), 150);
    EXPECT_EQ(Coins->Owner().LocalScale().X, 1);
}

// At most two marks are loud at a time, those with the weightiest calls, and the others are quiet.
// The marks are created from the least to the most important, and calling() lists the loud ones in
// that same order.
TEST_F(OfHud, OnlyTheTwoMarksThatMatterMostCallOut) {
    using enum AttentionCall;
    std::vector<Ref<AttentionMark>> marks;
    for (const AttentionCall call : {None, Upgrade, Repair, Gift}) {
        marks.push_back(&Place("mark", &Sheet->Owner(), {}, {84, 84})->Add<AttentionMark>());
        marks.back()->Loud = Place("loud", &marks.back()->Owner(), {}, {84, 84});
        marks.back()->Quiet = Place("quiet", &marks.back()->Owner(), {}, {52, 52});
        marks.back()->Show(true, call);
    }
    const auto calling = [&] {
        std::string all;
        for (const Ref<AttentionMark>& mark : marks) {
            // One picture is on and the other off, never both or neither. The pictures' own flags
            // are asked because the mark above them may be inactive, as the gift is later.
            EXPECT_NE(mark->Loud->IsActiveSelf(), mark->Quiet->IsActiveSelf());
            if (mark->IsLoud()) all += Engine::EnumName(mark->Call) + " ";
        }
        return all;
    };
    EXPECT_EQ(calling(), "Repair Gift ");
    // A mark that is switched off gives up its place, and Upgrade, the next in rank, becomes loud.
    marks[3]->Owner().SetActive(false);  // the gift was taken
    EXPECT_EQ(calling(), "Upgrade Repair ");
    // None never calls out, so a single mark stays loud although there is room for two.
    marks[2]->Show(true, None);  // there are no stars left for the repair
    EXPECT_EQ(calling(), "Upgrade ");
    marks[3]->Owner().SetActive(true);
    EXPECT_EQ(calling(), "Upgrade Gift ");
}

TEST_F(OfWallet, RewardsFindTheirPlaceEvenWhileItIsAway) {
    Ref<CurrencyUI> gems = Add<CurrencyUI>({300, 0});
    gems->CurrencyType = CurrencyType::Hard;
    Ready();
    // Name and type both have to match, which is why "Hard" finds nobody when it comes as Energy.
    EXPECT_EQ(Manager->GetUiForReward({"Soft", RewardItemType::Currency}).size(), 1u);
    EXPECT_EQ(Manager->GetUiForReward({"Hard", RewardItemType::Currency}).front(), gems);
    EXPECT_TRUE(Manager->GetUiForReward({"Hard", RewardItemType::Energy}).empty());

    const Engine::Vec3 place = gems->Owner().Position();
    gems->Hide(true);
    EXPECT_NE(gems->Owner().Position(), place);
    // A reward flies to where the counter stands when shown, not to where hiding has moved it.
    EXPECT_EQ(gems->RewardTargetPosition(), place);
}
