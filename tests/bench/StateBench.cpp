#include "engine/app/Runtime.h"
#include "engine/core/DateTime.h"
#include "engine/platform/Console.h"
#include "engine/platform/FileQueue.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/state/GameState.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct PlayedLevel {
    LevelId Level;
    int32_t Stars = 3, Attempts = 12;
    float BestTime = 81.25f;
    bool IsPassed = true;
    Engine::DateTime LastPlayed{{.Year = 2026, .Month = 3, .Day = 8, .Hour = 17}};
    std::vector<std::string> Boosters{"golden_pan", "extra_time"};

    static void Describe(Engine::Fields<PlayedLevel>& f) {
        f.Value("Level", &PlayedLevel::Level);
        f.Value("Stars", &PlayedLevel::Stars);
        f.Value("Attempts", &PlayedLevel::Attempts);
        f.Value("BestTime", &PlayedLevel::BestTime);
        f.Value("IsPassed", &PlayedLevel::IsPassed);
        f.Value("LastPlayed", &PlayedLevel::LastPlayed);
        f.Value("Boosters", &PlayedLevel::Boosters);
    }
};

class LongLife final : public BaseState {
public:
    Engine::OrderedMap<LevelId, PlayedLevel> Levels;
    static void Describe(Engine::Fields<LongLife>& f) {
        f.Base<BaseState>();
        f.Value("Levels", &LongLife::Levels);
    }
};

class LongLifeController final : public StateControllerOf<LongLife, BaseState> {
public:
    explicit LongLifeController(GameState& owner) : StateControllerOf(owner) {
        for (int i = 0; i < 900; ++i) {
            LevelId level("Daybreak", i);
            State->Levels[level].Level = level;
        }
    }
};

}  // namespace

void Bench::Saving() {
    TempFolder folder;
    Engine::Runtime game({.Headless = true, .DataFolder = folder.Path});
    Engine::FileQueue disk(Engine::FileQueue::Mode::InBackground);
    Engine::Types::Add<LongLife>("LongLife, Zadodir");
    const Engine::ConsoleCapture missing;  // hides the errors about missing texts and fonts
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    state.Add("long_life", std::make_unique<LongLifeController>(state));

    double best = 1e9;
    for (int i = 0; i < 30; ++i) {
        best = std::min(best, Fastest(1, [&] { state.Save(true); }));
        disk.Finish();
    }
    double kilobytes = double(state.GetStateString().size()) / 1024;
    Report("the frame's part of saving a state of 300 KB", best * 1000 * 300 / kilobytes, 1.4, "ms");
}
