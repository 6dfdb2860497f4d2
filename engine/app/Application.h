// Runs a game built on the engine: reads the command line, opens a window unless the game is headless, and
// runs the main loop.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Engine {

enum class SystemLanguage;
struct ScenarioStep;

// A command line option with a value, such as "--cloud DIR".
struct GameOption {
    // `Proper` tells in error messages which value is right: "a number of pixels".
    std::string Name, Proper;
    std::function<bool(std::string_view value)> Read;
};

struct ApplicationSetup {
    std::string Title;
    std::string Folder;  // name of the player's folder, usually in "~/.local/share"
    std::string FirstScene;
    std::function<void()> Register;
    // Prepares the game for `scene` and returns the scene to load first. That may be another one, by way of
    // which the game reaches `scene`.
    std::function<std::string(const std::string& scene)> Start;
    // Called before Start if the player has told a date. Headless, that only is what the device says.
    std::function<void()> DateTold;
    std::vector<SystemLanguage> Languages;
    std::function<std::vector<ScenarioStep>()> ScenarioSteps;
    std::vector<GameOption> Options;
};

// The engine's command line options. A production build ignores them.
struct ApplicationOptions {
    bool Headless = false;
    std::string DataFolder;
    std::string ContentFolder;
    std::string Scenario;
    std::string Scene;
    std::string Server;  // address from which configs and bundles are downloaded
    int Width = 0, Height = 0;
    int CameraHole = 0;  // width in pixels of a camera hole at the screen's left
    std::string Language;
    std::string Platform;
    uint64_t Seed = 0;
    int64_t UtcStartTicks = 0;

    // Throws an Error for an unknown option or a wrong value.
    static ApplicationOptions Read(int count, const char* const* words, const ApplicationSetup& setup);
};

int RunApplication(int count, char** words, const ApplicationSetup& setup);

}  // namespace Engine
