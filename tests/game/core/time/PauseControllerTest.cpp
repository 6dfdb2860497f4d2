#include "game/core/time/PauseController.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/KitchenEvents.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct PauseControllerTest : testing::Test, Engine::Referable {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::Referable First, Second;
    std::vector<bool> Heard;

    void SetUp() override {
        GameState::TryCreate();
        Tarvik::EventManager::Subscribe<OnPauseChanged>(this, &PauseControllerTest::OnChanged);
    }
    void OnChanged(const OnPauseChanged& change) { Heard.push_back(change.IsPaused); }
    // Runs the game for `seconds`, and returns the time that has passed in the kitchen.
    float Play(float seconds) {
        float played = 0;
        for (float time = 0; time < seconds - 0.01f; time += 0.1f) {
            Game.Frame(0.1f);
            played += PauseController::Instance()->CurDeltaTime();
        }
        return played;
    }
};

}  // namespace

TEST_F(PauseControllerTest, TheClockStandsUntilTheLastHolderLetsGo) {
    Engine::Ref<PauseController> pause = PauseController::Instance();
    pause->PauseBy(First);
    pause->PauseBy(First);
    pause->PauseBy(Second);
    EXPECT_EQ(Play(1), 0);
    EXPECT_EQ(Heard, std::vector<bool>({true}));

    pause->UnpauseBy(First);
    EXPECT_EQ(Play(1), 0);
    EXPECT_EQ(pause->CurTimeScale(), 0);
    pause->UnpauseBy(Second);
    EXPECT_NEAR(Play(1), 1, 0.001f);
    pause->UnpauseBy(Second);
    EXPECT_EQ(Heard, std::vector<bool>({true, true, false})) << "a release while nobody holds is silent";
}

TEST_F(PauseControllerTest, ForgottenHoldersEndSilentlyWithTheScene) {
    {
        Engine::Referable gone;
        PauseController::Instance()->PauseBy(gone);
    }
    EXPECT_TRUE(PauseController::Instance()->IsPaused());
    PauseController::Instance()->Clear();
    EXPECT_NEAR(Play(1), 1, 0.001f);
    EXPECT_EQ(Heard, std::vector<bool>({true}));
}

TEST_F(PauseControllerTest, TestersCanHurryAndReturn) {
    PauseController::Instance()->SpeedUp();
    EXPECT_NEAR(Play(3), 30, 0.01f);
    PauseController::Instance()->SpeedUp();
    EXPECT_NEAR(Play(3), 3, 0.01f);
}

TEST_F(PauseControllerTest, AnotherProfileBeginsUnpaused) {
    PauseController::Instance()->PauseBy(First);
    GameState::Instance().ResetGame(false);
    ASSERT_TRUE(PauseController::Instance());
    EXPECT_EQ(PauseController::Instance().Get(), &GameState::Instance().Get<PauseController>());
    EXPECT_FALSE(PauseController::Instance()->IsPaused());
}
