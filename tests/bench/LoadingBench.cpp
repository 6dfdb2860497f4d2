#include <filesystem>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Device.h"
#include "game/app/GameTypes.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/events/tournaments/windows/SimpleTournamentRatingView.h"
#include "game/meta/events/tournaments/windows/TournamentRatingWindow.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/tools/Cheats.h"
#include "game/tools/ShownTournament.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/ToolTypes.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

static constexpr int Width = 1366, Height = 768;

// The processor time of painting one frame with all its pixels, added up over all cores.
static double Paint() {
    return Bench::Fastest(
        20, [] { Renderer::Current().ReadFrame(); }, Bench::Whose::Program);
}

// The time of painting one picture over the whole screen, as a unit for other times.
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

namespace {

class PlayedGame {
public:
    PlayedGame(int width, int height) {
        Device::Current().IsEditor = false;
        Renderer::Current().OpenWindow("", width, height);
        Zadodir::RegisterGameTypes();
        Zadodir::RegisterToolTypes();
        Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
        Scenes::Current().Load("Launch");
        Frame(1 / 30.f);
    }

    void Frame(float seconds) {
        _game.Frame(seconds);
        MostMemory = std::max(MostMemory, DeviceName::Memory());
    }
    void Play(float seconds) {
        for (int i = 0; i < seconds * 30; ++i) Frame(1 / 30.f);
    }
    void PlayUntilThere(std::string_view scene) {
        LongestFrame = 0;
        do {
            LongestFrame = std::max(LongestFrame, Bench::Seconds([&] { Frame(1 / 30.f); }));
        } while (Loading().LoadingInProcess() || Scenes::Current().Active()->Name() != scene);
    }
    static Zadodir::LoadingService& Loading() {
        return Zadodir::BrothwickContext::Instance().LoadingService();
    }

    double LongestFrame = 0;  // of the last PlayUntilThere, in seconds
    size_t MostMemory = 0;    // the peak of graphics memory, in bytes

private:
    static std::string Shipped() {
        const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
        return (program.parent_path().parent_path() / "content/shipped").string();
    }

    TempFolder _player;
    Runtime _game{{.DataFolder = _player.Path, .AssetsFolder = Shipped()}};
};

}  // namespace

// Measures the most graphics memory in use, also while one scene follows another.
static void MeasureTextures(int width, int height, const std::vector<std::string>& restaurants) {
    PlayedGame game(width, height);
    auto report = [&](const std::string& where) {
        Bench::Report(Format("textures at {0} x {1}, at most, {2}", width, height, where),
                      static_cast<double>(game.MostMemory >> 10) / 1024, 60, "MB");
        game.MostMemory = 0;
    };
    game.PlayUntilThere("Start");
    game.Play(0.5f);
    report("on the title screen");
    for (const std::string& name : restaurants) {
        const std::string room = "Room_" + name, kitchen = "Kitchen_" + name;
        game.Loading().LoadRoomScene(name);
        game.PlayUntilThere(room);
        game.Play(1);
        report("in " + room);
        // The room will show all its improvements when the player returns.
        const auto things = Zadodir::ImprovementManager::Instance();
        for (const auto& thing : things->GetImprovementsInfos())
            things->SaveImprovement(thing->ImprovementName, "default_0");
        Zadodir::GameState::Instance().Get<Zadodir::LevelController>().StartLevel({name, 11}, {});
        game.PlayUntilThere(kitchen);
        Zadodir::SimulatedCook cook({.Reaction = 0.4f, .Mistakes = 0});
        for (int i = 0; i < 20 * 10; ++i) {
            game.Frame(1 / 10.f);
            cook.Step();
        }
        report("in " + kitchen);
        game.Loading().LoadRoomScene(name);
        game.PlayUntilThere(room);
        game.Play(1);
        report("in the finished " + room);
        Zadodir::CommonWindowsHelper::Open("VanityItemsWindow");
        game.Play(1);
        report("with a window full of pictures there");
        Zadodir::WindowManager::Current().CurrentWindow()->Hide(true);
        game.Play(1);
    }
}

