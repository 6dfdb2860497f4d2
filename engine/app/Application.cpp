#include "engine/app/Application.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/app/Runtime.h"
#include "engine/app/SystemEvents.h"
#include "engine/audio/AudioAssets.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/FolderLock.h"
#include "engine/platform/Http.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StackTrace.h"
#include "engine/time/Clock.h"
#ifndef FOR_PLAYERS
#include "engine/app/ErrorWatch.h"
#include "engine/app/LinePipe.h"
#include "engine/app/Scenario.h"
#endif

namespace Engine {

static constexpr float HeadlessFrame = 1 / 60.f;
static constexpr float LongestFrame = 0.25f;  // seconds; the game doesn't catch up on a longer halt
// Milliseconds; longest wait between frames while the window has no focus.
static constexpr int UnseenFrame = 200;

#ifdef FOR_PLAYERS
ApplicationOptions ApplicationOptions::Read(int, const char* const*, const ApplicationSetup&) {
    return {};
}
#else
static std::string OneOf(const std::vector<std::string>& names) {
    std::string all;
    for (size_t i = 0; i < names.size(); ++i)
        all += (i == 0 ? "" : i + 1 == names.size() ? " or " : ", ") + names[i];
    return all;
}

ApplicationOptions ApplicationOptions::Read(int count, const char* const* words,
                                            const ApplicationSetup& setup) {
    ApplicationOptions options;
    auto readSize = [&](std::string_view text) {
        std::vector<std::string_view> sides = Split(text, 'x');
        return sides.size() == 2 && TryParse(sides[0], options.Width) && TryParse(sides[1], options.Height) &&
               options.Width > 0 && options.Height > 0;
    };
    auto readTime = [&](std::string_view text) {
        DateTime time;
        if (!DateTime::TryParseIso(text, time)) return false;
        options.UtcStartTicks = time.Ticks();
        return true;
    };
    auto readLanguage = [&](std::string_view text) {
        options.Language = text;
        return TableOf<SystemLanguage>().Find(text) != nullptr;
    };
    auto readPlatform = [&](std::string_view text) {
        options.Platform = text;
        return TableOf<DevicePlatform>().Find(text) != nullptr;
    };
    auto keep = [](std::string& place) {
        return [&place](std::string_view text) { return place = text, true; };
    };
    std::vector<std::string> languages, platforms;
    for (SystemLanguage language : setup.Languages) languages.push_back(EnumName(language));
    for (const EnumTable::Row& row : TableOf<DevicePlatform>().Rows) platforms.push_back(row.Name);
    std::vector<GameOption> known = {
        {"--data", "a folder", keep(options.DataFolder)},
        {"--content", "a folder", keep(options.ContentFolder)},
        {"--scenario", "a file", keep(options.Scenario)},
        {"--scene", "the name of one", keep(options.Scene)},
        {"--server", "its address", keep(options.Server)},
        {"--size", "one like 2340x1080", readSize},
        {"--hole", "a number of pixels",
         [&](std::string_view text) { return TryParse(text, options.CameraHole); }},
        {"--language", OneOf(languages), readLanguage},
        {"--platform", OneOf(platforms), readPlatform},
        {"--seed", "a number", [&](std::string_view text) { return TryParse(text, options.Seed); }},
        {"--now", "a time like 2026-03-08T12:00:00Z", readTime},
    };
    known.insert(known.end(), setup.Options.begin(), setup.Options.end());
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        if (word == "--headless") {
            options.Headless = true;
        } else {
            const auto option = std::ranges::find(known, word, &GameOption::Name);
            if (option == known.end())
                throw Error(Format("There is no option \"{0}\"; \"./play --help\" lists all", word));
            if (++i == count) throw Error(Format("{0} lacks its value: {1}", word, option->Proper));
            if (!option->Read(words[i]))
                throw Error(Format("{0} can't be \"{1}\", but {2}", word, words[i], option->Proper));
        }
    }
    return options;
}
#endif

static std::string UsualDataFolder(const std::string& name) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    std::filesystem::path base =
        data && *data ? data : std::filesystem::path(home ? home : ".") / ".local/share";
    return (base / name).string();
}

