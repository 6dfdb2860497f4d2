#include <filesystem>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Bundle.h"
#include "engine/core/Text.h"
#include "game/app/GameTypes.h"
#include "game/tools/ToolTypes.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

static std::string BigScene() {
    std::string text = "Camera  + Camera\nScreen  + Canvas\n";
    for (int i = 0; i < 500; ++i)
        text += Format(
            "  Button{0} : Button  text=\"Dish {0}\" at={0},10\n  Board{0}  at=0,{0}\n"
            "    Plate{0}  + Image sprite=coin\n",
            i);
    return text;
}

void Bench::SceneFiles() {
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    TempFolder player;
    Runtime game({.Headless = true, .DataFolder = player.Path});
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    std::vector<std::unique_ptr<Bundle>> bundles;
    for (const auto& file : std::filesystem::recursive_directory_iterator(
             program.parent_path().parent_path() / "content/shipped"))
        if (file.is_regular_file() && !file.path().has_extension())
            bundles.push_back(std::make_unique<Bundle>(file.path().string()));
    AssetFiles::AddText(Assets::Current(), "scenes/Big.scene", BigScene());

    double load = Fastest(10, [] {
        Scenes::Current().Load("Big");
        Scenes::Current().Step();
    });
    Report("a scene of 2,000 objects from its file", load * 1000, 5, "ms");
    for (int i = 0; i < 5; ++i) game.Frame(1 / 60.f);
    double still = Fastest(200, [&] { game.Frame(1 / 60.f); });
    Report("a frame in which nothing moves", still * 1000, 0.025, "ms");
    uint64_t before = Allocations();
    for (int i = 0; i < 100; ++i) game.Frame(1 / 60.f);
    Report("how often a hundred of them ask for memory", double(Allocations() - before), 0, "times");
    Scenes::Current().CloseAll();
}
