#include "game/core/GameState.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "framework/utils/EngineContext.h"
#include "game/core/BaseStateController.h"
#include "game/core/TimeController.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

std::vector<std::string> Calls;

// Notes what it is told, and fails whenever it can.
class Clumsy final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
    void Update() override { Fail("update"); }
    void TryRefreshConfig() override { Fail("refresh"); }
    void OnAppPause(bool) override { Fail("pause"); }
    void OnAppFocus(bool) override { Fail("focus"); }
    void OnAppQuit() override { Fail("quit"); }
    void Reset() override { Fail("reset"); }

private:
    static void Fail(const std::string& call) {
        Calls.push_back(call);
        throw Engine::Error("clumsy at " + call);
    }
};

struct OfGameState : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    void SetUp() override { Calls.clear(); }
};

}  // namespace

TEST_F(OfGameState, OneFailingControllerSilencesNobody) {
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    state.Add("first", std::make_unique<Clumsy>(state));
    state.Add("second", std::make_unique<Clumsy>(state));
    Game.Frame(0.1f);
    state.TryRefreshConfigs();
    Game.SetFocused(false);
    Game.SetPaused(true);
    Game.Quitting.Fire();
    state.Reload();
    std::vector<std::string> twice;
    for (const char* call : {"update", "refresh", "focus", "pause", "quit", "reset"})
        twice.insert(twice.end(), 2, call);
    EXPECT_EQ(Calls, twice);
    EXPECT_FALSE(state.FindController("first"));
    EXPECT_EQ(&state.TimeController(), state.FindController("time"));
}
