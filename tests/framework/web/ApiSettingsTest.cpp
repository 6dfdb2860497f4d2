#include "framework/web/ApiSettings.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"

using namespace Tarvik;

TEST(ApiSettings, TestersMayChooseOtherServers) {
    TempFolder folder;
    Engine::Runtime game{{.Headless = true, .DataFolder = folder.Path}};
    Engine::ConsoleCapture console;
    std::map<std::string, ApiSetup> setups;
    setups["live"].ServicesBase["scores"] = "https://scores.example";
    setups["test"].ServicesBase["scores"] = "https://test.example";
    setups["test"].AvailableModes = {"live", "test", "none"};

    ApiSettings settings("test", setups);
    EXPECT_EQ(settings.GetBaseUrl("scores"), "https://test.example");
    settings.SetCurrentMode("secret");
    settings.SetCurrentMode("none");
    EXPECT_EQ(settings.CurrentMode(), "test") << "neither allowed nor without a setup";
    settings.SetCurrentMode("live");
    EXPECT_TRUE(console.Has("New Api Mode is 'live'\n'scores' => 'https://scores.example'"));

    ApiSettings nextStart("test", setups);
    EXPECT_EQ(nextStart.GetBaseUrl("scores"), "https://scores.example");
    EXPECT_EQ(nextStart.GetBaseUrl("chat"), "");
    setups["test"].AvailableModes.clear();
    EXPECT_EQ(ApiSettings("test", setups).CurrentMode(), "test") << "players don't choose";
    ExpectError([&] { ApiSettings("beta", setups); }, "beta");
}
