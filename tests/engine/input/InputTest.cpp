#include "engine/input/Input.h"

#include "engine/input/Collider.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

std::vector<std::string> Heard;

void Note(const Component& component, std::string_view event) {
    Heard.push_back(component.Owner().Name() + " " + std::string(event));
}
struct HearsPress : Component, TakesPresses {
    void PointerPressed(const Pointer&) override { Note(*this, "down"); }
};
struct HearsRelease : Component, TakesReleases {
    void PointerReleased(const Pointer&) override { Note(*this, "up"); }
};
struct HearsClick : Component, TakesClicks {
    void PointerClicked(const Pointer&) override { Note(*this, "click"); }
};
struct HearsDrags : Component, TakesDragChances, TakesDragStarts, TakesDrags, TakesDragEnds {
    void DragPossible(const Pointer&) override { Note(*this, "ready"); }
    void DragStarted(const Pointer&) override { Note(*this, "start"); }
    void Dragged(const Pointer& p) override { Note(*this, "drag " + std::to_string(RoundToInt(p.Delta.X))); }
    void DragEnded(const Pointer&) override { Note(*this, "end"); }
};

class OfInput : public UiScreen {
protected:
    using Lines = std::vector<std::string>;
    void SetUp() override {
        UiScreen::SetUp();
        Heard.clear();
    }
    Lines Take() {
        Frames();
        return std::exchange(Heard, {});
    }
};

}  // namespace

TEST_F(OfInput, EventsGoToTheNearestThatWantsThem) {
    Ref<Object> list = Place("list", nullptr, {}, {600, 600});
    Ref<Object> card = Place("card", list, {}, {200, 200});
    Ref<Object> icon = Place("icon", card, {}, {100, 100});
    icon->Add<Image>().SetTakesTouches(true);
    list->Add<HearsDrags>();
    list->Add<HearsClick>();
    card->Add<HearsPress>();
    card->Add<HearsClick>();
    list->Add<HearsRelease>();

    Finger.Press(Pixel({10, 10}));
    EXPECT_EQ(Take(), (Lines{"card down", "list ready"}));
    Finger.MoveTo(Pixel({18, 10}));
    EXPECT_EQ(Take(), Lines{}) << "a finger is never quite still";
    Finger.Release();
    EXPECT_EQ(Take(), (Lines{"list up", "card click"}));

    Finger.Press(Pixel({10, 10}));
    Finger.MoveTo(Pixel({15, 10}));
    Finger.MoveTo(Pixel({30, 10}));
    EXPECT_EQ(Take(), (Lines{"card down", "list ready", "list start", "list drag 20"}));
    Finger.MoveTo(Pixel({12, 10}));
    Finger.Release();
    EXPECT_EQ(Take(), (Lines{"list drag -18", "list up", "list end"})) << "no click after a drag";

    Finger.Press(Pixel({0, 0}));
    Finger.Release();
    EXPECT_EQ(Take(), (Lines{"card down", "list ready", "list up", "card click"}))
        << "a tap within one frame";
}

TEST_F(OfInput, AClickNeedsTheSameObjectButTheReleaseDoesNot) {
    for (std::string_view name : {"left", "right"}) {
        Ref<Object> box = Place(name, nullptr, {name == "left" ? -200.f : 200.f, 0}, {200, 200});
        box->Add<Image>();
        box->Add<HearsRelease>();
        box->Add<HearsClick>();
    }
    Finger.Press(Pixel({-200, 0}));
    Finger.MoveTo(Pixel({200, 0}));
    Finger.Release();
    EXPECT_EQ(Take(), (Lines{"left up"}));

    Ref<Object> right = Sheet->Owner().Find("right");
    Finger.Press(Pixel({200, 0}));
    Take();
    right->SetAnchoredPosition({450, 0});
    Finger.Release();
    EXPECT_EQ(Take(), (Lines{"right up", "right click"})) << "it has moved, and the finger hasn't";

    Finger.Press(Pixel({-200, 0}));
    Take();
    Sheet->Owner().Find("left")->Destroy();
    Finger.Release();
    EXPECT_EQ(Take(), Lines{}) << "what is gone hears nothing";
}

