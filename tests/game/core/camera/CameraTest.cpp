/*
 * Simulated fingers, window sizes and events drive a scrolling camera here, and the tests check
 * where the rig ends up and which part of the room the camera sees. OfRoom builds a room with its
 * scroll controller, and a rig that carries the camera and takes its limits from that controller.
 * Most steps are followed by frames, since much of the movement happens between them. Further
 * tests cover side bars, the choice of the current camera, change notices and the numbering of
 * sprites for drawing.
 */
#include <gtest/gtest.h>

#include "engine/graphics/SpriteRenderer.h"
#include "framework/app/GraphicsOrderer.h"
#include "framework/events/EventManager.h"
#include "framework/utils/MathUtils.h"
#include "game/core/camera/AspectUtility.h"
#include "game/core/camera/CameraScroll.h"
#include "game/core/camera/CameraScrollController.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/camera/DoubleFingerZoom.h"
#include "game/messages/WindowEvents.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;
using Engine::Vec2;
using Engine::Vec3;
using Tarvik::EventManager;

namespace {

// A room of 4000 by 2000, of which the screen shows a part.
struct OfRoom : UiScreen {
    // The controller sits on the room itself. Eye is a child of Rig's object, so moving the rig
    // moves the view.
    Ref<CameraScrollController> Area;
    Ref<CameraScroll> Rig;
    Ref<Engine::Camera> Eye;

    void SetUp() override {
        // The expected numbers below rest on this 16:9 shape: a view 1536 high is 1536 * 16 / 9 =
        // 2730.67 wide.
        Engine::Screen::Current().SetSize(1600, 900);
        UiScreen::SetUp();
        Ref<Object> rig = Object::Create("rig");
        Ref<Object> eye = Object::Create("eye", rig);
        Eye = &eye->Add<Engine::Camera>();
        eye->Add<DefaultCamera>();
        Ref<Object> area = &PlaceImage("area", nullptr, {}, {4000, 2000})->Owner();
        Area = &area->Add<CameraScrollController>();
        Area->Content = area;
        area->Add<DoubleFingerZoom>();
        // The rig is switched off while CameraScroll is added, so that it first becomes active
        // with its Controller already set.
        rig->SetActive(false);
        Rig = &rig->Add<CameraScroll>();
        Rig->Controller = Area;
        rig->SetActive(true);
        Frames(2);
    }
    float X() { return Rig->Owner().Position().X; }
    // Spreads the way evenly over the frames, so {-100, 0} in 5 frames moves the finger by -20
    // each frame. The finger stays down at the end: the caller decides when to release it, which
    // lets a test look at the held state first and the glide afterwards.
    void Drag(Vec2 way, int frames) {
        Finger.Press({800, 450});
        Frames();
        Vec2 at{800, 450};
        for (int i = 0; i < frames; ++i) {
            Finger.MoveTo(at += way / float(frames));
            Frames();
        }
    }
};

}  // namespace

TEST_F(OfRoom, FollowsTheFingerAndGlidesOn) {
    // The room goes with the finger, so a drag to the left moves the rig to the right.
    Drag({-100, 0}, 5);
    EXPECT_NEAR(X(), 150, 0.1f);
    EXPECT_EQ(Rig->Owner().Position().Y, 0) << "it doesn't go up";
    Finger.Release();
    Frames(3);
    const float gliding = X();
    EXPECT_GT(gliding, 160);
    // A new touch ends the glide: after two frames to settle, the rig has to stay where it is for
    // as long as the finger rests.
    Finger.Press({800, 450});
    Frames(2);
    const float touched = X();
    Frames(5);
    EXPECT_NEAR(X(), touched, 0.1f);
    Finger.Release();

    Drag({-1500, 0}, 3);
    Finger.Release();
    Frames(60);
    // The rig's X is the left edge of a 16:9 view, so the last position is 4000 - 2730.67 =
    // 1269.33, where the view's right edge meets the room's.
    EXPECT_NEAR(X(), 4000 - 1536 * 16 / 9.f, 0.1f) << "its right end";

    // A drag and release with the clock stopped gives the glide no elapsed time to work out a
    // speed from. The position must still be a number once time runs again.
    Engine::Clock::Current().SetScale(0);
    Drag({100, 0}, 3);
    Finger.Release();
    Engine::Clock::Current().SetScale(1);
    Frames(2);
    EXPECT_FALSE(std::isnan(X()));
}

