/*
 * Checks buttons, toggles, sliders and scroll views with a simulated finger and wheel. A test
 * places widgets, runs frames so that layout and input take notice, moves the finger and then
 * looks at values, tints or the events it has collected. The scrolling tests share PlaceList,
 * where ten buttons make a content 1000 high in a window of 400, so it can travel 600. Two tests
 * build their widgets from text instead, to check that the settings written there arrive.
 */
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

class OfWidget : public UiScreen {
protected:
    // A list of buttons, 100 high each, in a window 400 high.
    Ref<ScrollView> PlaceList(int count = 10) {
        // The content starts with no height; its fitter sets it to the sum of the items once
        // frames have run. The items are narrower than the window, which leaves strips of 50 at
        // both sides.
        Ref<Object> window = Place("window", nullptr, {}, {300, 400}),
                    content = Place("content", window, {}, {300, 0});
        content->Add<Column>();
        content->Add<ContentSizeFitter>().SetFits(Axis::Height, true);
        for (int i = 0; i < count; ++i) PlaceButton("item" + std::to_string(i), content, {}, {200, 100});
        Ref<ScrollView> view = &window->Add<ScrollView>();
        view->SetContent(content);
        Frames(2);
        return view;
    }
    // How far the content is pushed up: 0 shows the beginning, and larger values show what lies
    // further down. VerticalPosition runs the other way, from 1 at the top to 0 at the end.
    float Top(const Ref<ScrollView>& view) { return view->Content()->AnchoredPosition().Y; }
};

}  // namespace

TEST_F(OfWidget, AButtonAnswersWhileItCanBeUsed) {
    Ref<Button> button = PlaceButton("button", nullptr, {}, {300, 100});
    Ref<Button> behind = PlaceButton("behind", nullptr, {}, {600, 600});
    // The first sibling lies at the back, so the small button stays on top although it was made
    // earlier.
    behind->Owner().SetSiblingIndex(0);
    int clicks = 0, wrong = 0;
    button->Clicked.Add({button.Get(), [&] { ++clicks; }});
    behind->Clicked.Add({behind.Get(), [&] { ++wrong; }});
    Frames();
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    Tap({0, 0});
    CanvasGroup& group = Sheet->Owner().Add<CanvasGroup>();
    // The group goes off before the button comes on again, so this tap finds just the group in the
    // way. Button and group must both allow it.
    group.SetInteractable(false);
    button->SetInteractable(true);
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(wrong, 0) << "it still takes the touch";
    group.SetInteractable(true);
    Tap({0, 0});
    EXPECT_EQ(clicks, 2);
}

TEST_F(OfWidget, APressedButtonShowsItUntilTheFingerLeaves) {
    Ref<Button> button = PlaceButton("button", nullptr, {}, {300, 100});
    Ref<Image> face = button->Get<Image>();
    Frames();
    Finger.Press(Pixel({0, 0}));
    Frames();
    EXPECT_LT(face->Tint().R, 1);
    // The button ends at 150, so 400 is well off it. The finger stays down, and coming back must
    // show the button as pressed again.
    Finger.MoveTo(Pixel({400, 0}));
    Frames(2);
    EXPECT_EQ(face->Tint().R, 1);
    Finger.MoveTo(Pixel({0, 0}));
    Frames(2);
    EXPECT_LT(face->Tint().R, 1);
    Finger.Release();
    Frames();
    EXPECT_EQ(face->Tint().R, 1);
}

TEST_F(OfWidget, AButtonMayTintAllThatLiesOnIt) {
    Ref<Button> button = PlaceButton("button", nullptr, {}, {300, 100});
    Ref<Image> icon = PlaceImage("icon", &button->Owner(), {}, {50, 50});
    Ref<Button> inner = PlaceButton("inner", &button->Owner(), {100, 0}, {50, 50});
    button->SetInteractable(false);
    // By default a button tints its own image alone, so the icon keeps the plain colour until the
    // tint is set to All.
    EXPECT_EQ(icon->Tint(), Color());
    button->SetTint(ControlTint::All);
    EXPECT_EQ(icon->Tint(), button->Get<Image>()->Tint());
    EXPECT_NE(icon->Tint(), Color());
    EXPECT_EQ(inner->Get<Image>()->Tint(), Color()) << "a button on it shows its own state";
}

TEST_F(OfWidget, AToggleChangesWithEveryTap) {
    Ref<Toggle> toggle = &PlaceImage("toggle", nullptr, {}, {100, 100})->Owner().Add<Toggle>();
    std::vector<bool> heard;
    toggle->Changed.Add({toggle.Get(), [&](bool on) { heard.push_back(on); }});
    Frames();
    Tap({0, 0});
    Tap({0, 0});
    // The second tap has switched it off already, so this call changes nothing and is not heard;
    // the next one is.
    toggle->SetOn(false);
    toggle->SetOn(true);
    EXPECT_EQ(heard, (std::vector<bool>{true, false, true}));
}

