#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/time/PauseController.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/ui/windows/ScreenBlurController.h"
#include "game/ui/windows/UIScaler.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowDebugText.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;
using Engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// These tests have a template for PlainWindow, but none for RateWindow.
struct PlainWindow final : BaseWindow {
    int Ended = 0, Answered = 0;
    void DeInit() override { ++Ended; }
    void Watch() {
        _subscriptions.When<Window_Hide>(this, [this] { ++Answered; });
    }
};
struct RateWindow final : BaseWindow {};

struct OfWindows : WindowsGame {
    Engine::ConsoleCapture Console;
    std::vector<std::string> Heard;

    void SetUp() override {
        WindowsGame::SetUp();
        Engine::Types::Add<PlainWindow>("PlainWindow");
        if (!WindowContentSetup::Find("PlainWindow")) WindowContentSetup::All().push_back({"PlainWindow"});
        const std::string parts =
            " + WindowController background_hide=true + WindowShowHideAnimation start_anim=";
        WriteShippedBundle(
            "common_room_windows",
            {{"EndOfContentWindow.template", "Daily size=800,600 + EndOfContentWindow" + parts +
                                                 "FromTop\n  OkButton size=10 + Button + ButtonWrapper\n"}});
        WriteShippedBundle("windows_optional_room", {{"Other.txt", ""}});
        Begin({{"PlainWindow.template",
                "Level size=800,600 + PlainWindow + WindowController background_hide=true "
                "SubAnimations=[Badge] + WindowShowHideAnimation start_anim=ScaleUp\n"
                "  Badge at=50,0 size=10 + WindowShowHideAnimation\n"}});
        Tarvik::EventManager::Subscribe<Window_TopWindowChanged>(this, &OfWindows::OnTop);
        Tarvik::EventManager::Subscribe<Window_ShowBlur>(this, &OfWindows::OnBlur);
    }
    void OnTop(const Window_TopWindowChanged& e) { Heard.push_back("top " + e.NewWindow->Owner().Name()); }
    void OnBlur(const Window_ShowBlur& e) { Heard.push_back(e.Enable ? "blur" : "sharp"); }
    std::vector<std::string> Listen() { return std::exchange(Heard, {}); }

    template <class T>
    Ref<WindowController> Open() {
        Windows().ShowWindow<T>();
        Run(1);
        return Windows().CurrentWindow();
    }
};

}  // namespace

TEST_F(OfWindows, ACoveredWindowWaitsAndComesBack) {
    Ref<WindowController> level = Open<PlainWindow>();
    ASSERT_TRUE(level);
    EXPECT_TRUE(level->IsVisible());
    EXPECT_TRUE(Windows().Background()->Owner().IsActive());
    EXPECT_THAT(Listen(), ElementsAre("blur", "top Level"));

    Ref<WindowController> daily = Open<EndOfContentWindow>();
    EXPECT_EQ(daily->Owner().Name(), "Daily");
    EXPECT_TRUE(level->IsSuspended());
    EXPECT_FALSE(level->Owner().IsActive());

    daily->CommonHide();
    EXPECT_TRUE(daily->RegularHide);
    Run(1);
    EXPECT_TRUE(level->IsVisible());
    EXPECT_TRUE(level->Owner().IsActive());
    EXPECT_THAT(Listen(), ElementsAre("blur", "top Daily", "blur", "top Level"));

    bool hasHidden = false;
    level->Hidden().Then([&] { hasHidden = true; });
    EXPECT_TRUE(Engine::CanvasGroup::BlocksTouches(Windows().Background()->Owner()));
    level->Hide();
    for (int i = 0; i < 50 && !hasHidden; ++i) Run(0.02f);
    EXPECT_TRUE(hasHidden);
    EXPECT_FALSE(Engine::CanvasGroup::BlocksTouches(Windows().Background()->Owner()))
        << "the game runs on and takes the first tap";
    Run(1);
    EXPECT_EQ(level->Get<PlainWindow>()->Ended, 1);
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_FALSE(Windows().Background()->Owner().IsActive());
    EXPECT_THAT(Listen(), ElementsAre("sharp"));

    EXPECT_EQ(Open<EndOfContentWindow>(), daily);
    EXPECT_EQ(Open<PlainWindow>(), level);
}

