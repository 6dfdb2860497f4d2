#include <filesystem>

#include "engine/app/Runtime.h"
#include "game/app/GameTypes.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/tools/ToolTypes.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/WindowManager.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

// Measures the call that opens a window together with the frame in which the window appears.
void Bench::Windows() {
    TempFolder player;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    std::string shipped = (program.parent_path().parent_path() / "content/shipped").string();
    Engine::Runtime game({.Headless = true, .DataFolder = player.Path, .AssetsFolder = shipped});
    RegisterGameTypes();
    RegisterToolTypes();
    BrothwickContext::Instance().OpenShippedBundles("Start");
    GameState::TryCreate();
    WindowManager& windows = WindowManager::Current();
    windows.PrepareForSceneLoading();
    for (int i = 0; i < 30; ++i) game.Frame(1 / 60.f);

    auto open = [&] {
        double frame = Seconds([&] {
            windows.ShowWindow<ErrorWindow>([](ErrorWindow& window) {
                window.Setup(ErrorWindowType::NetworkUnavailable, "", "", true, {});
                window.Controller()->Show();
            });
            game.Frame(1 / 60.f);
        });
        windows.CurrentWindow()->Hide(true);
        for (int j = 0; j < 60; ++j) game.Frame(1 / 60.f);
        return frame;
    };
    Report("the frame in which a window first opens", open() * 1000, 5.5, "ms");
    double again = 0;
    for (int i = 0; i < 20; ++i) again = std::max(again, open());
    Report("the frame in which it opens again", again * 1000, 0.1, "ms");
}
