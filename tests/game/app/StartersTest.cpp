/*
 * Checks how a scene starter sets its components up, which frame rate and scale a device gets, and
 * how layers follow the tilt of the device. The components write their names into one shared list,
 * so the order of their setup can be compared as a whole. The device checks write to the current
 * device and screen, call the static setup and read the result back. The tilt checks feed the
 * input for many frames, since the layers move only as the game runs.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"
#include "engine/ui/Canvas.h"
#include "game/app/StartScreen.h"
#include "game/core/scenes/CommonStarter.h"
#include "game/core/scenes/DebugPanel.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using Engine::DevicePlatform;
using Engine::Object;
using testing::ElementsAre;

namespace {

// Outlives a single test, so SetUp empties it.
std::vector<std::string> Calls;

class Scene final : public CommonStarter<Scene> {
public:
    void Init() override {
        InitManagers();
        InitComponents();
        PostInitComponents();
    }
};

class Part final : public BaseGameComponent<Scene> {
public:
    int Order = 0;

    int RunOrder() const override { return Order; }
    void Init(Scene&) override {
        // The name is noted before the throw, so a component that fails still shows its place in
        // the order.
        Calls.push_back(Owner().Name());
        if (Owner().Name() == "clumsy") throw Engine::Error("oops");
    }
    void PostInit(Scene&) override { Calls.push_back(Owner().Name() + " post"); }
};

struct OfStarters : PlainGame {
    void SetUp() override { Calls.clear(); }
    static Part& Place(const char* name, int order) {
        Part& part = Object::Create(name)->Add<Part>();
        // Set after Add, yet in time, because the starter asks for RunOrder only in the frame that
        // follows.
        part.Order = order;
        return part;
    }
};

}  // namespace

TEST_F(OfStarters, ComponentsAreSetUpInOrderWhateverFails) {
    Place("third", 5);
    Place("clumsy", 0);
    Place("second", 0);
    Place("first", -1);
    Place("off", 0).SetEnabled(false);
    Engine::Ref<Object> starter = Object::Create("starter");
    starter->Add<Scene>();
    Game.Frame(0.02f);
    // Orders -1, 0, 0, 5 give this sequence, and the two zeros keep the order of their creation.
    // Every Init comes before the first PostInit. The failure in "clumsy" stops neither the others
    // nor its own PostInit, while the disabled "off" gets no call at all.
    EXPECT_THAT(Calls, ElementsAre("first", "clumsy", "second", "third", "first post", "clumsy post",
                                   "second post", "third post"));
    EXPECT_TRUE(Console.Has("oops"));

    // The starter's managers live as long as the starter.
    EXPECT_TRUE(GameState::TryGetManager<BaseManager>());
    starter->Destroy();
    EXPECT_FALSE(GameState::TryGetManager<BaseManager>());
}

TEST_F(OfStarters, EachDeviceGetsTheFrameRateItCanKeep) {
    // The pairs stand on both sides of a limit: 4096 megabytes keep Android at 30 frames and 4097
    // allow 60, and for the iPhone the step lies between 2048 and 2049. On the other platforms the
    // refresh rate counts: 144 with 2 syncs or 60 with 1 is aimed at 60 frames, and 59 falls to 30
    // with 2 syncs.
    const struct {
        DevicePlatform Platform;
        int Memory;
        float Refresh;
        int Rate, Syncs;
    } rows[] = {{DevicePlatform::Android, 4096, 120, 30, 7},      {DevicePlatform::Android, 4097, 120, 60, 7},
                {DevicePlatform::IPhone, 2048, 60, 30, 7},        {DevicePlatform::IPhone, 2049, 60, 60, 7},
                {DevicePlatform::WindowsStore, 1024, 144, 60, 1}, {DevicePlatform::MacOs, 1024, 59, 30, 2},
                {DevicePlatform::MacOs, 1024, 60, 60, 1},         {DevicePlatform::MacOs, 1024, 144, 60, 2}};
    for (const auto& row : rows) {
        Engine::Device::Current().Platform = row.Platform;
        Engine::Device::Current().MemoryMegabytes = row.Memory;
        Engine::Screen& screen = Engine::Screen::Current();
        screen.RefreshRate = row.Refresh;
        // A value that the setup doesn't choose in these rows, so a 7 afterwards shows that it was
        // left alone.
        screen.VerticalSyncs = 7;
        SceneStarter::SetupDevice();
        EXPECT_EQ(screen.TargetFrameRate, row.Rate) << row.Memory << " " << row.Refresh;
        EXPECT_EQ(screen.VerticalSyncs, row.Syncs) << row.Memory << " " << row.Refresh;
    }
    {
        struct : Engine::Device {
            bool IsHandheld() const override { return false; }
        } computer;
        // The same memory holds an Android device at 30 in the rows above.
        computer.MemoryMegabytes = 4096;
        SceneStarter::SetupDevice();
        EXPECT_EQ(Engine::Screen::Current().TargetFrameRate, 60) << "a computer isn't a phone";
    }
    // The scale moves in whole steps, so 360 and 280 share 2, and it doesn't sink below 1 even at
    // 100 dots.
    const std::pair<float, float> scales[] = {{480, 3}, {360, 2}, {280, 2}, {200, 1}, {100, 1}};
    for (auto [dots, scale] : scales) {
        Engine::Screen::Current().DotsPerInch = dots;
        SceneStarter::ApplyScaling();
        EXPECT_EQ(DebugPanel::UiScale, scale) << dots;
    }
}

TEST_F(OfStarters, TheTitleScreenFollowsTheTiltUpToItsEdge) {
    Engine::Ref<Object> sky = Object::Create("sky");
    StartScreen& screen = Object::Create("screen")->Add<StartScreen>();
    screen.Camera = &Object::Create("camera")->Add<Engine::Camera>();
    screen.Smoothness = 1000;  // moves at once
    // The 200 of extra width leave 100 on either side, which is the farthest the layer can go. A
    // change of 1 in the tilt moves it by 50, so 1.1 after 0.1 gives 50, while 9 would give 445
    // and stops at 100.
    screen.Layers.push_back({.Transform = sky, .Bounds = {2731 + 200, 1536}, .Speed = 50});
    auto tilt = [&](float x) {
        for (int i = 0; i < 40; ++i) {
            Engine::Input::Current().Accelerate({x, 0.3f, 0});
            Game.Frame(0.02f);
        }
        return sky->Position().X;
    };
    EXPECT_NEAR(tilt(0.1f), 0, 0.01f);  // the layers move by the change since the first tilt
    EXPECT_NEAR(tilt(1.1f), 50, 0.1f);
    EXPECT_NEAR(tilt(9), 100, 0.1f);
    EXPECT_NEAR(sky->Position().Y, 0, 0.01f);
}

// The street has a camera of its own, far away from the scene that is loaded.
TEST_F(OfStarters, TheStreetFollowsTheTiltWhileARoomLoads) {
    Engine::Ref<Object> view = Object::Create("view");
    view->SetPosition({0, 20000, 0});
    Engine::Ref<Object> sheet = Object::Create("sheet");
    sheet->Add<Engine::Canvas>().SetCamera(&view->Add<Engine::Camera>());
    Engine::Ref<Object> street = Object::Create("street", sheet);
    street->MakeRect();
    ParallaxCanvas& parallax = sheet->Add<ParallaxCanvas>();
    parallax.Smoothness = 1000;
    parallax.Layers.push_back({.Transform = street, .Bounds = {5000, 3000}, .Speed = 50});
    for (const float x : {0.1f, 1.1f})
        for (int i = 0; i < 40; ++i) {
            Engine::Input::Current().Accelerate({x, 0.3f, 0});
            Game.Frame(0.02f);
        }
    // The tilt changes by 1.1 - 0.1 = 1, times the speed of 50. The distance of the camera must
    // not show in the result.
    EXPECT_NEAR(street->AnchoredPosition().X, 50, 0.1f);
    EXPECT_NEAR(street->AnchoredPosition().Y, 0, 0.01f);
}
