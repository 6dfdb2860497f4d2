#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"
#include "game/core/configs/DefsConfig.h"
#include "game/core/state/BrothwickContext.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"
#include "tools/bundles/BuildContent.h"

namespace fs = std::filesystem;

namespace {

struct BuiltConfigs : testing::Test {
    TempFolder Folder;

    void SetUp() override { fs::create_directories(Folder / "content/art"); }
    void Put(const std::string& name, const std::string& text) {
        fs::path file = fs::path(Folder / "content/configs") / name;
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    void PutPrice(int price) {
        Put("Main/DefsConfig.xml",
            "<root><soft_currency_package price=\"" + std::to_string(price) + "\"/></root>");
    }
    void Build(const std::string& output) {
        Tools::BuildContent(
            {.Content = Folder / "content", .Icons = "", .Fonts = {}, .Output = Folder / output});
    }
    // As a player finds it who has this build.
    int PriceIn(const std::string& build, const std::string& server = "") {
        Engine::Runtime game({.Headless = true,
                              .DataFolder = Folder / "player",
                              .AssetsFolder = Folder / build + "/shipped",
                              .Server = server});
        Engine::Device::Current().IsEditor = false;
        Tarvik::IConfigsLoader& loader = Zadodir::BrothwickContext::Instance().ConfigsLoader();
        Engine::Promise<> download = loader.DownloadNewestConfigs();
        while (download.IsPending()) {
            game.Frame(0.1f);
            if (game.IsBusyOutside()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return loader.GetLatest<Zadodir::DefsConfig>()->SoftPackages.at(0).Price;
    }
};

TEST_F(BuiltConfigs, ShipWithTheGameAndReachItThroughTheWeb) {
    PutPrice(1);
    Build("old");
    EXPECT_EQ(PriceIn("old"), 1);
    PutPrice(2);
    Build("new");
    TestServer server(TestServer::Folder(Folder / "new/server"));
    EXPECT_EQ(PriceIn("old", server.Url("")), 2);
    EXPECT_EQ(PriceIn("old"), 2);
    PutPrice(3);
    Build("newest");
    EXPECT_EQ(PriceIn("newest"), 3) << "a newer build must not be hidden by what was downloaded before it";
}

TEST_F(BuiltConfigs, MistakesAreToldWithFileAndLine) {
    Put("Main/DefsConfig.xml", "<root>\n  <soft_currency_package prize=\"2\"/>\n</root>");
    Put("Main/TasksConfig.xml", "<root/>");
    Put("Room/TasksConfig_Daybreak.xml", "<root any=\"thing\"/>");
    ExpectError([&] { Build("out"); }, "Main/DefsConfig.xml:2: ");
    ExpectError([&] { Build("out"); }, "Main/TasksConfig.xml: the game has no TasksConfig in the pack Main");
    Put("Main/DefsConfig.xml", "<root>\n</rot>");
    ExpectError([&] { Build("out"); }, "Main/DefsConfig.xml:2:");
}

}  // namespace
