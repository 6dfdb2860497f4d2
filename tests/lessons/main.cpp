// Plays each tutorial by what it shows: to its end, then killed at each of its steps and begun again, and at last by
// somebody who taps anywhere but there. One line a tutorial. It fails when one is not seen to its end, leaves the player
// stuck or leaves an error.
//
//     lessons [NAME]
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <functional>

#include "engine/app/Runtime.h"
#include "engine/app/Scenario.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "framework/configs/IConfigsLoader.h"
#include "game/GameTypes.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/tools/ScenarioSteps.h"
#include "game/tools/TutorialFollower.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct Lesson {
    const char *Restaurant, *Name;
    const char* Way;  // the steps of a scenario after which it begins by itself
};

constexpr Lesson Lessons[] = {
    {"Daybreak", "TimerLevel", "level Daybreak 5"},
};

constexpr float Frame = 1 / 30.f, LongestWay = 120, LongestLesson = 120;  // seconds
constexpr int Never = 1000;

template <class Until>
bool Play(Engine::Runtime& game, float seconds, const Until& isOver) {
    for (float time = 0; time < seconds; time += Frame) {
        if (isOver()) return true;
        game.Frame(Frame);
    }
    return isOver();
}

bool IsRunning(const Lesson& lesson) {
    const auto tutorials = GameState::TryGetManager<TutorialsManager>();
    const auto active = tutorials ? tutorials->ActiveTutorialHandler() : nullptr;
    return active && active->TutorialName() == lesson.Name && active->Restaurant() == lesson.Restaurant;
}

// The player knows all others.
void Begin(Engine::Runtime& game, const Lesson& lesson) {
    Engine::Device::Current().IsEditor = false;
    RegisterGameTypes();
    BrothwickContext::Instance().OpenShippedBundles("Launch");
    Engine::Scenes::Current().Load("Launch");
    if (!Play(game, 60, [] { return Engine::Scenes::Current().Active()->Name() == "Start"; }))
        throw Engine::Error("The game doesn't begin");
    TutorialsController& tutorials = GameState::Instance().TutorialsController();
    for (const TutorialInfo& info : Tarvik::IConfigsLoader::Current().GetLatest<TutorialsConfig>()->Tutorials)
        if (info.Name != lesson.Name || info.Restaurant != lesson.Restaurant)
            tutorials.CompleteTutorial(info.Name, info.Restaurant);

    Engine::Scenario way(lesson.Name, lesson.Way, ScenarioSteps());
    Engine::Scenario::State state = Engine::Scenario::State::Running;
    Play(game, LongestWay, [&] {
        if (state == Engine::Scenario::State::Running) state = way.Step();
        return state != Engine::Scenario::State::Running;
    });
    if (state != Engine::Scenario::State::Passed) throw Engine::Error("no way there: " + way.Failure());
    if (!Play(game, LongestWay, [&] { return IsRunning(lesson); })) throw Engine::Error("it doesn't begin");
}

void PlayLesson(const Lesson& lesson, const std::string& player, int lastStep, bool isStubborn) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    Engine::Runtime game(
        {.Headless = true,
         .DataFolder = player,
         .AssetsFolder = (program.parent_path().parent_path() / "content/shipped").string()});
    Engine::ConsoleCapture console;
    Begin(game, lesson);
    TutorialFollower::Start().IsStubborn = isStubborn;
    const auto isSeen = [&] {
        if (IsRunning(lesson) &&
            GameState::TryGetManager<TutorialsManager>()->ActiveTutorialHandler()->CurrentStepIndex ==
                lastStep)
            kill(getpid(), SIGKILL);
        return GameState::Instance().TutorialsController().IsShownTutorial(lesson.Name, lesson.Restaurant);
    };
    if (!Play(game, LongestLesson, isSeen))
        throw Engine::Error(IsRunning(lesson) ? "the player is stuck in it" : "it went before its end");
    for (const Engine::ConsoleLine& line : console.Lines())
        if (line.Level == Engine::ConsoleLevel::Error) throw Engine::Error(line.Text);
}

// In a process of its own, which may die.
int Apart(const std::function<void()>& play) {
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        int code = 0;
        try {
            play();
        } catch (const std::exception& failure) {
            std::printf("%s\n", failure.what());
            code = 1;
        }
        std::fflush(stdout);
        _exit(code);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return status;
}

bool PassesAll(const Lesson& lesson) {
    const auto play = [&](const std::string& player, int lastStep, bool isStubborn = false) {
        return Apart([&] { PlayLesson(lesson, player, lastStep, isStubborn); });
    };
    const auto fail = [&](const std::string& when) {
        std::printf("%-10s %-24s FAILED %s\n", lesson.Restaurant, lesson.Name, when.c_str());
        return false;
    };
    if (TempFolder player; play(player.Path, Never) != 0) return fail("");
    int steps = 0;
    for (;; ++steps) {
        TempFolder player;
        const int end = play(player.Path, steps);
        if (end == 0) break;  // it has no such step
        if (!WIFSIGNALED(end) || WTERMSIG(end) != SIGKILL || play(player.Path, Never) != 0)
            return fail("after a kill at step " + std::to_string(steps));
    }
    if (TempFolder player; play(player.Path, Never, true) != 0) return fail("with taps elsewhere");
    std::printf("%-10s %-24s %d steps\n", lesson.Restaurant, lesson.Name, steps);
    return true;
}

}  // namespace

int main(int count, char** words) {
    const std::string_view only = count > 1 ? words[1] : "";
    const size_t most = std::max(1L, sysconf(_SC_NPROCESSORS_ONLN) / 2);
    int running = 0, faults = 0, played = 0;
    const auto waitForOne = [&] {
        int status = 0;
        if (wait(&status) > 0) faults += status != 0;
        --running;
    };
    for (const Lesson& lesson : Lessons) {
        if (!std::string_view(lesson.Name).starts_with(only)) continue;
        if (running == static_cast<int>(most)) waitForOne();
        ++played, ++running;
        if (fork() == 0) {
            const bool passes = PassesAll(lesson);
            std::fflush(stdout);
            _exit(!passes);
        }
    }
    while (running > 0) waitForOne();
    if (played == 0) std::printf("There is no tutorial \"%s\"\n", words[1]);
    return faults > 0 || played == 0;
}
