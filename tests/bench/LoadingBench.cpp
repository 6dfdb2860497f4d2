#include <filesystem>

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Device.h"
#include "game/GameTypes.h"
#include "game/core/scenes/loading/LoadingService.h"
#include "game/core/scenes/starters/KitchenStarter.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/tools/SimulatedCook.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

static constexpr int Width = 1366, Height = 768;

// One frame with all its pixels, of all cores together.
static double Paint() {
    return Bench::Fastest(
        20, [] { Renderer::Current().ReadFrame(); }, Bench::Whose::Program);
}

// What it costs to paint one picture over the whole screen, to compare others with.
static double PaintScreen() {
    Runtime game({.Headless = true});
    Screen::Current().SetSize(Width, Height);
    Object::Create("camera")->Add<Camera>();
    Ref<Object> object = Object::Create("picture");
    object->SetLocalScale({3, 2, 1});
    object->Add<SpriteRenderer>().SetSprite(
        Sprite::Whole(Texture::Create("", 1024, 1024, Texture::Format::Color)));
    return Paint();
}

// The game as it is played, in a window, from the title into a room and its kitchen.
void Bench::Loading() {
    double screen = PaintScreen();
    TempFolder player;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    std::string shipped = (program.parent_path().parent_path() / "content/shipped").string();
    Runtime game({.DataFolder = player.Path, .AssetsFolder = shipped});
    Device::Current().IsEditor = false;
    Renderer::Current().OpenWindow("", Width, Height);
    Zadodir::RegisterGameTypes();
    Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
    Scenes::Current().Load("Launch");

    Zadodir::LoadingService& loading = Zadodir::BrothwickContext::Instance().LoadingService();
    double longest = 0;
    size_t readFrame = 0;  // what only this program asks for
    auto playUntilThere = [&](std::string_view scene) {
        longest = 0;
        do {
            longest = std::max(longest, Seconds([&] { game.Frame(1 / 30.f); }));
        } while (loading.LoadingInProcess() || Scenes::Current().Active()->Name() != scene);
    };
    auto report = [&](const std::string& where, double limit) {
        Report("the longest frame on the way into " + where, longest * 1000, limit, "ms");
        double frames = Seconds([&] {
            for (int i = 0; i < 60; ++i) game.Frame(1 / 60.f);
        });
        Report("a frame there, without its pixels", frames * 1000 / 60, 3, "ms");
        Report("its draw calls", static_cast<double>(Renderer::Current().LastFrame().DrawCalls), 60, "");
        Report("its textures", static_cast<double>((DeviceName::Memory() - readFrame) >> 10) / 1024, 60,
               "MB");
    };
    game.Frame(1 / 30.f);
    playUntilThere("Start");
    report("the title screen", 240);
    const size_t textures = DeviceName::Memory();
    Report("a frame there, in pictures as large as the screen", Paint() / screen, 7, "times");
    readFrame = DeviceName::Memory() - textures;

    loading.LoadRoomScene("Daybreak");
    playUntilThere("Room_Daybreak");
    report("the first room", 220);

    // Everything in it is done at once, with all that moves and sparkles then.
    auto play = [&](int frames) {
        return Seconds([&] {
            for (int i = 0; i < frames; ++i) game.Frame(1 / 60.f);
        }) * 1000 / frames;
    };
    const auto room = Zadodir::GameState::TryGetManager<Zadodir::ImprovementManager>();
    for (const auto& thing : room->GetImprovementsInfos())
        room->SetupImprovement(thing->ImprovementName, "default_0", true);
    Report("a frame while all of it changes", play(120), 3, "ms");
    play(600);
    Report("a frame of the finished room", play(120), 3, "ms");
    const uint64_t asked = Allocations();
    play(100);
    Report("how often one of them asks for memory", double(Allocations() - asked) / 100, 10, "times");
    Report("the finished room's textures",
           static_cast<double>((DeviceName::Memory() - readFrame) >> 10) / 1024, 60, "MB");
    Zadodir::GameState::Instance().LevelController().StartLevel({"Daybreak", 2}, {});
    playUntilThere("Kitchen_Daybreak");
    Zadodir::SimulatedCook cook({.Reaction = 0.4f, .Mistakes = 0});
    for (int i = 0; i < 25 * 60; ++i) {
        game.Frame(1 / 60.f);
        cook.Step();
    }
    report("its kitchen", 410);

    // What moves nothing by itself: timers, orders, patience, the level's clock.
    Tarvik::MBCallback& rules = Scenes::Current().Get<Zadodir::KitchenStarter>()->CallbackHandler;
    const double fastest = Fastest(200, [&] { rules.Update(); });
    Report("the rules of a frame there", fastest * 1000, 0.05, "ms");
    const uint64_t before = Allocations();
    for (int i = 0; i < 100; ++i) rules.Update();
    Report("how often a hundred of them ask for memory", double(Allocations() - before), 0, "times");
}