// Measures the rating window while the player moves from the hundredth place to the first.
static void MeasureRating(PlayedGame& game) {
    Zadodir::CustomizationManager::Instance()->SetNameWindowAsViewed();
    Zadodir::ShownTournament::Begin(100, 1).Seen = 100;
    Zadodir::CommonWindowsHelper::Open("TournamentRatingWindow");
    game.Play(0.5f);
    const auto list =
        Zadodir::WindowManager::Current().ActiveWindow<Zadodir::TournamentRatingWindow>()->RatingView;
    if (!list->IsPlayerMoving()) throw Error("nobody moves");
    double longest = 0;
    int frames = 0;
    for (; list->IsPlayerMoving(); ++frames)
        longest = std::max(longest, Bench::Seconds([&] { game.Frame(1 / 60.f); }));
    Bench::Report(Format("the longest of {0} frames in which 99 are passed", frames), longest * 1000, 8,
                  "ms");
    Zadodir::WindowManager::Current().CurrentWindow()->Hide(true);
}

void Bench::Loading() {
    double screen = PaintScreen();
    MeasureTextures(2400, 1080, {"Daybreak"});
    MeasureTextures(2048, 1536, {"Daybreak", "FrostBar", "Trattoria", "GreenBowl", "SandTerrace"});
    PlayedGame game(Width, Height);
    auto report = [&](const std::string& where, double limit) {
        Report("the longest frame on the way into " + where, game.LongestFrame * 1000, limit, "ms");
        double frames = Seconds([&] {
            for (int i = 0; i < 60; ++i) game.Frame(1 / 60.f);
        });
        Report("a frame there, without its pixels", frames * 1000 / 60, 3, "ms");
        Report("its draw calls", static_cast<double>(Renderer::Current().LastFrame().DrawCalls), 60, "");
    };
    game.PlayUntilThere("Start");
    report("the title screen", 240);
    Report("a frame there, in pictures as large as the screen", Paint() / screen, 7, "times");

    game.Loading().LoadRoomScene("Daybreak");
    game.PlayUntilThere("Room_Daybreak");
    report("the first room", 220);

    auto play = [&](int frames) {
        return Seconds([&] {
                   for (int i = 0; i < frames; ++i) game.Frame(1 / 60.f);
               }) *
               1000 / frames;
    };
    const auto room = Zadodir::ImprovementManager::Instance();
    for (const auto& thing : room->GetImprovementsInfos())
        room->SetupImprovement(thing->ImprovementName, "default_0", true);
    Report("a frame while all of it changes", play(120), 3, "ms");
    play(600);
    Report("a frame of the finished room", play(120), 3, "ms");
    const uint64_t asked = Allocations();
    play(100);
    Report("how often one of them asks for memory", double(Allocations() - asked) / 100, 10, "times");
    MeasureRating(game);
    Zadodir::Cheats::SetTutorialsEnabled(false);  // a tutorial could stop the level
    Zadodir::GameState::Instance().Get<Zadodir::LevelController>().StartLevel({"Daybreak", 11}, {});
    game.PlayUntilThere("Kitchen_Daybreak");
    Zadodir::SimulatedCook cook({.Reaction = 0.4f, .Mistakes = 0});
    for (int i = 0; i < 25 * 60; ++i) {
        game.Frame(1 / 60.f);
        cook.Step();
    }
    const auto level = Zadodir::LevelProcessManager::Instance();
    if (!level->IsLevelActive() || level->ServedDishesCount() == 0) throw Error("nobody is served");
    report("its kitchen", 410);

    // The callbacks of the level, such as its timers, without the rest of a frame.
    Tarvik::MBCallback& rules = Scenes::Current().Get<Zadodir::KitchenStarter>()->CallbackHandler;
    const double fastest = Fastest(200, [&] { rules.Update(); });
    Report("the rules of a frame there", fastest * 1000, 0.05, "ms");
    const uint64_t before = Allocations();
    for (int i = 0; i < 100; ++i) rules.Update();
    Report("how often a hundred of them ask for memory", double(Allocations() - before), 20, "times");
}
