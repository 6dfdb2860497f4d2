#include <filesystem>

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"
#include "game/app/GameTypes.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

static void PlayUntilSeen(Runtime& game, std::string_view scene) {
    do game.Frame(1 / 30.f);
    while (Scenes::Current().Active()->Name() != scene);
    Renderer::Current().ReadFrame();
}

void Bench::Boot() {
    TempFolder player;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    std::string shipped = (program.parent_path().parent_path() / "content/shipped").string();
    std::optional<Runtime> game;
    double title = Fastest(
        1,
        [&] {
            game.emplace(
                RuntimeOptions{.Headless = true, .DataFolder = player.Path, .AssetsFolder = shipped});
            Device::Current().IsEditor = false;
            // A small screen, so that the time of painting its pixels matters less.
            Screen::Current().SetSize(683, 384);
            Zadodir::RegisterGameTypes();
            Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
            Scenes::Current().Load("Launch");
            game->Frame(1 / 30.f);
            PlayUntilSeen(*game, "Start");
        },
        Whose::Program);
    Report("from the start to the title screen", title, 2.8, "s");
    double room = Fastest(
        1,
        [&] {
            Zadodir::BrothwickContext::Instance().LoadingService().LoadRoomScene("Daybreak");
            PlayUntilSeen(*game, "Room_Daybreak");
        },
        Whose::Program);
    Report("from there into the first room", room, 0.95, "s");
    double kitchen = Fastest(
        1,
        [&] {
            Zadodir::GameState::Instance().Get<Zadodir::LevelController>().StartLevel({"Daybreak", 0}, {});
            PlayUntilSeen(*game, "Kitchen_Daybreak");
        },
        Whose::Program);
    Report("from the room into its kitchen", kitchen, 0.8, "s");
}
