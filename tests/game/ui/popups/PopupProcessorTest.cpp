/*
 * Checks which popup gets its turn when a scene loads, a window closes or a handler signals. Each
 * Offer writes its letter to Asked when it is asked to open; OpenScene, CloseWindow and Signal
 * bring about one such moment and hand back the letters in the order of asking. IsDue and Opens
 * are set apart from each other, so a popup can want to open and yet fail. The last test tries
 * ManagerPopup on its own, without the processor.
 */
#include "game/ui/popups/PopupProcessor.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "framework/events/EventManager.h"
#include "game/core/state/BrothwickContext.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/WindowManager.h"
#include "game/ui/windows/WindowShowHideAnimation.h"
#include "tests/support/MemoryFiles.h"

using namespace Zadodir;
using enum PopupEventType;
using enum PopupSeverity;
using enum PopupPriority;
using Tarvik::EventManager;

namespace {

struct Lessons final : TutorialsManager {
    bool Runs = false;
    bool IsActiveTutorial() const override { return Runs; }
};

// A global outlives the single test, so SetUp has to empty it.
std::string Asked;

struct Offer final : PopupHandler {
    const char Name;
    const PopupEventType Moments;
    // Unlike its neighbours this is not const: a test raises it after registering, and the new
    // rank has to count.
    PopupSeverity Rank;
    const PopupPriority Place;
    bool IsDue = true, Opens = true;

    Offer(char name, PopupEventType moments, PopupSeverity severity, PopupPriority priority)
        : Name(name), Moments(moments), Rank(severity), Place(priority) {}
    PopupEventType EventTypeFlags() const override { return Moments; }
    PopupSeverity Severity() const override { return Rank; }
    PopupPriority Priority() const override { return Place; }
    bool ShouldShow() const override { return IsDue; }
    // The letter is noted even if opening fails, so failed attempts show up in the expected
    // strings too.
    bool TryShow() override {
        Asked += Name;
        return Opens;
    }
};

struct Bakery final : BaseManager {
    bool HasCake = false;
};

constexpr auto SceneOrClosed = static_cast<PopupEventType>(3);

// Members are destroyed from the last to the first, so Popups goes before all others and the
// runtime goes at the end.
struct OfPopups : testing::Test, Engine::Referable {
    Engine::Runtime Game{{.Headless = true}};
    MemoryFiles Files;
    Engine::Ref<WindowController> Window;
    Engine::Ref<Lessons> Tutorials;
    std::unique_ptr<CommonPopupProcessor> Popups = std::make_unique<CommonPopupProcessor>();

    void SetUp() override {
        Asked.clear();
        GameState::TryCreate();
        BrothwickContext::Instance();  // creates the window manager
        Engine::Ref<Engine::Object> window = Engine::Object::Create("window");
        window->Add<WindowShowHideAnimation>();
        Window = &window->Add<WindowController>();
        Tutorials = &AddManager<Lessons>();
        Popups->Init();
    }
    template <class M>
    M& AddManager() {
        return GameState::Instance().ManagerResolver().AddManager(std::make_unique<M>(), this);
    }
    Offer& Add(char name, PopupEventType moments, PopupSeverity severity, PopupPriority priority) {
        auto offer = std::make_unique<Offer>(name, moments, severity, priority);
        // The reference is taken before the move because offer is null afterwards. The object
        // itself stays where it is and now belongs to the processor.
        Offer& added = *offer;
        Popups->RegisterHandler(std::move(offer));
        return added;
    }

    // OpenScene, CloseWindow and Signal return the names of the popups that were asked to open.
    std::string OpenScene() {
        EventManager::Fire(Scene_LoadCompleted_Post{});
        return std::exchange(Asked, "");
    }
    // With last set to false the window stays open and only the event is fired, as if another
    // window had closed while this one remained.
    std::string CloseWindow(bool last = true) {
        Window->Show(true);
        if (last)
            Window->Hide(true);
        else
            EventManager::Fire(Window_Hide{});
        return std::exchange(Asked, "");
    }
    std::string Signal(PopupHandler& popup) {
        popup.OnEventTrigger.Fire(&popup);
        return std::exchange(Asked, "");
    }
};

}  // namespace

TEST_F(OfPopups, TheMostImportantOneThatIsDueOpensAlone) {
    Add('l', SceneOpen, Low, ConsolationReward);
    Offer& daily = Add('d', SceneOpen, Important, DailyReward);
    Offer& strike = Add('s', SceneOpen, Normal, GenericEventReward);
    Offer& subscribers = Add('t', SceneOpen, Normal, GenericEventReward);
    EXPECT_EQ(OpenScene(), "d");
    daily.IsDue = false;
    EXPECT_EQ(OpenScene(), "t") << "of two equal ones, the later";
    daily.IsDue = true;
    // Now d, t and s are asked and fail, t before s because it was registered later. The row ends
    // with l, the first that can open.
    daily.Opens = subscribers.Opens = strike.Opens = false;
    EXPECT_EQ(OpenScene(), "dtsl") << "one that can't open leaves its turn to the next";
}

