/*
 * Tests the debug panel together with the tools around it: pinned options, simulated clicks,
 * collider outlines, debug meshes and the report on ads. The panel tests share a fixture that
 * starts the game with the panel's template in a bundle, and they reach the options through one
 * panel instance. Mesh and report tests need no running game, as they compare plain results.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Camera.h"
#include "engine/input/Collider.h"
#include "engine/platform/Console.h"
#include "framework/adsystem/IAdSystem.h"
#include "game/core/time/PauseController.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/energy/EnergyController.h"
#include "game/tools/debug/AdSystemReport.h"
#include "game/tools/debug/ClickSimulator.h"
#include "game/tools/debug/ColliderViews.h"
#include "game/tools/debug/DebugHolder.h"
#include "game/tools/debug/GlobalDebugOptions.h"
#include "tests/support/WindowsGame.h"

using namespace Zadodir;
using Engine::Input;
using Engine::Object;
using Engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A group with one fixed option. The using lines make the base's functions callable from the
// tests, which add and remove further options.
struct Shelf final : BaseDebugOptionsGroup {
    // The panel finds this option by its first text, OpenShelf, while Names lists it by its third,
    // Open it.
    List Options() override {
        return {DebugOption::Button("OpenShelf", "Shelf", "Open it", "", [] {})};
    }
    using BaseDebugOptionsGroup::AddOption;
    using BaseDebugOptionsGroup::ReloadContainer;
    using BaseDebugOptionsGroup::RemoveOption;
};

struct OfDebugPanel : WindowsGame {
    void SetUp() override {
        WindowsGame::SetUp();
        // The bundle is written before the game begins with a config that names it.
        WriteShippedBundle("debug", {{"DebugPanelView.template", "Nothing\n"}});
        Begin({}, {{"Configs/Main/BundleConfig.xml", "<root><bundle name='debug'/></root>"}});
    }

    static DebugOptionsPanel& Panel() { return DebugOptionsPanel::Instance(); }
    static std::vector<std::string> Names(const std::vector<DebugOptionsPanel::Option>& options) {
        std::vector<std::string> names;
        for (const auto& option : options) names.push_back(option->Name);
        return names;
    }
};

}  // namespace

TEST_F(OfDebugPanel, PinsComeBackWithTheirOptions) {
    // Called for its effect alone: the holder has to exist before the first pin is set.
    DebugHolder::Instance();
    Shelf shelf;
    shelf.AddOption(
        "Force refresh", [] {}, "Tournaments");
    Panel().Add(shelf);
    Panel().TogglePin(Panel().Find("Force refresh"));
    // Pinned and unpinned again, so that it must not return with the other one below.
    Panel().TogglePin(Panel().Find("OpenShelf"));
    Panel().TogglePin(Panel().Find("OpenShelf"));
    // The key is made of the group's and the option's name, with the spaces taken out. Renaming
    // either would lose the pin.
    EXPECT_EQ(DebugHolder::PinKey(*Panel().Find("Force refresh")),
              "debug_pinned_button_Tournaments_Forcerefresh");

    // Taking the options away empties the list of pins but keeps the pin itself, so adding an
    // option of the same name and group brings it back.
    shelf.DeInit();
    EXPECT_THAT(Panel().Pinned(), IsEmpty());
    shelf.AddOption(
        "Force refresh", [] {}, "Tournaments");
    EXPECT_THAT(Names(Panel().Pinned()), ElementsAre("Force refresh"));

    // Unpinning while the option is there forgets the pin for good. The same removal and adding as
    // above now brings back nothing.
    Panel().UnpinAll();
    shelf.DeInit();
    shelf.AddOption(
        "Force refresh", [] {}, "Tournaments");
    EXPECT_THAT(Panel().Pinned(), IsEmpty());
    shelf.DeInit();
}

TEST_F(OfDebugPanel, AGroupCanAddOptionsAndTakeThemAway) {
    Shelf shelf;
    int pressed = 0;
    // An option without a name is accepted but not listed.
    shelf.AddOption(
        "", [] {}, "Jars");
    shelf.AddOption(
        "Fill", [&] { pressed = 1; }, "Jars", 64);
    // Same name and group as the one before, so it takes its place: Fill is listed once, and
    // pressing it sets 2.
    shelf.AddOption(
        "Fill", [&] { pressed = 2; }, "Jars", 64);
    Panel().Add(shelf);
    ASSERT_THAT(Names(Panel().Options()), ElementsAre("Open it", "Fill"));
    Panel().Find("Fill")->Press();
    EXPECT_EQ(pressed, 2);
    shelf.RemoveOption("Fill", "Jars");
    EXPECT_THAT(Names(Panel().Options()), ElementsAre("Open it"));
    // Building the list again must not bring back what was removed by hand.
    shelf.ReloadContainer();
    EXPECT_THAT(Names(Panel().Options()), ElementsAre("Open it"));
    Panel().Remove(shelf);
    EXPECT_THAT(Panel().Options(), IsEmpty());
}

TEST_F(OfDebugPanel, EnergyBecomesWhatIsWrittenEvenBeyondTheMost) {
    EnergyController& energy = GameState::Instance().Get<EnergyController>();
    GlobalDebugOptions::OnStartup();
    // The first amount lies above the maximum and must not be cut down to it. The second is low
    // and stays for the check below, where text that isn't a number has to leave the 2 alone.
    for (const int32_t amount : {energy.MaxEnergy() + 7, 2}) {
        Panel().Find("Amount")->Write(Engine::ToText(amount));
        EXPECT_EQ(energy.EnergyAmount(), amount);
    }
    Panel().Find("Amount")->Write("lots");
    EXPECT_EQ(energy.EnergyAmount(), 2);
}

TEST_F(OfDebugPanel, AKeyAndThreeFingersOpenIt) {
    // Creates the panel, so that it is there to notice the keys.
    Panel();
    Input& input = Input::Current();
    // Puts all keys down before the first frame runs, so a combination is seen as held together.
    // The second pause keeps one combination apart from the next.
    const auto press = [&](std::initializer_list<Engine::Key> keys) {
        for (const Engine::Key key : keys) input.PressKey(key);
        Run(0.1f);
        for (const Engine::Key key : keys) input.ReleaseKey(key);
        Run(0.1f);
    };
    press({Engine::Key::F1});
    EXPECT_FALSE(Panel().IsOpen()) << "players press it, too";
    press({Engine::Key::Control, Engine::Key::F1});
    EXPECT_TRUE(Panel().IsOpen());
    EXPECT_TRUE(PauseController::Instance()->IsPaused()) << "no guest leaves meanwhile";
    // Three fingers with their own numbers, side by side at 100, 150 and 200. They stay down: 0.3
    // s is too short, and after 1.3 s the panel, which was open, closes.
    for (int finger = 0; finger < 3; ++finger) input.Press({100.f + 50.f * float(finger), 100}, finger);
    Run(0.3f);
    EXPECT_TRUE(Panel().IsOpen()) << "somebody quick may have so many down for a moment";
    Run(1);
    EXPECT_FALSE(Panel().IsOpen());
    Panel().Toggle();
    // Switching off the panel's object has to close it properly. Otherwise the game would stay
    // paused with no panel to end it.
    Panel().Owner().SetActive(false);
    EXPECT_FALSE(Panel().IsOpen());
    EXPECT_FALSE(PauseController::Instance()->IsPaused());
}

TEST_F(OfDebugPanel, KeysTapWhereTheMouseIs) {
    // Counts presses and clicks apart, since a held press shows up in the first count well before
    // the second.
    struct Cake final : Engine::Component, Engine::TakesPresses, Engine::TakesClicks {
        int Pressed = 0, Clicked = 0;
        void PointerPressed(const Engine::Pointer&) override { ++Pressed; }
        void PointerClicked(const Engine::Pointer&) override { ++Clicked; }
    };
    const Ref<Object> eye = Object::Create("Eye");
    eye->Add<Engine::Camera>().IsMain = true;
    // The cake gets its presses through this component, which looks for the collider under the
    // pointer.
    eye->Add<Engine::ColliderHitTester>();
    const Ref<Object> cake = Object::Create("Cake");
    cake->Add<Engine::BoxCollider>().Size = {300, 300};
    Cake& taps = cake->Add<Cake>();
    ClickSimulator::Instance();
    Input& input = Input::Current();
    // The cake stands at the world's origin, so the pointer is moved to where the camera shows
    // that point.
    const Engine::Vec2 place = Engine::Camera::Main()->WorldToScreen({});
    input.MoveTo(place);
    // The simulator acts when a key is released, so no press of the key is needed. T makes a quick
    // tap, complete within 0.1 s.
    input.ReleaseKey(Engine::Key::T);
    Run(0.1f);
    EXPECT_EQ(taps.Clicked, 1);
    // Y holds the press. After 1.4 s it is down but not yet a click, and by 1.7 s it has been let
    // go.
    input.ReleaseKey(Engine::Key::Y);
    Run(1.4f);
    EXPECT_EQ(taps.Pressed, 2);
    EXPECT_EQ(taps.Clicked, 1);
    Run(0.3f);
    EXPECT_EQ(taps.Clicked, 2);
}

TEST_F(OfDebugPanel, CollidersAreShownAndStayOutOfPictures) {
    const auto place = [](const char* name) { return Object::Create(name); };
    place("Box")->Add<Engine::BoxCollider>().Size = {200, 100};
    place("Star")->Add<Engine::PolygonCollider>().Points = {{0, 0}, {100, 0}, {100, 100}, {50, 20}, {0, 100}};
    place("Ball")->Add<Engine::CircleCollider>();
    CollidersVisualizer colliders;
    // Each outline lies two levels below the object with the collider, hence the two parents up to
    // its name.
    const auto shown = [] {
        std::vector<std::string> names;
        for (const Ref<ColliderOutlineView>& view : Engine::Scenes::Current().All<ColliderOutlineView>())
            names.push_back(view->Owner().Parent()->Parent()->Name());
        return names;
    };
    // Has to exist before the outlines are made, as the message about the circle comes at that
    // moment. The Ball still gets a view, though its shape has no mesh.
    const Engine::ConsoleCapture console;
    colliders.ToggleCollidersVisibility();
    EXPECT_THAT(shown(), ElementsAre("Box", "Star", "Ball"));
    EXPECT_TRUE(console.Has("ColliderView: Mesh type CircleCollider is not supported"));
    // The outlines go before a picture is taken and return with the event that puts the room's
    // items back.
    Tarvik::EventManager::Fire(Before_Snapshot{});
    EXPECT_THAT(shown(), IsEmpty());
    Tarvik::EventManager::Fire(Improvement_ReturnRoomItemsToState{});
    EXPECT_EQ(shown().size(), 3u);
    place("Later")->Add<Engine::CapsuleCollider>();
    // A collider made later gets its outline when a scene has loaded: three and one make four.
    Tarvik::EventManager::Fire(Scene_LoadCompleted{});
    EXPECT_EQ(shown().size(), 4u);
    const Ref<Object> later = Engine::Scenes::Current().FindObject("Later");
    // Inactive while the outlines are switched off, the object could be missed and bring its
    // outline back when it wakes.
    later->SetActive(false);
    colliders.ToggleCollidersVisibility();
    later->SetActive(true);
    EXPECT_THAT(shown(), IsEmpty()) << "nor do they come back with what was hidden at the time";
}

TEST(DebugMeshes, CoverTheirShape) {
    // Adds up the triangles by half the cross product of two sides. For (0,0), (100,0), (100,100)
    // that is 10000 / 2 = 5000. The absolute value makes the direction of the corners irrelevant,
    // but overlapping triangles count twice, so a wrong division shows as too large a sum.
    const auto area = [](const DebugMesh& mesh) {
        float sum = 0;
        for (size_t i = 0; i < mesh.Triangles.size(); i += 3) {
            const Engine::Vec2 a = mesh.Vertices[mesh.Triangles[i]];
            const Engine::Vec2 b = mesh.Vertices[mesh.Triangles[i + 1]] - a,
                               c = mesh.Vertices[mesh.Triangles[i + 2]] - a;
            sum += std::abs(b.X * c.Y - b.Y * c.X) / 2;
        }
        return sum;
    };
    using Make = MeshGenerationUtility;
    const float circle = area(Make::SphereMesh(10));
    // Twenty corners at radius 10 give 20 * 100 * sin(18°) / 2, about 309, a little less than the
    // true circle's 314. The 60 indices are 20 triangles of three.
    EXPECT_NEAR(circle, 309, 1) << "twenty corners, and nothing between the halves";
    EXPECT_EQ(Make::SphereMesh(10).Triangles.size(), 60u);
    EXPECT_NEAR(area(Make::RectangleMesh({30, 20})), 600, 0.1f);
    // The two round ends make up one circle of radius 10. Between them lies 50 - 20 = 30 by 20,
    // which is 600.
    EXPECT_NEAR(area(Make::CapsuleMesh({50, 20}, CapsuleDirection::Horizontal)), circle + 600, 0.1f);
    EXPECT_NEAR(area(Make::CapsuleMesh({20, 50}, CapsuleDirection::Vertical)), circle + 600, 0.1f);
    // A square of 10000 with a notch of 100 * 80 / 2 = 4000 cut from its top leaves 6000. A plain
    // fan from the first corner would sum to 9000, so the division has to respect the notch. The
    // reversed corners check the other direction.
    const std::vector<Engine::Vec2> notched{{0, 0}, {100, 0}, {100, 100}, {50, 20}, {0, 100}};
    EXPECT_NEAR(area(Make::PolygonMesh(notched)), 6000, 0.1f);
    EXPECT_NEAR(area(Make::PolygonMesh({notched.rbegin(), notched.rend()})), 6000, 0.1f);
}

TEST(AdSystemReports, TellWhatIsKnown) {
    // Some fields are left unset on purpose, such as the second resource's flags and the fallback
    // version, to show how the report prints them.
    Tarvik::DebugContainer info{.IsFeatureEnabled = true,
                                .ConfigType = "local",
                                .ConfigVersion = "7",
                                .AdUnits = {{.Id = "cafe",
                                             .Type = "interstitial",
                                             .Resources = {{"cafe.png", true, true, "done"}, {"cafe.ogv"}},
                                             .ShouldBeNext = true,
                                             .WatchCount = 2}},
                                .Limits = {{"day", 2, 5}},
                                .PlayerPayingType = "payer",
                                .PlayerTotalMoneySpent = 4.99f};
    const std::string head =
        "[AdSystemInfo]\nIs feature enabled - 'True'\nConfig type - 'local'\nConfig version - '7'\n"
        "Fallback Config version - ''\nPlayer paying type - 'payer'\nIs player whale - 'False'\n"
        "Player total money spent - '4.99'\n"
        "LimitInfo - Type: 'day', DayWatchCount: '2', WeekWatchCount: '5'\n";
    const std::string end = "[End AdSystemInfo]";
    // Without details the report goes straight from the limits to its end. With them the units and
    // their resources come in between, numbered from 0. A flag that isn't known prints as nothing,
    // which differs from False.
    EXPECT_EQ(AdSystemReport(info, false), head + end);
    EXPECT_EQ(AdSystemReport(info, true),
              head +
                  "AdUnit - Id: 'cafe', Type: 'interstitial', IsValid: '', ShouldBeNext: 'True', WatchCount: "
                  "'2'\n"
                  "AdUnit('cafe') Resource #0 - FileName: 'cafe.png',IsEmbedded: 'True', IsDownloaded: True, "
                  "RequestState: done\n"
                  "AdUnit('cafe') Resource #1 - FileName: 'cafe.ogv',IsEmbedded: 'False', IsDownloaded: , "
                  "RequestState: \n" +
                  end);
}
