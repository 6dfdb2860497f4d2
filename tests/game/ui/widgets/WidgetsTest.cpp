#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/core/basics/RectUtils.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/controls/LockView.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/controls/ToggleSwitch.h"
#include "game/ui/lists/PaginationCreator.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;
using Engine::Vec2;

using OfWidgets = UiScreen;

TEST_F(OfWidgets, AProgressBarFillsWithinItsRange) {
    Engine::ConsoleCapture console;
    ProgressBar& bar = Place("bar", nullptr, {}, {500, 80})->Add<ProgressBar>();
    bar.Bar = PlaceImage("fill", &bar.Owner(), {}, {500, 80});
    bar.ProgressBarText = &Place("label", &bar.Owner(), {}, {500, 80})->Add<Engine::Text>();
    const struct {
        float Min, Max, Progress, Fill;
        const char* Label;
    } rows[] = {
        {0, 1, 0.999f, 0.999f, "99%"}, {0, 1, 1.5f, 1, "150%"}, {0, 1, -0.2f, 0, "-20%"},
        {10, 30, 15, 0.25f, "1500%"},  {2, 2, 5, 0, "500%"},
    };
    EXPECT_TRUE(console.Has("no Bar set"));
    for (const auto& row : rows) {
        bar.MinValue = row.Min, bar.MaxValue = row.Max;
        bar.Setup(row.Progress);
        EXPECT_FLOAT_EQ(bar.Bar->Fill(), row.Fill) << row.Label;
        EXPECT_EQ(bar.ProgressBarText->GetText(), row.Label);
    }
}

TEST_F(OfWidgets, ATappedPadlockWigglesOnceAndRests) {
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "lock.skeleton", R"(
bones
  body
slots
  body
animations
  animation  length=1
    body  turn=[0:0 1:90]
)");
    Engine::Skeleton& skeleton = Place("lock", nullptr, {}, {100, 100})->Add<Engine::Skeleton>();
    skeleton.SetData(Engine::Assets::Current().Find<Engine::SkeletonData>("lock"));
    for (bool inCanvas : {true, false}) {
        ButtonWrapper& button = PlaceButton("button", nullptr, {}, {100, 100})->Owner().Add<ButtonWrapper>();
        Ref<Engine::Object> home = Engine::Object::Create("view");
        home->SetActive(false);
        Ref<LockView> lock = inCanvas ? Ref<LockView>(&home->Add<GraphicsLockView>())
                                      : Ref<LockView>(&home->Add<AnimationLockView>());
        lock->Animation = inCanvas ? Ref<BaseAnimationWrapper>(&skeleton.Owner().Add<UiSkeletonWrapper>())
                                   : Ref<BaseAnimationWrapper>(&skeleton.Owner().Add<SceneSkeletonWrapper>());
        lock->LockTapButton = &button;
        home->SetActive(true);
        const auto time = [&] { return lock->Animation->GetCurrentTime(); };

        Frames(30);
        EXPECT_FLOAT_EQ(time(), 0.1f);
        Tap({0, 0});
        Frames(10);
        EXPECT_TRUE(lock->IsAnimStarted());
        Tap({0, 0});
        Frames(9);
        EXPECT_FLOAT_EQ(time(), 0.1f);
        EXPECT_FALSE(lock->IsAnimStarted());

        Tap({0, 0});
        lock->PlayUnlockAnimation();
        Frames(90);
        EXPECT_EQ(time(), 1) << "the wiggle under way doesn't stop it";
        button.Owner().Destroy();
    }
}

TEST_F(OfWidgets, ATabShowsWhetherItIsSelected) {
    Ref<Engine::Image> back = PlaceImage("tab", nullptr, {}, {300, 100});
    BaseTab& tab = back->Owner().Add<BaseTab>();
    back->Owner().Add<Engine::Button>();
    tab.Back = &back->Owner().Add<ImageWrapper>();
    tab.Button = &back->Owner().Add<ButtonWrapper>();
    tab.ActiveSprite = std::make_shared<Engine::Sprite>();
    tab.InactiveSprite = std::make_shared<Engine::Sprite>();
    tab.Init();
    EXPECT_EQ(back->GetSprite(), tab.InactiveSprite);
    Frames();
    Tap({0, 0});
    EXPECT_EQ(back->GetSprite(), tab.ActiveSprite);
    back->SetSprite(nullptr);
    tab.Select();
    EXPECT_FALSE(back->GetSprite()) << "it was selected already";
    tab.Select(true);
    EXPECT_EQ(back->GetSprite(), tab.ActiveSprite);
    tab.Unselect();
    EXPECT_EQ(back->GetSprite(), tab.InactiveSprite);
}