TEST_F(OfPopups, AfterTheLastWindowOnlySomeFollow) {
    Add('d', SceneOrClosed, Maximum, DailyReward);
    Add('p', All, Low, PurchaseResult);
    // A window is still open, so nobody is asked. When it closes, d is passed over in spite of its
    // higher severity, and at the next scene it comes before p again.
    EXPECT_EQ(CloseWindow(false), "");
    EXPECT_EQ(CloseWindow(), "p");
    EXPECT_EQ(OpenScene(), "d");
}

TEST_F(OfPopups, OneThatWatchesWindowsTriesAgainUntilItWasShownOrIsOver) {
    Add('p', All, Important, PurchaseResult);
    Offer& followers = Add('f', SceneOrClosed, Low, GenericEventAnnouncement);
    // There are two ways to stop watching: in the first pass f opens, in the second it is no
    // longer due. Either one ends the watch, so each pass sets the flag anew.
    for (const bool isOver : {false, true}) {
        SCOPED_TRACE(isOver);
        followers.WatchesWindows = true;
        followers.Opens = false;
        EXPECT_EQ(CloseWindow() + CloseWindow(), "fpfp") << "before all others";
        followers.Opens = !isOver;
        followers.IsDue = !isOver;
        // A watching popup that opens does not use up the turn of the others: p is asked at the
        // same closing.
        EXPECT_EQ(CloseWindow(), isOver ? "p" : "fp");
        followers.IsDue = true;
        // Although f is due again, it no longer watches, and so a closed window passes it over.
        EXPECT_EQ(CloseWindow(), "p");
    }
}

TEST_F(OfPopups, WhoBecomesDueOpensAtOnceOrWhenTheWayIsFree) {
    Add('p', All, Normal, PurchaseResult);
    Offer& login = Add('l', All, Low, LoginResult);
    Offer& blog = Add('b', All, Low, LoginResult);
    // With nothing in the way login opens at once, although p ranks above it.
    EXPECT_EQ(Signal(login), "l");

    Window->Show(true);
    login.Rank = blog.Rank = Important;
    // Signals given under an open window are kept. Two from login make it wait only once, and the
    // closing at which neither popup is due does not cost them their turn.
    EXPECT_EQ(Signal(login) + Signal(blog) + Signal(login), "");
    login.IsDue = blog.IsDue = false;
    EXPECT_EQ(CloseWindow(), "p");
    login.IsDue = blog.IsDue = true;
    std::string opened;
    // Each closing opens one popup: first b, the later of two equals, then l, and p only when
    // nobody is waiting any more.
    for (int i = 0; i < 3; ++i) opened += CloseWindow();
    EXPECT_EQ(opened, "blp") << "each has waited, though they weigh the same";
}

TEST_F(OfPopups, NothingOpensDuringATutorialOrAfterTheScene) {
    Offer& login = Add('l', All, Maximum, LoginResult);
    Tutorials->Runs = true;
    EXPECT_EQ(OpenScene() + CloseWindow() + Signal(login), "");
    Tutorials->Runs = false;
    EXPECT_EQ(CloseWindow(), "l");
    Popups->DeInit();
    EXPECT_EQ(OpenScene() + CloseWindow(), "");
}

TEST_F(OfPopups, APopupOfAManagerAsksIt) {
    int told = 0;
    ManagerPopup<Bakery> popup({.Moments = SceneOpen,
                                .Severity = Important,
                                .Priority = DailyReward,
                                .IsDue = [](Bakery& bakery) { return bakery.HasCake; },
                                .Show = [](Bakery& bakery) { return std::exchange(bakery.HasCake, false); },
                                .Tell = [&](Bakery&) { ++told; }});
    EXPECT_EQ(popup.GetTotalPriority(), 100275);
    // Since ShouldShow is false, || goes on to call TryShow as well. Neither has a manager to ask,
    // and Tell is not called either, as the count of 1 below shows.
    EXPECT_FALSE(popup.ShouldShow() || popup.TryShow()) << "nobody bakes here";
    AddManager<Bakery>().HasCake = true;
    EXPECT_TRUE(popup.ShouldShow());
    Tutorials->Runs = true;
    // Show must not run during the tutorial. It would take the cake, and the TryShow after the
    // tutorial would fail.
    EXPECT_FALSE(popup.TryShow());
    EXPECT_EQ(told, 1) << "the statistics hear of it all the same";
    Tutorials->Runs = false;
    EXPECT_TRUE(popup.TryShow());
    EXPECT_FALSE(popup.ShouldShow());
}