TEST_F(OfWindows, AWindowGrowsToItsFullSizeEachTimeItComes) {
    Ref<WindowController> level = Open<PlainWindow>();
    const float full = level->Owner().LocalScale().X;
    Open<EndOfContentWindow>()->Hide();
    Run(0.05f);
    EXPECT_TRUE(level->IsVisible());
    EXPECT_LT(level->Owner().LocalScale().X, full);
    Run(0.2f);
    EXPECT_GT(level->Owner().LocalScale().X, full);
    Run(1);
    EXPECT_EQ(level->Owner().LocalScale().X, full);
}

TEST_F(OfWindows, WhatEndsUnderAnotherWindowGoesAsSoonAsItIsBack) {
    Ref<WindowController> level = Open<PlainWindow>();
    Ref<WindowController> daily = Open<EndOfContentWindow>();
    level->HideWhenSeen();
    EXPECT_TRUE(level->IsSuspended());
    daily->Hide();
    Run(2);
    EXPECT_EQ(level->State(), WindowState::Hidden);
    EXPECT_TRUE(Open<PlainWindow>()->IsVisible()) << "only once";
}

TEST_F(OfWindows, PartsComeAndGoWithTheirWindow) {
    Ref<WindowController> level = Open<PlainWindow>();
    Ref<Engine::Object> badge = level->Owner().FindBelow("Badge");
    level->Suspend();
    Run(0.1f);
    level->WakeUp();
    Run(0.1f);
    level->Suspend();
    level->WakeUp();
    Run(1);
    EXPECT_TRUE(badge->IsActive()) << "covered for a moment only";
    EXPECT_EQ(badge->AnchoredPosition(), Engine::Vec2(50, 0));
    level->Suspend();
    Run(1);
    EXPECT_FALSE(badge->IsActiveSelf());
}

TEST_F(OfWindows, WhatWasCutShortStandsInItsPlaceAgain) {
    Ref<WindowController> level = Open<PlainWindow>();
    Ref<Engine::Object> badge = level->Owner().FindBelow("Badge");
    level->Hide();
    Run(0.15f);
    Windows().OnSceneUnloaded();
    for (const Ref<Engine::Object>& each : {Ref<Engine::Object>(&level->Owner()), badge})
        EXPECT_EQ(each->LocalScale(), Engine::Vec3(1, 1, 1)) << each->Name();
    EXPECT_EQ(badge->AnchoredPosition(), Engine::Vec2(50, 0));
}

TEST_F(OfWindows, AWindowOnItsWayOutCanBeHeldBack) {
    Ref<WindowController> level = Open<PlainWindow>();
    level->Hide();
    Run(0.1f);
    level->Show(true);
    Run(1);
    EXPECT_TRUE(level->IsVisible() && level->Owner().IsActive());
    EXPECT_EQ(level->Get<PlainWindow>()->Ended, 0);
    EXPECT_EQ(Windows().CurrentWindow(), level);
}

TEST_F(OfWindows, OneThatFindsNothingToShowIsGone) {
    Ref<Engine::Object> daily;
    Windows().ShowWindow<EndOfContentWindow>([&](EndOfContentWindow& window) { daily = &window.Owner(); });
    Run(0.5f);
    ASSERT_TRUE(daily);
    EXPECT_FALSE(daily->IsActive());
    EXPECT_FALSE(Windows().HasWindows());
    Windows().RefreshSceneRelatedWindows();
    EXPECT_FALSE(daily) << "nothing stays behind";
}

TEST_F(OfWindows, OneAskedForWhileItsClassLeavesComesAfterwards) {
    std::string order;
    auto openNext = [&](const std::string& name) {
        Windows().ShowWindow<EndOfContentWindow>([&, name](EndOfContentWindow& window) {
            order += name + " ";
            window.Controller()->Hidden().Then([&, name] { order += name + "-gone "; });
            window.Controller()->Show();
        });
    };
    openNext("first");
    Run(1);
    Windows().CurrentWindow()->Hide();
    openNext("second");
    EXPECT_TRUE(Windows().HasWindows());
    Windows().EnqueueCallback([&] { order += "queued "; });
    Run(1);
    EXPECT_EQ(order, "first first-gone second ");
    ASSERT_TRUE(Windows().CurrentWindow());

    // A window that is asked for when Window_Hide is fired also waits until the window before it has gone.
    bool isAsked = false;
    Tarvik::EventManager::Subscribe<Window_Hide>(this, [&](const Window_Hide&) {
        if (!std::exchange(isAsked, true)) openNext("third");
    });
    Windows().CurrentWindow()->Hide();
    Run(1);
    EXPECT_EQ(order, "first first-gone second queued second-gone third ");
    Windows().CurrentWindow()->Hide();
    openNext("fourth");
    Windows().OnSceneUnloaded();
    EXPECT_FALSE(Windows().HasWindows()) << "it doesn't follow into another scene";
}