static std::string UsualContentFolder() {
    std::error_code ignored;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    return (program.parent_path().parent_path() / "content/shipped").string();
}

namespace {

class Application {
public:
    Application(const ApplicationSetup& setup, const ApplicationOptions& options)
        : _options(options),
          _dataFolder(options.DataFolder.empty() ? UsualDataFolder(setup.Folder) : options.DataFolder),
          _runtime(
              {.Headless = options.Headless,
               .UtcStartTicks = options.UtcStartTicks,
               .Seed = options.Seed,
               .DataFolder = _dataFolder,
               .AssetsFolder = options.ContentFolder.empty() ? UsualContentFolder() : options.ContentFolder,
               .Server = options.Server}) {
        if (setup.Register) setup.Register();
        if (options.Width) Screen::Current().SetSize(options.Width, options.Height);
        if (options.CameraHole) {
            const float width = float(Screen::Current().Width()), height = float(Screen::Current().Height());
            const float hole = float(options.CameraHole);
            Screen::Current().SetSafeArea({hole, 0, width - hole, height});
        }
        if (!options.Language.empty()) {
            Device::Current().Language = ReadEnum<SystemLanguage>(options.Language);
            Device::Current().IsLanguageTold = true;
        }
        if (!options.Platform.empty())
            Device::Current().Platform = ReadEnum<DevicePlatform>(options.Platform);
        if (options.Headless) {
            Renderer::Current().LooksEvery = Renderer::Seldom;
        } else {
            Renderer::Current().OpenWindow(setup.Title, options.Width, options.Height);
            ShowIcon();
        }
        std::string first = options.Scene.empty() ? setup.FirstScene : options.Scene;
        if (options.UtcStartTicks && !options.Headless && setup.DateTold) setup.DateTold();
        if (setup.Start) first = setup.Start(first);
        if (!Scenes::Current().Load(first)) throw Error("The game can't begin");
        LoadScenario(setup);
    }

    int Run() {
        auto last = std::chrono::steady_clock::now();
        while (true) {
            if (!_options.Headless) _events.Read();
            if (Device::Current().IsQuitRequested()) break;
            if (_runtime.IsPaused()) {
                HttpClient::Current().GoOn();  // continues open requests: the player may never come back
                std::this_thread::sleep_for(std::chrono::milliseconds(50));
                last = std::chrono::steady_clock::now();
                continue;
            }
            if (std::optional<int> code = StepScenario()) return _runtime.Quitting.Fire(), *code;

            auto now = std::chrono::steady_clock::now();
            float passed = std::chrono::duration<float>(now - last).count();
            // Keeps a headless game from running ahead of what happens outside its frames, such as a request.
            if (_options.Headless && _runtime.IsBusyOutside() && passed < HeadlessFrame) {
                std::this_thread::sleep_for(std::chrono::duration<float>(HeadlessFrame - passed));
                now = std::chrono::steady_clock::now();
            }
            last = now;
            _runtime.Frame(_options.Headless ? HeadlessFrame : std::min(passed, LongestFrame));
            if (IsLeftAlone()) SystemEvents::Await(UnseenFrame);
        }
        _runtime.Quitting.Fire();
        return 0;
    }

private:
    // Whether the player is in another window while nothing is loading. Then the game saves power.
    bool IsLeftAlone() const {
        const bool isLoading =
            _runtime.IsBusyOutside() || Assets::Current().IsBusy() || Texture::IsAnyDecoding();
        return !_options.Headless && !_runtime.IsFocused() && !isLoading;
    }

    static void ShowIcon() try {
        const FileSystem& files = FileSystem::Current();
        Renderer::Current().SetIcon(Picture::Decode(files.Read(files.StreamingAssets() + "/icon.png")));
    } catch (const std::exception& failure) {
        Console::Warning(Format("The window has no icon: {0}", failure.what()));
    }

#ifdef FOR_PLAYERS
    void LoadScenario(const ApplicationSetup&) {}
    std::optional<int> StepScenario() {
        return {};
    }
#else
    void LoadScenario(const ApplicationSetup& setup) {
        const std::string& path = _options.Scenario;
        if (path.empty()) return;
        if (LinePipe::IsPipe(path)) _pipe.emplace(path);
        _scenario.emplace(path, _pipe ? "" : FileSystem::Current().Read(path),
                          setup.ScenarioSteps ? setup.ScenarioSteps() : std::vector<ScenarioStep>());
    }