TEST_F(OfWidgets, ASwitchAnswersWithItsNewState) {
    Ref<Engine::Button> button = PlaceButton("switch", nullptr, {}, {300, 100});
    ToggleSwitch& toggle = button->Owner().Add<ToggleSwitch>();
    toggle.Button = button;
    toggle.Graphic = button->Get<Engine::Image>();
    toggle.OnSprite = std::make_shared<Engine::Sprite>();
    toggle.OffSprite = std::make_shared<Engine::Sprite>();
    std::string heard;
    const Engine::Callback<bool> hear = [&](bool on) { heard += on ? "on " : "off "; };
    toggle.Setup(true, nullptr);
    toggle.Setup(false, hear);
    Frames();
    Tap({0, 0});
    EXPECT_TRUE(toggle.CurrentState());
    EXPECT_EQ(toggle.Graphic->GetSprite(), toggle.OnSprite);
    Tap({0, 0});
    EXPECT_EQ(heard, "on off ");
}

TEST_F(OfWidgets, PagesHaveAsManyDotsAsWereAskedFor) {
    Engine::Owned<Engine::Object> dot = Engine::Object::CreateTemplate("Dot");
    PaginationCreator& pages = Place("pages", nullptr, {}, {})->Add<PaginationCreator>();
    pages.ToggleTemplate = &dot->Add<Engine::Toggle>();
    pages.CreateToggles(3);
    pages.CreateToggles(5);
    pages.CreateToggles(-1);
    Frames();
    EXPECT_EQ(pages.Owner().ChildCount(), 5u);
    EXPECT_EQ(pages.Toggles().size(), 5u);
    pages.CreateToggles(0);
    EXPECT_EQ(pages.Owner().ChildCount(), 0u);
}

TEST_F(OfWidgets, AListIsSoftOnlyWhereThereIsMore) {
    Ref<Engine::Object> window = Place("window", nullptr, {}, {300, 400}),
                        content = Place("content", window, {}, {300, 1000});
    Engine::RectMask& mask = window->Add<Engine::RectMask>();
    mask.SetSoftness({5, 40});
    Ref<Engine::ScrollView> view = &window->Add<Engine::ScrollView>();
    view->SetContent(content);
    window->Add<RectMaskWrapper>();
    ScrollAreaMask& soft = window->Add<ScrollAreaMask>();
    soft.MaxPadding = 10;
    soft.MaxArrowAppearPadding = 10;
    soft.UpArrow = PlaceImage("up", nullptr, {}, {50, 50});
    soft.DownArrow = PlaceImage("down", nullptr, {}, {50, 50});
    const auto expect = [&](float bottom, float top, float down, float up, const char* where) {
        EXPECT_EQ(mask.GetPadding().Bottom, bottom) << where;
        EXPECT_EQ(mask.GetPadding().Top, top) << where;
        EXPECT_EQ(soft.DownArrow->GetColor().A, down) << where;
        EXPECT_EQ(soft.UpArrow->GetColor().A, up) << where;
    };
    Frames();
    soft.Init();
    soft.Init();
    expect(10, -40, 1, 0, "at the top");
    view->SetVerticalPosition(0.5f);
    Frames();
    expect(10, 10, 1, 1, "in the middle");
    view->SetVerticalPosition(0);
    Frames();
    expect(-40, 10, 0, 1, "at the end");

    content->SetSize({300, 200});
    soft.Init();
    EXPECT_EQ(mask.Softness(), Vec2(5, 0)) << "everything fits";
    EXPECT_EQ(soft.UpArrow->GetColor().A, 0);
    content->SetSize({300, 1000});
    soft.Init();
    EXPECT_EQ(mask.Softness(), Vec2(5, 40)) << "the list has grown again";
}

TEST_F(OfWidgets, PlacesAreThoseOfTheParent) {
    Ref<Engine::Object> parent = Place("parent", nullptr, {100, 50}, {200, 200}),
                        child = Place("child", parent, {10, 20}, {20, 20}),
                        plain = Engine::Object::Create("plain");
    Engine::Anchors anchors = child->GetAnchors();
    anchors.Min = anchors.Max = {0, 0};  // the lower left corner
    child->SetAnchors(anchors);
    EXPECT_EQ(RectUtils::GetLocalPosition(child), Engine::Vec3(-90, -80));
    RectUtils::AddToLocalPosition(child, {5, 5});
    EXPECT_EQ(RectUtils::GetLocalPosition(child), Engine::Vec3(-85, -75));
    EXPECT_EQ(child->AnchoredPosition(), Vec2(15, 25));
    RectUtils::UpdateLocalPosition(child, {1, 2});
    EXPECT_EQ(child->AnchoredPosition(), Vec2(1, 2));
    parent->SetLocalScale({0.5f, 0.5f, 1});
    RectUtils::UpdateLocalPosition(child, {0, 0}, true);
    EXPECT_EQ(child->Position(), parent->Position());

    plain->SetLocalPosition({1, 2, 3});
    EXPECT_EQ(RectUtils::GetLocalPosition(plain), Engine::Vec3(1, 2, 3));
    RectUtils::UpdateLocalPosition(plain, {4, 5});
    EXPECT_EQ(plain->LocalPosition(), Engine::Vec3(4, 5, 0));
    RectUtils::AddToLocalPosition(nullptr, {1, 1});
    EXPECT_EQ(RectUtils::GetLocalPosition(nullptr), Engine::Vec3());
}