TEST_F(OfRoom, LongScreensSeeMoreOnBothSides) {
    Engine::Screen::Current().SetSize(1800, 900);
    EventManager::Fire(Camera_HasChanged{});
    // At 1800 by 900 the view is 3072 wide, 341.33 more than at 16:9. Half of that, 170.67, shows
    // on each side, so both limits move inwards by it: the lower from 0 to 170.67, the upper from
    // 1269.33 to 1098.67.
    const float more = 1536 * (2 - 16 / 9.f);
    EXPECT_NEAR(Rig->ClampPositionX(-10), more / 2, 0.01f);
    EXPECT_NEAR(Rig->ClampPositionX(9999), 4000 - 1536 * 16 / 9.f - more / 2, 0.01f);
}

TEST_F(OfRoom, GoesWhereItIsAsked) {
    EventManager::Fire(ScrollMoveTo{300, 500, true});
    EXPECT_EQ(X(), 300);
    EventManager::Fire(ScrollMoveTo{600, 0, false});
    Frames(10);
    EXPECT_GT(X(), 300);
    EXPECT_LT(X(), 600);
    // A new move arriving while the one to 600 is under way puts the rig at 600 at once and starts
    // from there. ScrollStop does the same for the move to 900, so a target is reached even when
    // its move is cut short.
    EventManager::Fire(ScrollMoveTo{900, 0, false});
    EXPECT_EQ(X(), 600) << "the first move ends at once";
    EventManager::Fire(ScrollStop{});
    EXPECT_EQ(X(), 900);

    // Switching the controller off and on must leave it subscribed to the events.
    Area->SetEnabled(false);
    Area->SetEnabled(true);
    EventManager::Fire(ScrollMoveTo{100, 0, true});
    EXPECT_EQ(X(), 100) << "it listens again";
    Area->AllowYMoving = true;
    EventManager::Fire(ScrollMoveTo{100, 200, true});
    EXPECT_EQ(Rig->Owner().Position(), Vec3(100, 200));
}

TEST_F(OfRoom, TwoFingersZoom) {
    Finger.Press({700, 450}, 0);
    Finger.Press({900, 450}, 1);
    Frames();
    Finger.MoveTo({680, 450}, 0);
    Finger.MoveTo({920, 450}, 1);
    Frames();
    // The size is taken after the first small spread, when the fingers are 240 apart, so that only
    // the growth from here on is measured.
    const float begun = Eye->Size;
    Finger.MoveTo({580, 450}, 0);
    Finger.MoveTo({1020, 450}, 1);
    Frames();
    // The distance grows from 240 to 440, and the size falls by the same 200.
    EXPECT_NEAR(Eye->Size, begun - 200, 0.1f);
    // Another 280 of spread would take off as much again, but the size stops at 400.
    Finger.MoveTo({300, 450}, 0);
    Frames();
    EXPECT_EQ(Eye->Size, 400);
    Frames(30);
    EXPECT_EQ(Eye->Size, 400) << "as long as it is held";
    // The room is switched off while two fingers zoom.
    Area->Owner().SetActive(false);
    Finger.Release(0);
    Finger.Release(1);
    Frames();
    Area->Owner().SetActive(true);
    Frames(60);
    // While the fingers hold it the view may be as near as 400, but once they are gone it swings
    // back to 500. This has to happen even though the releases came while the room was inactive.
    EXPECT_NEAR(Eye->Size, 500, 0.1f);
    Drag({100, 0}, 5);
    EXPECT_NEAR(Eye->Size, 500, 0.1f) << "one finger doesn't zoom";
}