TEST_F(OfInput, FingersActByThemselves) {
    for (std::string_view name : {"left", "right"}) {
        Ref<Object> box = Place(name, nullptr, {name == "left" ? -200.f : 200.f, 0}, {200, 200});
        box->Add<Image>();
        box->Add<HearsPress>();
        box->Add<HearsClick>();
    }
    auto tapBoth = [&] {
        Finger.Press(Pixel({-200, 0}), 0);
        Finger.Press(Pixel({200, 0}), 1);
        Finger.Release(1);
        Finger.Release(0);
    };
    tapBoth();
    EXPECT_EQ(Take(), (Lines{"left down", "right down", "right click", "left click"}));
    Finger.SetMultiTouch(false);
    tapBoth();
    EXPECT_EQ(Take(), (Lines{"left down", "left click"}));
    Finger.Press(Pixel({-200, 0}));
    Finger.Cancel();
    EXPECT_EQ(Take(), (Lines{"left down"}));
    EXPECT_TRUE(Finger.IsAnythingDown()) << "quick as it was, it counts for this frame";
    Frames();
    EXPECT_FALSE(Finger.IsAnythingDown());
}

TEST_F(OfInput, KeysAndTiltCountForOneFrame) {
    Finger.PressKey(Key::Back);
    Frames();
    EXPECT_TRUE(Finger.IsBackPressed() && Finger.IsAnythingDown() && !Finger.IsBackReleased());
    Finger.ReleaseKey(Key::Back);
    Finger.Accelerate({0.1f, 0, 1});
    Finger.Accelerate({0.2f, 0, 1});
    Frames();
    EXPECT_TRUE(Finger.IsBackReleased() && !Finger.IsBackPressed() && !Finger.IsAnythingDown());
    EXPECT_EQ(Finger.AccelerationCount(), 2);
    Frames();
    EXPECT_FALSE(Finger.IsBackReleased());
    EXPECT_EQ(Finger.AccelerationCount(), 0);
    EXPECT_EQ(Finger.Acceleration(), Vec3(0.2f, 0, 1));
}

TEST_F(OfInput, ABackKeyThatWasAnsweredIsLetGoInSilence) {
    for (const bool isTaken : {true, false}) {
        Finger.PressKey(Key::Back);
        Frames();
        EXPECT_TRUE(Finger.IsBackPressed());
        if (isTaken) Finger.TakeBack();
        EXPECT_EQ(Finger.IsBackPressed(), !isTaken);
        Finger.PressKey(Key::Back);  // repeats, as the key is still held
        Frames();
        EXPECT_FALSE(Finger.IsBackPressed());
        Finger.ReleaseKey(Key::Back);
        Frames();
        EXPECT_EQ(Finger.IsBackReleased(), !isTaken);
    }
}

TEST_F(OfInput, TheFrontmostThatTakesTouchesIsHit) {
    Ref<Image> back = PlaceImage("back", nullptr, {}, {400, 400});
    Ref<Image> front = PlaceImage("front", nullptr, {100, 0}, {400, 400});
    back->SetTakesTouches(true);
    auto hit = [&](Vec2 place) {
        Frames();
        Ref<Object> found = Input::TopmostAt(Pixel(place));
        return found ? found->Name() : "";
    };
    EXPECT_EQ(hit({0, 0}), "back") << "a picture lets touches through";
    front->Owner().Add<HearsClick>();
    EXPECT_EQ(hit({0, 0}), "front") << "unless its own object answers them";
    EXPECT_EQ(hit({-150, 0}), "back");
    EXPECT_EQ(hit({-250, 0}), "");
    front->SetColor(Color::Clear());
    EXPECT_EQ(hit({0, 0}), "front") << "a clear one takes touches too";
    front->SetTakesTouches(false);
    EXPECT_EQ(hit({0, 0}), "back");
    front->SetTakesTouches(true);

    back->Owner().SetSiblingIndex(1);
    EXPECT_EQ(hit({0, 0}), "back");
    front->Owner().Add<Canvas>().SetSorting({.Order = 5});
    EXPECT_EQ(hit({0, 0}), "back") << "a canvas inside another has no place of its own";
    front->Get<Canvas>()->SetOverridesSorting(true);
    EXPECT_EQ(hit({0, 0}), "front");

    CanvasGroup& group = front->Owner().Add<CanvasGroup>();
    group.SetBlocksTouches(false);
    EXPECT_EQ(hit({0, 0}), "back");
    group.SetBlocksTouches(true);
    front->Owner().SetLocalRotation({0, 180, 0});
    EXPECT_EQ(hit({0, 0}), "back") << "a card's back takes none";
    front->Owner().SetLocalRotation({});
    front->Owner().SetLocalScale({-1, 1, 1});
    EXPECT_EQ(hit({0, 0}), "front") << "a mirrored one does";

    Sheet->Owner().Add<RectMask>().SetPadding({.Left = 2731 / 2.f + 50});
    EXPECT_EQ(hit({0, 0}), "") << "what is masked away can't be touched";
    EXPECT_EQ(hit({60, 0}), "front");
}