    // Returns the game's exit code once the scenario has ended.
    std::optional<int> StepScenario() {
        if (!_scenario) return {};
        if (_pipe) return StepByHand();
        const Scenario::State state = _scenario->Step();
        const std::string surprise = ErrorWatch::Current().Surprise();
        if (state != Scenario::State::Failed && surprise.empty())
            return state == Scenario::State::Passed ? std::optional(0) : std::nullopt;

        const std::string failure = surprise.empty() ? _scenario->Failure() : "Unexpected: " + surprise;
        std::fprintf(stderr, "%s\n", failure.c_str());
        std::string picture = std::filesystem::path(_options.Scenario).stem().string() + "-failed.png";
        try {
            Renderer::Current().Shot(picture);
            std::fprintf(stderr, "%s shows that moment\n", picture.c_str());
        } catch (const std::exception& failure) {
            std::fprintf(stderr, "No picture of that moment: %s\n", failure.what());
        }
        return 1;
    }

    // Plays steps that are written to a pipe while the game runs: logs how each went and goes on after a failed one.
    // Headless, the game stands still until the next step comes.
    std::optional<int> StepByHand() {
        while (true) {
            switch (_scenario->Step()) {
                case Scenario::State::Running:
                    return {};
                case Scenario::State::Passed:
                    if (!_line.empty())
                        Console::Log(
                            Format("{0} s, done: {1}", static_cast<int>(Clock::Current().RealTime()), _line));
                    break;
                case Scenario::State::Failed:
                    Console::Warning(_scenario->Failure());
                    _scenario->SkipFailedStep();
                    break;
            }
            _line.clear();
            if (_scenario->HasQuit()) return 0;
            std::optional<std::string> next = _pipe->Next(_options.Headless);
            if (!next) return _pipe->HasEnded() ? std::optional(0) : std::nullopt;
            try {
                _scenario->Add(*next);
                _line = *next;
            } catch (const Error& fault) {
                Console::Warning(fault.what());
            }
        }
    }

    std::optional<LinePipe> _pipe;
    std::string _line;
    std::optional<Scenario> _scenario;
#endif

    ApplicationOptions _options;
    std::string _dataFolder;
    FolderLock _onlyGame{_dataFolder};
    Runtime _runtime;
    SystemEvents _events;
};

#ifdef FOR_PLAYERS
int RunOnce(const ApplicationSetup& setup, const ApplicationOptions& options) {
    return Application(setup, options).Run();
}
#else
// `errors` lives longer than the game, to collect errors at its start and its end, too.
int RunOnce(const ApplicationSetup& setup, const ApplicationOptions& options) {
    ErrorWatch errors;
    const int code = Application(setup, options).Run();
    if (code || options.Scenario.empty() || LinePipe::IsPipe(options.Scenario)) return code;
    if (const std::string surprise = errors.Surprise(); !surprise.empty())
        throw Error("Unexpected: " + surprise);
    if (const std::string part = errors.Missing(); !part.empty()) throw Error("No error came with: " + part);
    return 0;
}
#endif

// The message for a player who starts the game a second time. The running game stores a translated one.
std::string TextOfRunningGame(const AlreadyRunning& other) {
    DiskFiles files(other.Folder(), "");
    const FilePreferences preferences(files, JoinPath(other.Folder(), FilePreferences::UsualName));
    return preferences.GetText(AlreadyRunning::Preference, other.what());
}

}  // namespace

int RunApplication(int count, char** words, const ApplicationSetup& setup) {
    TellCrashes();
    ApplicationOptions options;
    try {
        options = ApplicationOptions::Read(count, words, setup);
        return RunOnce(setup, options);
    } catch (const AlreadyRunning& other) {
        const std::string text = TextOfRunningGame(other);
        std::fprintf(stderr, "%s (%s)\n", text.c_str(), other.Folder().c_str());
        if (!options.Headless) Window::Tell(setup.Title, text);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
    }
    return 1;
}

}  // namespace Engine