TEST_F(OfRoom, WhoeverIsNearerReachesAllItsEnds) {
    Area->AllowYMoving = true;
    // Works out the part of the room in view. The rig's position is the lower left corner of a
    // 16:9 view of half height 768, so adding half of that view gives the centre, and subtracting
    // the present half size gives the present corner. At size 550 the corner lies 1365.33 - 977.78
    // = 387.56 to the right of the rig, which must then go to -387.56 to show the left end.
    const auto seen = [&] {
        const Vec2 half{Eye->Size * Eye->Aspect(), Eye->Size};
        const Vec2 corner = Rig->Owner().Position().XY() + Vec2{768 * 16 / 9.f, 768} - half;
        return Engine::Rect{corner.X, corner.Y, half.X * 2, half.Y * 2};
    };
    const auto expectEnds = [&](const char* when) {
        SCOPED_TRACE(when);
        // The positions asked for lie far outside the room on both axes, so the limits alone
        // decide where the view stops.
        Rig->SetPosition({-9999, -9999});
        Frames(2);
        EXPECT_NEAR(seen().X, 0, 0.1f);
        EXPECT_NEAR(seen().Y, 0, 0.1f);
        Rig->SetPosition({9999, 9999});
        Frames(2);
        EXPECT_NEAR(seen().Right(), 4000, 0.1f);
        EXPECT_NEAR(seen().Top(), 2000, 0.1f);
    };
    expectEnds("from far");
    // The camera and the controller's data get the same half height, so the limits are worked out
    // for the view that is really shown.
    Eye->Size = Area->Data.CameraViewHalfHeight = 550;
    expectEnds("nearer");
    Engine::Screen::Current().SetSize(1800, 900);
    EventManager::Fire(Camera_HasChanged{});
    expectEnds("in a window that has changed its shape");
    Area->Get<DoubleFingerZoom>()->IntermediateSize = 768;  // the view swings back to this size
    // The view starts at the right and top ends and widens from there, so the rig has to draw back
    // in step. Checking after each frame catches an overshoot that would be gone by the end.
    for (int i = 0; i < 60; ++i) {
        Frames();
        ASSERT_LE(seen().Right(), 4000.1f) << "as the view gets wider";
        ASSERT_LE(seen().Top(), 2000.1f);
    }
}

// ---- Camera --------------------------------------------------------------------------------------------

TEST_F(UiScreen, LongScreensGetBars) {
    int told = 0;
    EventManager::Subscribe<Camera_HasChanged>(
        EventManager::Action<Camera_HasChanged>([&told](const Camera_HasChanged&) { ++told; }));
    AspectUtility& aspect = View->Owner().Add<AspectUtility>();
    aspect.FireEvent = true;
    const auto bars = [] { return Engine::Scenes::Current().FindObject("BackgroundCam"); };
    // 2160 by 1000 is a shape of 2.16, which still fills the whole window.
    Engine::Screen::Current().SetSize(2160, 1000);
    Frames(3);
    EXPECT_EQ(View->Viewport, (Engine::Rect{0, 0, 1, 1}));
    EXPECT_FALSE(bars());
    EXPECT_EQ(told, 1);
    Engine::Screen::Current().SetSize(2400, 1000);
    Frames(3);
    // At 2.4 the view keeps the shape 2.16, so its width is 2.16 / 2.4 = 0.9 of the window and the
    // remaining 0.1 is split into 0.05 on each side.
    EXPECT_NEAR(View->Viewport.X, 0.05f, 1e-6f);
    EXPECT_NEAR(View->Viewport.Width, 0.9f, 1e-6f);
    ASSERT_TRUE(bars());
    EXPECT_TRUE(bars()->Get<Engine::Camera>()->IsActive());
    Engine::Screen::Current().SetSize(1600, 900);
    Frames(3);
    EXPECT_EQ(View->Viewport, (Engine::Rect{0, 0, 1, 1}));
    // The camera for the bars is made when first needed and afterwards only switched off, so it
    // can still be found here.
    EXPECT_FALSE(bars()->Get<Engine::Camera>()->IsActive());
    // Three sizes bring three events, although each size lasted three frames.
    EXPECT_EQ(told, 3);
}

TEST_F(UiScreen, TheWorldsCameraIsTheOneSwitchedOnLast) {
    DefaultCamera& first = View->Owner().Add<DefaultCamera>();
    DefaultCamera& second = Object::Create("other")->Add<DefaultCamera>();
    EXPECT_EQ(DefaultCamera::Instance().Get(), &second);
    // Switching off a camera that isn't the current one must not disturb the current one.
    first.SetEnabled(false);
    EXPECT_EQ(DefaultCamera::Instance().Get(), &second);
    first.SetEnabled(true);
    // When the camera switched on last is destroyed, the one still enabled takes over.
    first.Owner().Destroy();
    EXPECT_EQ(DefaultCamera::Instance().Get(), &second);
}

TEST_F(UiScreen, AFollowedCameraTellsOnceAFrame) {
    View->IsMain = true;
    // Switching the camera off and on makes it enable again, this time with IsMain already set.
    View->SetEnabled(false), View->SetEnabled(true);
    Tarvik::CameraUtility& utility = Tarvik::CameraUtility::Instance();
    int told = 0;
    Frames(2);
    utility.OnCameraParamsChanged.Subscribe(&utility, [&told] { ++told; });
    View->Size = 500;
    View->Owner().SetPosition({5, 5});
    // Size and position change before the same frame and are told together; the two frames after
    // that bring no change and no notice.
    Frames(3);
    EXPECT_EQ(told, 1);
    EXPECT_EQ(utility.Camera(), View);
    // Remap goes on beyond its input range: 15 is one and a half times the way from 0 to 10, which
    // gives 100 + 1.5 * 100 = 250.
    EXPECT_FLOAT_EQ(Tarvik::MathUtils::Remap(15, 0, 10, 100, 200), 250);
}

