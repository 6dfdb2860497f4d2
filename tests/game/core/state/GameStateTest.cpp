#include "game/core/state/GameState.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "engine/platform/FileQueue.h"
#include "framework/app/EngineContext.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/time/TimeController.h"
#include "game/room/tasks/TasksController.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;

namespace {

std::vector<std::string> Calls;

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

struct NamelessState final : BaseState {
    static void Describe(Engine::Fields<NamelessState>& f) { f.Base<BaseState>(); }
};

struct OfGameState : PlainGame {
    MemoryFiles Disk;

    // Whether the progress was written since the last call of this function.
    bool WasSaved() {
        bool exists = Disk.Exists("/data/save.json");
        Disk.Delete("/data/save.json");
        return exists;
    }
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
    EXPECT_EQ(&state.Get<TimeController>(), state.FindController("time"));
}

TEST_F(OfGameState, ChangesThatNobodyForcesWaitForOneAnother) {
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    Game.Frame(10);
    EXPECT_FALSE(state.Save(false));
    EXPECT_FALSE(state.Save(false));
    Game.Frame(20);
    EXPECT_FALSE(WasSaved()) << "at 30 s not yet";
    Game.Frame(0.5f);
    EXPECT_TRUE(WasSaved());
    Game.Frame(31);
    EXPECT_FALSE(WasSaved()) << "nothing has changed";
    EXPECT_TRUE(state.Save(false));
    EXPECT_TRUE(WasSaved());

    Game.SetFocused(false);
    EXPECT_FALSE(WasSaved());
    Game.SetFocused(true);
    state.Save(false);
    Game.SetFocused(false);
    EXPECT_TRUE(WasSaved()) << "who leaves may not come back";
    Game.Quitting.Fire();
    EXPECT_TRUE(WasSaved());
}

TEST_F(OfGameState, AGroupOfChangesIsSavedOnce) {
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    {
        UnsaveGroup outer = state.BeginGroupSave();
        {
            UnsaveGroup inner = state.BeginGroupSave();
            EXPECT_FALSE(state.Save(true));
            EXPECT_FALSE(state.SaveLocalOnly());
        }
        EXPECT_FALSE(WasSaved());
    }
    EXPECT_TRUE(WasSaved());
    EXPECT_FALSE(state.IsUnsaveMode());
}

TEST_F(OfGameState, NobodyHearsThatAReplacedOneWasSaved) {
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    int heard = 0;
    const auto wait = [&] { state.WhenSaved([&] { ++heard; }); };
    {
        UnsaveGroup step = state.BeginGroupSave();
        wait();
        state.Reload();
    }
    EXPECT_TRUE(WasSaved());
    Run(0.2f);
    EXPECT_EQ(heard, 0);
    wait();
    Run(0.2f);
    EXPECT_EQ(heard, 1);
}

TEST_F(OfGameState, ASlowDiskHoldsUpNoFrameAndLosesNoChange) {
    Engine::FileQueue slow(Engine::FileQueue::Mode::InBackground);
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    std::promise<void> disk;
    slow.Add([&] { disk.get_future().wait(); });
    EXPECT_TRUE(state.Save(true));
    EXPECT_FALSE(state.Save(true));
    Game.Frame(0.1f);
    disk.set_value();
    slow.Finish();
    EXPECT_TRUE(WasSaved());
    Game.Frame(0.1f);
    slow.Finish();
    EXPECT_TRUE(WasSaved()) << "what came while the disk was busy";
}

TEST_F(OfGameState, ALevelsEndWaitsForNoOlderWrite) {
    Engine::FileQueue slow(Engine::FileQueue::Mode::InBackground);
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    std::atomic<bool> isFree = false;
    slow.Add([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
        isFree = true;
    });
    for (int progress = 1; progress <= 3; ++progress) {
        state.Get<TimeController>().SetTimeCheatOffsetInSeconds(progress);
        state.SaveAndUpload(true);
    }
    EXPECT_FALSE(isFree);
    slow.Finish();
    EXPECT_NE(Disk.Read("/data/save.json").find("\"TimeCheatOffset\": 3"), std::string::npos);
    EXPECT_FALSE(Disk.Exists("/data/save.json.bac")) << "the newest text is written, and it alone";
}

TEST_F(OfGameState, ARecordOfAnotherKindLeavesAControllerEmpty) {
    GameState::TryCreate();
    TasksController& tasks = GameState::Instance().Get<TasksController>();
    auto record = std::make_shared<TasksControllerState>();
    TasksRestaurantState* daybreak = record->GetOrCreateState("Daybreak");
    EXPECT_EQ(record->GetOrCreateState("Daybreak"), daybreak);
    EXPECT_FALSE(record->GetOrCreateState(""));
    EXPECT_TRUE(Console.Has("Trying to add empty restaurant to State!"));
    tasks.Load(record);
    EXPECT_EQ(tasks.Save(), record);
    tasks.Load(std::make_shared<TimeControllerState>());
    EXPECT_TRUE(dynamic_cast<TasksControllerState&>(*tasks.Save()).RestaurantStatesByName.empty());
    EXPECT_FALSE(tasks.LocalSave()) << "it keeps nothing on the device";
}

TEST_F(OfGameState, ARecordWithoutANameIsToldWithItsClassAndItsController) {
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    state.Add("forgetful", std::make_unique<StateControllerOf<NamelessState, BaseState>>(state));
    EXPECT_FALSE(state.Save(true));
    EXPECT_TRUE(Console.Has("NamelessState"));
    EXPECT_TRUE(Console.Has("\"forgetful\""));
}
