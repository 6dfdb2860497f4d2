// Opens the game's windows one after the other and closes them again. Fails when a window doesn't open, fit or close, or
// when an error is logged.
//
//     windows [NAME [FOLDER [LANGUAGE]]]     only windows with NAME in their names; FOLDER gets pictures of them
#include <cstdio>
#include <filesystem>

#include "engine/app/Scenario.h"
#include "engine/core/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/tools/ScenarioSteps.h"
#include "game/ui/windows/WindowManager.h"
#include "tests/support/CookingGame.h"

using namespace Zadodir;

namespace {

constexpr float Frame = 1 / 30.f;

void Play(Engine::Runtime& game, const std::string& name, const std::string& steps) {
    Engine::Scenario scenario(name, steps, ScenarioSteps());
    for (auto state = Engine::Scenario::State::Running; state != Engine::Scenario::State::Passed;) {
        game.Frame(Frame);
        state = scenario.Step();
        if (state == Engine::Scenario::State::Failed) throw Engine::Error(scenario.Failure());
    }
}

bool IsInKitchen() {
    return LevelProcessManager::Instance().IsAlive();
}
bool IsKitchenHeld() {
    return IsInKitchen() && PauseController::Instance()->IsPaused();
}

// Closes all windows, with the back key where the player may use it. If that leads to another scene, waits
// for the scene and closes its windows, too.
void CloseAll(Engine::Runtime& game) {
    const LoadingService& scenes = BrothwickContext::Instance().LoadingService();
    Engine::Ref<WindowController> last;
    for (float time = 0; time < 20 || scenes.LoadingInProcess(); time += Frame) {
        const auto top = WindowManager::Current().CurrentWindow();
        if (top) last = top;
        if (top && top->IsVisible())
            top->CanBeHiddenByPlayer() ? Engine::Input::Current().Back() : top->Hide();
        game.Frame(Frame);
        const bool isBusy =
            WindowManager::Current().HasWindows() || (last && last->IsLeaving()) || scenes.LoadingInProcess();
        if (!isBusy && !IsKitchenHeld()) return;
    }
    throw Engine::Error(WindowManager::Current().HasWindows() ? "it stays" : "the kitchen stands still");
}

// Scenario steps that give a window something to show, by the window's name.
const std::map<std::string, std::string> Before{
    {"BoxRewardWindow", "earn Currency Soft 400\nearn Currency Hard 5\nearn Booster TastyTime 1\n"},
    {"CommonRewardWindow", "earn Currency Soft 400\nearn Currency Hard 5\n"},
    {"DailyRewardWindow", "pass 1d\n"},
    {"TournamentRewardWindow", "earn Currency Soft 400\nearn Booster Waiter 1\n"},
    {"WinWindow", "earn Currency Soft 140\nearn UpgradePoint Daybreak 2\n"},
};

std::string WayTo(const std::string& window) {
    const auto before = Before.find(window);
    return (before == Before.end() ? "" : before->second) +
           Engine::Format("open {0}\nrun 3.5\nexpect {0}\n", window);
}

void Draw(Engine::Runtime& game, const std::string& name, const std::string& folder) {
    Engine::Screen& screen = Engine::Screen::Current();
    const Engine::ScreenShape own = screen.Shape();
    for (const auto& [width, height] : {std::pair{1280, 591}, {1024, 768}, {480, 222}}) {
        screen.SetShape({width, height});
        Play(game, name, "run 0.3\n");
        Engine::Renderer::Current().Shot(Engine::Format("{0}/{1}-{2}.png", folder, name, width));
    }
    screen.SetShape(own);
}

void Try(Engine::Runtime& game, const std::string& name, bool isKitchen, const std::string& folder) {
    const Engine::ConsoleCapture console;
    // The kitchen opens for the first of its windows, and again when a window has led out of it.
    if (isKitchen && !IsInKitchen())
        Play(game, name, "level Daybreak 12\nscene Kitchen_Daybreak\nwait PauseButton\nrun 3\n");
    Play(game, name, WayTo(name));
    if (!folder.empty()) Draw(game, name, folder);
    Play(game, name, "fits\n");
    CloseAll(game);
    for (const Engine::ConsoleLine& line : console.Lines())
        if (line.Level == Engine::ConsoleLevel::Error) throw Engine::Error(line.Text);
}

bool TryAndTell(Engine::Runtime& game, const ContentInfo& window, const std::string& folder) {
    std::string result = "ok";
    try {
        Try(game, window.Identifier, window.Type == WindowContentType::Kitchen, folder);
    } catch (const std::exception& failure) {
        result = "FAILED: " + std::string(failure.what());
        WindowManager::Current().OnSceneUnloaded();
    }
    std::printf("%-38s %s\n", window.Identifier.c_str(), result.c_str());
    return result == "ok";
}

}  // namespace

int main(int count, char** words) try {
    const std::string only = count > 1 ? words[1] : "", folder = count > 2 ? words[2] : "";
    const std::string language = count > 3 ? words[3] : "English";
    if (!folder.empty()) std::filesystem::create_directories(folder);
    const TempFolder player;
    const auto game = OpenShippedGame(player.Path);
    Engine::Scenes::Current().Load("Launch");
    Play(*game, "way",
         "scene Start\nlanguage " + language +
             "\nno_tutorials\nroom Daybreak 20\nscene Room_Daybreak\nrun 3\n"
             "give Soft 2400\ngive Hard 85\ngive Waiter 2\ngive NoOvercook 1\ngive DoubleIncome 3\n");
    CloseAll(*game);
    // Kitchen windows come last, since the game leaves the room for them.
    std::vector<ContentInfo> windows = WindowContentSetup::All();
    std::ranges::stable_partition(windows,
                                  [](auto& each) { return each.Type != WindowContentType::Kitchen; });
    bool isFine = true;
    for (const ContentInfo& window : windows) {
        const bool exists = Engine::Types::Find(window.Identifier);
        if (exists && window.Identifier != "WindowBackground" && window.Identifier.find(only) != only.npos)
            isFine &= TryAndTell(*game, window, folder);
    }
    return !isFine;
} catch (const std::exception& failure) {
    std::printf("%s\n", failure.what());
    return 1;
}