// ---- Drawing order -------------------------------------------------------------------------------------

namespace {

struct OfOrder : UiScreen {
    Ref<Object> Sprite(const char* name, Ref<Object> parent = {}, float y = 0) {
        Ref<Object> object = Object::Create(name, parent);
        object->SetPosition({0, y});
        object->Add<Engine::SpriteRenderer>();
        return object;
    }
    static Engine::Sorting Of(const Ref<Object>& object) {
        return object->Get<Engine::SpriteRenderer>()->GetSorting();
    }
};

}  // namespace

TEST_F(OfOrder, ChildrenStandInFrontOfTheirParents) {
    Ref<Object> root = Sprite("root"), a = Sprite("a", root), a1 = Sprite("a1", a), a2 = Sprite("a2", a),
                b = Sprite("b", root);
    const auto orders = [&] {
        std::vector<int> orders;
        for (const auto& object : {root, a, a1, a2, b}) orders.push_back(Of(object).Order);
        return orders;
    };
    Tarvik::GraphicsOrderer& orderer = root->Add<Tarvik::GraphicsOrderer>();
    orderer.StartIndex = 10;
    orderer.SortingLayer = "Kitchen/Mid";
    // Numbers are given depth first from StartIndex, a parent before its children, and the result
    // is the next free number: five sprites from 10 on return 15.
    EXPECT_EQ(orderer.ReorderSprites(), 15);
    EXPECT_EQ(orders(), (std::vector{10, 11, 12, 13, 14}));

    Tarvik::GraphicsOrderer& nested = a->Add<Tarvik::GraphicsOrderer>();
    orderer.ReorderSprites();
    // A nested orderer without AllowOverride numbers its own branch from 0 in its own layer. In
    // the outer count it takes up one number, 11, so b gets 12.
    EXPECT_EQ(orders(), (std::vector{10, 0, 1, 2, 12}));
    EXPECT_EQ(Of(a1).Layer, Engine::SortingLayers::Find("Default"));
    nested.AllowOverride = true;
    orderer.ReorderSprites();
    // With AllowOverride the branch joins the outer count and layer. The nested orderer still uses
    // up 11 itself, so a starts at 12.
    EXPECT_EQ(orders(), (std::vector{10, 12, 13, 14, 15}));
    EXPECT_EQ(Of(a1).Layer, Engine::SortingLayers::Find("Kitchen/Mid"));

    Tarvik::GraphicsStaticOrder& fixed = a1->Add<Tarvik::GraphicsStaticOrder>();
    fixed.OrderInLayer = 500;
    orderer.ReorderSprites();
    // A fixed order replaces the number but doesn't free it: 13 stays unused and a2 keeps 14.
    EXPECT_EQ(orders(), (std::vector{10, 12, 500, 14, 15}));
    a->SetActive(false);
    orderer.IgnoreInactive = true;
    // The inactive branch is skipped without using any numbers, so b follows root directly.
    EXPECT_EQ(orderer.ReorderSprites(), 12);
    EXPECT_EQ(Of(b).Order, 11);
}

TEST_F(OfOrder, LowerThingsStandInFront) {
    View->IsMain = true;
    View->SetEnabled(false), View->SetEnabled(true);
    Ref<Object> root = Sprite("root"), high = Sprite("high", root, 100.7f), low = Sprite("low", root, -20.5f),
                lid = Sprite("lid", low);
    low->Add<Tarvik::GraphicsOrderer>().AllowOverride = true;
    root->Add<Tarvik::TopDownGraphicsOrderer>();
    // Both orders equal 768 minus the height rounded down: 768 - 100 = 668 and 768 + 21 = 789. A
    // lower sprite thus gets a higher number and is drawn later.
    EXPECT_EQ(Of(high).Order, 668);
    EXPECT_EQ(Of(low).Order, 789);
    // The lid takes the number after its parent's, through the nested orderer on low, and not one
    // from its own height.
    EXPECT_EQ(Of(lid).Order, 790);
}