TEST_F(OfInput, FingersReachCollidersBehindTheWidgets) {
    Ref<Object> room = Object::Create("room");
    room->SetLocalPosition({100, 50});
    BoxCollider& box = room->Add<BoxCollider>();
    box.Size = {100, 100};
    room->Add<HearsRelease>();
    Tap({100, 50});
    EXPECT_EQ(Take(), Lines{}) << "no camera lets fingers through";
    View->Owner().Add<ColliderHitTester>();
    Tap({100, 50});
    EXPECT_EQ(Take(), Lines{"room up"});
    PlaceImage("window", nullptr, {100, 50}, {10, 10})->SetTakesTouches(true);
    Tap({100, 50});
    EXPECT_EQ(Take(), Lines{});
    Tap({120, 50});
    EXPECT_EQ(Take(), Lines{"room up"});
    View->ShowLayer("Default", false);
    Tap({120, 50});
    EXPECT_EQ(Take(), Lines{}) << "what no camera shows can't be touched";
}

TEST_F(OfInput, CollidersKnowTheirShape) {
    Ref<Object> thing = Object::Create("thing");
    thing->SetLocalPosition({10, 0});
    thing->SetLocalScale({2, 2, 1});
    auto& box = thing->Add<BoxCollider>();
    box.Size = {4, 2}, box.Offset = {1, 0};
    auto& capsule = thing->Add<CapsuleCollider>();
    capsule.Size = {2, 6};
    auto& circle = thing->Add<CircleCollider>();
    circle.Radius = 2;
    auto& corner = thing->Add<PolygonCollider>();  // the shape of an L
    corner.Points = {{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}};
    struct Case {
        Collider& Shape;
        Vec2 Inside, Outside;
    };
    for (const Case& c : {Case{box, {15.9f, 1.9f}, {7.9f, 0}}, Case{capsule, {10, 5.9f}, {11.9f, 5.5f}},
                          Case{circle, {12.7f, 2.7f}, {13, 3}}, Case{corner, {11, 7}, {14, 4}}}) {
        EXPECT_TRUE(c.Shape.Contains(Vec3(c.Inside))) << c.Shape.GetType().Id.name();
        EXPECT_FALSE(c.Shape.Contains(Vec3(c.Outside))) << c.Shape.GetType().Id.name();
        thing->SetActive(false);
        EXPECT_FALSE(c.Shape.Contains(Vec3(c.Inside)));
        thing->SetActive(true);
    }
}

TEST_F(OfInput, SaysWhetherATapWouldArrive) {
    Ref<Button> button = PlaceButton("button", nullptr, {}, {300, 100});
    Ref<Object> label = Place("label", &button->Owner(), {}, {100, 40});
    auto place = [](const Ref<Object>& object) { return Input::FindTapPlace(*object); };
    Frames();
    EXPECT_EQ(place(&button->Owner()).Point, Pixel({}));
    EXPECT_TRUE(place(label).Arrives) << "a label's tap is its button's";

    Ref<Image> cover = PlaceImage("cover", nullptr, {}, {50, 50});
    cover->SetTakesTouches(true);
    EXPECT_EQ(place(&button->Owner()).WhyNot, "is covered by canvas/cover") << "nobody taps beside it";
    cover->Owner().SetAnchoredPosition({100, 0});
    EXPECT_TRUE(place(&button->Owner()).Arrives);
    cover->Owner().Destroy();
    Ref<Object> list = Place("list", nullptr, {}, {300, 100});
    list->Add<RectMask>();
    button->Owner().SetParent(list);
    button->Owner().SetAnchoredPosition({0, 50});
    EXPECT_EQ(place(&button->Owner()).Point, Pixel({0, 25})) << "in the middle of what shows";
    button->Owner().SetAnchoredPosition({});

    button->SetInteractable(false);
    EXPECT_EQ(place(label).WhyNot, "can't be used at the moment");
    button->SetInteractable(true);
    button->Owner().SetAnchoredPosition({5000, 0});
    EXPECT_EQ(place(label).WhyNot, "lies outside the screen");
    button->Owner().SetActive(false);
    EXPECT_EQ(place(label).WhyNot, "is switched off");
}