TEST_F(OfWindows, ClosingAllLeavesWhatWaitsForLater) {
    Ref<WindowController> level = Open<PlainWindow>();
    Open<EndOfContentWindow>()->Hide();
    Run(1);
    Windows().EnqueueWindow<EndOfContentWindow>();
    bool isFree = false;
    Windows().TryToHideAllWindows([&] { isFree = !Windows().CurrentWindow(); });
    EXPECT_TRUE(isFree);
    Run(1);
    ASSERT_TRUE(Windows().CurrentWindow());
    EXPECT_EQ(Windows().CurrentWindow()->Owner().Name(), "Daily");
    EXPECT_EQ(level->State(), WindowState::Hidden);
}

TEST_F(OfWindows, WhatIsAskedForWhileItIsCoveredIsFilledAnew) {
    Ref<WindowController> level = Open<PlainWindow>();
    Open<EndOfContentWindow>();
    EXPECT_EQ(Open<PlainWindow>(), level);
    EXPECT_EQ(level->Get<PlainWindow>()->Ended, 1);
}

TEST_F(OfWindows, TheSceneStaysDarkBetweenTwoWindows) {
    Engine::Camera& camera = Engine::Object::Create("scene")->Add<Engine::Camera>();
    camera.Owner().Add<ScreenBlurController>();
    Run(0.1f);
    Ref<WindowController> level = Open<PlainWindow>();
    Windows().EnqueueWindow<EndOfContentWindow>();
    level->Hide();
    for (int i = 0; i < 60; ++i) {
        Run(0.01f);
        ASSERT_EQ(Windows().Background()->Get<Engine::CanvasGroup>()->Alpha(), 1) << i;
        ASSERT_TRUE(camera.Blurs && camera.BlurStrength == 1) << i << " " << camera.BlurStrength;
    }
}

TEST_F(OfWindows, WhatWaitsComesOneByOne) {
    std::string order;
    Ref<WindowController> level = Open<PlainWindow>();
    Windows().EnqueueWindow<EndOfContentWindow>();
    Windows().EnqueueWindow<EndOfContentWindow>();  // the second request is ignored
    for (int i = 0; i < 2; ++i) Windows().EnqueueCallback([&] { order += "called "; });
    Windows().ShowOrEnqueueSingleWindow<RateWindow>();  // ignored, as another window waits already
    Run(1);
    EXPECT_EQ(Windows().CurrentWindow(), level);

    level->Hide();
    Run(1);
    ASSERT_TRUE(Windows().CurrentWindow());
    EXPECT_EQ(Windows().CurrentWindow()->Owner().Name(), "Daily");
    EXPECT_EQ(order, "");
    Windows().TryToHideByBackButton();
    Run(1);
    EXPECT_EQ(order, "called called ") << "what opens nothing holds up nobody";
    EXPECT_FALSE(Windows().HasWindows());
}

TEST_F(OfWindows, AWindowBelowTheTopCanGoByItself) {
    Ref<WindowController> level = Open<PlainWindow>();
    Ref<WindowController> daily = Open<EndOfContentWindow>();
    level->Kill();
    EXPECT_TRUE(Console.Has("Try to hide non-top window (Level instead of Daily)"));
    EXPECT_EQ(Windows().CurrentWindow(), daily);
    daily->Hide(true);
    EXPECT_FALSE(Windows().HasWindows());
}

TEST_F(OfWindows, ATapBesideTheWindowClosesIt) {
    Ref<WindowController> level = Open<PlainWindow>();
    auto tap = [&](Engine::Vec2 pixel) {
        Engine::Input::Current().Press(pixel);
        Run(0.05f);
        Engine::Input::Current().Release();
        Run(1);
    };
    level->SetCanBeHiddenByPlayer(false);
    tap({100, 100});
    EXPECT_TRUE(level->IsVisible());
    level->SetCanBeHiddenByPlayer(true);
    tap({100, 100});
    EXPECT_TRUE(level->CanShow());
}