TEST_F(OfWidget, ASliderFollowsTheFingerWithinItsRange) {
    Ref<Object> bar = Place("bar", nullptr, {}, {200, 40}), handle = Place("handle", bar, {}, {40, 40});
    bar->Add<Image>();
    Slider& slider = bar->Add<Slider>();
    slider.SetHandle(handle);
    slider.SetRange(10, 20);
    // Setting a range also pulls the value into it: it starts below 10 and is raised, and further
    // down 20 is lowered to 5.
    EXPECT_EQ(slider.Value(), 10);
    Frames();
    Finger.Press(Pixel({50, 0}));
    Frames();
    // The bar runs from -100 to 100, so 50 is at three quarters of it: 10 + 0.75 * 10 = 17.5. The
    // whole width counts, with nothing taken off for the handle.
    EXPECT_NEAR(slider.Value(), 17.5f, 0.01f);
    EXPECT_NEAR(handle->Position().X, 50, 0.01f);
    Finger.MoveTo(Pixel({500, 0}));
    Frames();
    EXPECT_EQ(slider.Value(), 20);
    slider.SetRange(0, 5);
    EXPECT_EQ(slider.Value(), 5);
}

TEST_F(OfWidget, AListScrollsUnderTheFingerAndSpringsBack) {
    Ref<ScrollView> view = PlaceList();
    int clicks = 0;
    std::vector<float> heard;
    view->Content()->Find("item1")->Get<Button>()->Clicked.Add({view.Get(), [&] { ++clicks; }});
    view->Changed.Add({view.Get(), [&](Vec2 at) { heard.push_back(at.Y); }});
    EXPECT_EQ(view->VerticalPosition(), 1);

    Finger.Press(Pixel({0, 50}));
    // The first 60 units turn the touch into a drag but do not move the content. Scrolling counts
    // from here, so the next step from 110 to 150 gives 40.
    Finger.MoveTo(Pixel({0, 110}));
    Frames();
    Finger.MoveTo(Pixel({0, 150}));
    Frames();
    EXPECT_NEAR(Top(view), 40, 1) << "the content keeps to the finger from where the drag began";
    EXPECT_NEAR(heard.back(), 1 - 40 / 600.f, 0.01f);
    // This is 360 below where the drag began. A content that followed freely would stand at -360,
    // but past its beginning it resists and stays short of that.
    Finger.MoveTo(Pixel({0, -250}));
    Frames();
    EXPECT_LT(Top(view), -50);
    EXPECT_GT(Top(view), -360) << "beyond its end it follows less and less";
    Finger.Release();
    Frames(60);
    EXPECT_EQ(Top(view), 0);
    EXPECT_EQ(heard.back(), 1);
    // The press began on item1, but a touch that became a drag must not click it. The tap at the
    // end, on the same place, does.
    EXPECT_EQ(clicks, 0);
    size_t changes = heard.size();
    Frames(10);
    // At rest the list must keep quiet instead of reporting the same position in every frame.
    EXPECT_EQ(heard.size(), changes);
    Tap({0, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(OfWidget, AListTakesTouchesOnlyWhereItHasItems) {
    Ref<Image> behind = PlaceImage("behind", nullptr, {}, {600, 600});
    behind->SetTakesTouches(true);
    // Two items fill the upper half of the window, from 200 down to 0. The strip beside them
    // belongs to the list, but below them touches go through to what lies behind.
    Ref<ScrollView> view = PlaceList(2);
    const auto isTaken = [&](Vec2 at) {
        return Input::TopmostAt(Pixel(at)) != Ref<Object>(&behind->Owner());
    };
    EXPECT_TRUE(isTaken({140, 150})) << "beside an item";
    EXPECT_FALSE(isTaken({0, -100}));
    for (const auto& item : view->Content()->Children()) item->SetActive(false);
    EXPECT_FALSE(isTaken({140, 150}));
}

TEST_F(OfWidget, AFlungListGlidesOnAndStopsAtATouch) {
    // A hundred items leave plenty of way to go, so the end of the list cannot be what stops the
    // glide.
    Ref<ScrollView> view = PlaceList(100);
    Finger.Press(Pixel({0, -150}));
    for (int i = 1; i <= 10; ++i) {
        Finger.MoveTo(Pixel({0, -150 + 20.f * i}));
        Frames();
    }
    Finger.Release();
    Frames();
    float released = Top(view);
    Frames(20);
    float later = Top(view);
    EXPECT_GT(later, released + 100);
    Finger.Press(Pixel({0, 0}));
    Frames(10);
    // A touch ends the glide, with some tolerance for the movement before it is noticed.
    EXPECT_NEAR(Top(view), later, 30);
}

TEST_F(OfWidget, AWheelMovesListsThatOnlyGoSideways) {
    AssetFiles::AddText(
        Assets::Current(), "Shelf.template",
        "Shelf size=400,400 + Image + ScrollView content=Goods horizontal=true vertical=false "
        "wheel_sensitivity=60\n  Goods size=900,400\n");
    const ScrollView& view =
        *Assets::Current().Find<Template>("Shelf")->Copy(&Sheet->Owner())->Get<ScrollView>();
    Frames();
    Finger.MoveTo(Pixel({0, 0}));
    const auto turn = [&](Vec2 notches) {
        Finger.TurnWheel(notches);
        Frames();
        return view.NormalizedPosition().X;
    };
    // The list cannot go up or down, so an ordinary wheel moves it sideways: turning down goes to
    // the right, turning up to the left.
    EXPECT_FLOAT_EQ(turn({0, -5}), 0.5f);
    EXPECT_FLOAT_EQ(turn({0, 1}), 0.4f);
    EXPECT_FLOAT_EQ(turn({1, 0}), 0.5f) << "one that turns both ways";
}

TEST_F(OfWidget, AListMovesByWheelAndFromCode) {
    Ref<ScrollView> view = PlaceList();
    int changes = 0;
    view->Changed.Add({view.Get(), [&](Vec2) { ++changes; }});
    view->SetVerticalPosition(0);
    EXPECT_EQ(changes, 1) << "within the call";
    EXPECT_EQ(Top(view), 600);
    view->SetVerticalPosition(0.5f);
    EXPECT_NEAR(Top(view), 300, 0.01f);
    view->SetWheelSensitivity(50);
    Finger.MoveTo(Pixel({0, 0}));
    // One notch moves the content by the sensitivity: from 300 back to 250. The 20 notches below
    // would add 1000 and are held at the end, at 600.
    Finger.TurnWheel({0, 1});
    Frames();
    EXPECT_NEAR(Top(view), 250, 0.01f);
    Finger.TurnWheel({0, -20});
    Frames();
    EXPECT_EQ(Top(view), 600);

    // At a scale of 0 places in the window cannot be worked out from the world, and the list must
    // not take that for a reason to move.
    Sheet->Owner().Find("window")->SetLocalScale({0, 0, 0});
    Frames(10);
    EXPECT_EQ(Top(view), 600) << "a window that disappears keeps its list where it is";
    Sheet->Owner().Find("window")->SetLocalScale({1, 1, 1});

    // The two items left are 200 high in a window of 400. There is nothing to scroll any more, so
    // the content returns from 600 to the top and the position counts as 1.
    for (int i = 0; i < 8; ++i) view->Content()->Find("item" + std::to_string(i))->Destroy();
    Frames(60);
    EXPECT_NEAR(Top(view), 0, 0.01f) << "what fits stays at the top";
    EXPECT_EQ(view->VerticalPosition(), 1);
}

TEST_F(OfWidget, AreWrittenInSceneFiles) {
    // The settings here are read by name from the text, so renaming a field of a widget would show
    // up in this test.
    AssetFiles::AddText(Assets::Current(), "Test.scene", R"(
Camera + Camera main=true
Canvas + Canvas
  Volume size=400,40 + Image + Slider max=10 value=4
    Handle size=40 + Image
  Bar size=400,40 at=0,200 + Image + Slider interactable=false
  List size=300,400 at=0,-300 + ScrollView wheel_sensitivity=50
    Content size=300,0 + Column spacing=10 padding=5,0,5,20 align=top + ContentSizeFitter height=true
      First size=100,300 + Image + Button tint=all pressed_tint=#808080 sink=14
      Second size=100,300 + Image + Toggle is_on=true
        On size=50 + Image
        Off size=50 + Image
)");
    Scenes::Current().Load("Test");
    Frames(2);
    auto find = [](const char* name) { return Scenes::Current().FindObject(name); };
    EXPECT_EQ(find("Canvas")->Size(), Vec2(2731, 1536)) << "it finds the camera by its name";
    // A value of 4 out of 10 lies at 0.4 of the 400 wide bar: -200 + 160 = -40.
    EXPECT_NEAR(find("Volume/Handle")->Position().X, -40, 0.01f) << "the bar without one leaves it alone";
    // Two items of 300, the spacing of 10 and the top padding of 20 make 630; the bottom padding,
    // second in the row of four, is 0.
    EXPECT_EQ(find("Content")->Size(), Vec2(300, 630));
    EXPECT_EQ(find("List")->Get<ScrollView>()->VerticalPosition(), 1);
    // A toggle that starts switched on must show the right one of its two pictures without having
    // been tapped.
    EXPECT_TRUE(find("Second/On")->IsActive());
    EXPECT_FALSE(find("Second/Off")->IsActive());
}
