/*
 * Vibrations are counted on the simulated device, first with the default setting and then after
 * switching them off and reloading the game state.
 */
#include "game/core/device/VibrationController.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

TEST(VibrationController, StaysOffOnThisDevice) {
    TempFolder folder;
    Engine::Runtime game{{.Headless = true, .DataFolder = folder.Path}};
    BrothwickContext::Instance();
    GameState::TryCreate();
    GameState::Instance().Save(true);  // settings are only loaded together with a saved progress
    // This is a reference to the device's counter, so it shows later vibrations without being read
    // again.
    const int& buzzes = Engine::Device::Current().Vibrations;
    GameState::Instance().Get<VibrationController>().Vibrate();
    EXPECT_EQ(buzzes, 1);

    // The test doesn't call Save before the reload, yet the setting must still be off afterwards,
    // so the count stays at 1.
    GameState::Instance().Get<VibrationController>().SetEnabled(false);
    GameState::Instance().Reload();
    GameState::Instance().Get<VibrationController>().Vibrate();
    EXPECT_EQ(buzzes, 1);
}