TEST_F(OfWindows, WindowsAreAsWideAsTheSceneBehind) {
    Engine::Object& scene = *Engine::Object::Create("scene");
    scene.Add<Engine::Camera>().Viewport = {0.25f, 0, 0.5f, 1};
    scene.Add<DefaultCamera>();
    Run(0.1f);
    EXPECT_EQ(WindowCanvas::UICamera()->PixelViewport(), scene.Get<Engine::Camera>()->PixelViewport());

    // The hole for the phone's camera may end within the bar beside the scene, or reach into the scene.
    Ref<Engine::Object> hud =
        Engine::Object::Create("hud", Engine::Scenes::Current().FindObject("ScaledCanvas"));
    hud->SetAnchors({.Min = {0, 0}, .Max = {1, 1}});
    hud->Add<SafeRectangle>();
    for (auto [hole, left] : {std::pair{400.f, 0.f}, {819.3f, 0.1f}}) {
        Engine::Screen::Current().SetSafeArea({hole, 0, 2731 - hole, 1536});
        Run(0.1f);
        EXPECT_NEAR(hud->GetAnchors().Min.X, left, 1e-3f);
        EXPECT_EQ(hud->GetAnchors().Max, Engine::Vec2(1, 1));
    }
    hud->Get<SafeRectangle>()->Even = true;
    Engine::Screen::Current().SetSafeArea({956, 0, 1775, 1536});
    Run(0.1f);
    EXPECT_NEAR(hud->GetAnchors().Max.X, 0.8f, 1e-3f);
    scene.Destroy();
    Run(0.1f);
    EXPECT_EQ(WindowCanvas::UICamera()->Viewport.Width, 1);
}

TEST_F(OfWindows, AWindowWithoutATemplateLetsTheGameGoOn) {
    Windows().ShowWindow<RateWindow>();
    Run(0.5f);
    EXPECT_TRUE(Console.Has("WindowManager.LoadWindow(RateWindow)"));
    EXPECT_FALSE(GameState::Instance().Get<PauseController>().IsPaused());
}

TEST_F(OfWindows, ATemplateThatIsNoWindowLeavesNothingBehind) {
    Engine::Owned<Engine::Object> odd = Engine::Object::CreateTemplate("Odd");
    odd->Add<PlainWindow>();
    WindowCache cache(Engine::Scenes::Current().Get<WindowCanvas>());
    cache.Save({"EndOfContentWindow"}, *odd);
    cache.Save({"PlainWindow"}, *odd);
    EXPECT_TRUE(Console.Has("can't find component EndOfContentWindow on 'Odd'"));
    EXPECT_TRUE(Console.Has("can't find window controller on 'Odd'"));
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("Odd"));
}

TEST_F(OfWindows, StatesFollowEachOtherWhateverInterruptsThem) {
    Ref<WindowController> level;
    Windows().ShowWindow<PlainWindow>([&](PlainWindow& window) {
        level = window.Controller();
        level->Show();
    });
    Run(0.1f);
    EXPECT_EQ(level->State(), WindowState::Appear);
    bool wasShown = false;
    level->Shown().Then([&] { wasShown = true; });
    level->Hide();
    EXPECT_EQ(level->State(), WindowState::Disappear);
    Run(1);
    EXPECT_EQ(level->State(), WindowState::Hidden);
    EXPECT_FALSE(wasShown);

    level->Show(true);
    EXPECT_TRUE(level->IsVisible());
    EXPECT_TRUE(wasShown);
    EXPECT_EQ(level->Owner().LocalScale().X, 1);
    level->Hide(true);
    EXPECT_EQ(level->State(), WindowState::Hidden);
    EXPECT_FALSE(level->Owner().IsActive());
}

TEST_F(OfWindows, LinesOnTheBackgroundLastForOneScene) {
    Run(0.1f);
    Windows().SetDebugText("frame 1");
    Windows().AppendDebugText("2");
    Windows().AppendDebugLine("late");
    Ref<Engine::Text> text = Windows().DebugText()->Text();
    EXPECT_EQ(text->GetText(), "frame 12\nlate\n");
    Windows().OnSceneUnloaded();
    EXPECT_EQ(text->GetText(), "");
}

TEST_F(OfWindows, AnotherSceneClosesThemQuietly) {
    Ref<WindowController> level = Open<PlainWindow>();
    level->Get<PlainWindow>()->Watch();
    Ref<WindowController> daily = Open<EndOfContentWindow>();
    Listen();
    Windows().OnSceneUnloaded();
    Windows().RefreshSceneRelatedWindows();
    EXPECT_FALSE(Windows().HasWindows());
    EXPECT_THAT(Listen(), IsEmpty());
    EXPECT_FALSE(daily);  // not cached, so destroyed with its scene
    Open<EndOfContentWindow>()->Hide();
    Run(1);
    EXPECT_EQ(level->Get<PlainWindow>()->Answered, 0) << "it answers what happens in the next scene";
    EXPECT_EQ(Open<PlainWindow>(), level);  // cached, so kept for the next scene
}
