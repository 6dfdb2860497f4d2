// Runs a game built on the engine: reads the command line, opens the window or none, and runs the main loop.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Engine {

enum class SystemLanguage;
struct ScenarioStep;

// A command line option that only this game has: "--cloud DIR". The script `play` lists all.
struct GameOption {
    // Such as "--hole", and "a number of pixels" for messages.
    std::string Name, Proper;
    std::function<bool(std::string_view value)> Read;  // false: the value is not valid
};

struct ApplicationSetup {
    std::string Title;
    std::string Folder;  // the game's name among the data folders of all programs
    std::string FirstScene;
    std::function<void()> Register;  // names the game's own components and assets
    // Opens what the scene needs, and returns the scene to load first: mostly the same one.
    std::function<std::string(const std::string& scene)> Start;
    std::vector<SystemLanguage> Languages;  // that the game is translated into
    std::function<std::vector<ScenarioStep>()> ScenarioSteps;
    std::vector<GameOption> Options;
};

// The team's command line options. A production build has none of them.
struct ApplicationOptions {
    bool Headless = false;
    std::string DataFolder;     // the player's folder
    std::string ContentFolder;  // what ships with the game
    std::string Scenario;
    std::string Scene;
    std::string Server;  // where configs and bundles come from; empty: nothing is downloaded
    int Width = 0, Height = 0;
    int CameraHole = 0;    // width in pixels of a camera hole at the screen's left
    std::string Language;  // the device's language
    std::string Platform;
    uint64_t Seed = 0;
    int64_t UtcStartTicks = 0;

    // Throws an Error that says what is wrong, and what would be right.
    static ApplicationOptions Read(int count, const char* const* words, const ApplicationSetup& setup);
};

int RunApplication(int count, char** words, const ApplicationSetup& setup);

}  // namespace Engine
