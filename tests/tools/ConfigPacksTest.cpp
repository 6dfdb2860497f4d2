/*
 * Builds configs with Tools::BuildContent in a temporary folder and then runs the real game on
 * them without a window. A test writes XML with Put, packs it with Build, and looks at the loaded
 * configs inside Play, which first waits for the download to end. Successive runs in one test
 * share a player folder, so what one run downloads is there for the next. A TestServer over a
 * build's `server` folder stands in for the web.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/adsystem/IAdSystem.h"
#include "game/ads/AdvertisementController.h"
#include "game/app/GameTypes.h"
#include "game/core/configs/DefsConfig.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionConfig.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"
#include "tools/bundles/BuildContent.h"

namespace fs = std::filesystem;

namespace {

struct BuiltConfigs : testing::Test {
    TempFolder Folder;

    void SetUp() override {
        Zadodir::RegisterGameTypes();
        fs::create_directories(Folder / "content/art");
    }
    // Replaces a file of the same name. The stream is a temporary, so the text is written out and
    // the file closed before a build can read it.
    void Put(const std::string& name, const std::string& text) {
        fs::path file = fs::path(Folder / "content/configs") / name;
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    void PutPrice(int price) {
        Put("Main/DefsConfig.xml",
            "<root><soft_currency_package price=\"" + std::to_string(price) + "\"/></root>");
    }
    // The tests use two folders of the output: `shipped`, which Play gives to the game as its
    // assets, and `server`, which a TestServer offers for download.
    void Build(const std::string& output) {
        Tools::BuildContent(
            {.Content = Folder / "content", .Icons = "", .Fonts = {}, .Output = Folder / output});
    }
    int PriceIn(const std::string& build, const std::string& server = "") {
        int price = 0;
        Play(build, server, [&price](Engine::Runtime&) {
            price =
                Tarvik::IConfigsLoader::Current().GetLatest<Zadodir::DefsConfig>()->SoftPackages.at(0).Price;
        });
        return price;
    }
    void Play(const std::string& build, const std::string& server,
              const std::function<void(Engine::Runtime& game)>& look) {
        // The assets change with the build but the player's folder does not, as when an installed
        // game is updated.
        Engine::Runtime game({.Headless = true,
                              .DataFolder = Folder / "player",
                              .AssetsFolder = Folder / build + "/shipped",
                              .Server = server});
        Engine::Device::Current().IsEditor = false;
        Tarvik::IConfigsLoader& loader = Zadodir::BrothwickContext::Instance().ConfigsLoader();
        // The download moves on while frames run, so the loop has to keep drawing them. It ends
        // when the promise is no longer pending, and `look` is called even if nothing was
        // downloaded.
        Engine::Promise<> download = loader.DownloadNewestConfigs();
        while (download.IsPending()) Wait(game);
        look(game);
    }
    static void Wait(Engine::Runtime& game) {
        // A frame counts as 0.1 s of game time however short it really is. The sleep gives work
        // outside the game real time to finish; without such work the frames follow each other at
        // once.
        game.Frame(0.1f);
        if (game.IsBusyOutside()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
};

TEST_F(BuiltConfigs, ShipWithTheGameAndReachItThroughTheWeb) {
    PutPrice(1);
    Build("old");
    EXPECT_EQ(PriceIn("old"), 1);
    PutPrice(2);
    Build("new");
    TestServer server(TestServer::Folder(Folder / "new/server"));
    // The old build ships price 1 but finds 2 on the server. The next run has no server and must
    // still see 2, which it can only have from the player's folder.
    EXPECT_EQ(PriceIn("old", server.Url("")), 2);
    EXPECT_EQ(PriceIn("old"), 2);
    PutPrice(3);
    Build("newest");
    EXPECT_EQ(PriceIn("newest"), 3) << "a newer build must not be hidden by what was downloaded before it";
}

TEST_F(BuiltConfigs, HaveAVersionThatRisesWithEachChange) {
    Put("Version/VersionConfig.xml", "<root><info optional_update_recommended='True'/></root>");
    // All builds go to the same output, and the version is read back through a running game. The
    // XML above gives no version, so the number has to come from the build.
    const auto build = [this](int price) {
        PutPrice(price);
        Build("game");
        int64_t version = 0;
        Play("game", "", [&version](Engine::Runtime&) {
            const auto config = Tarvik::IConfigsLoader::Current().GetLatest<Zadodir::VersionConfig>();
            EXPECT_TRUE(config->Info.IsUpdateRecommended);
            Engine::TryParse(config->Version.Value, version);
        });
        return version;
    };
    const int64_t first = build(1);
    EXPECT_GT(first, 0);
    // The same content must give the same version, so building again is not enough to raise it.
    // Then a change in DefsConfig alone must raise the number kept in VersionConfig.
    EXPECT_EQ(build(1), first);
    EXPECT_GT(build(2), first);
}

// An old build gets from the web how many adverts may come, and which ones.
TEST_F(BuiltConfigs, DecideOnTheWebWhichAdvertsCome) {
    const auto putAdverts = [this](const char* count) {
        Put("Main/DefsConfig.xml", "<root><features ad_system=\"true\"/></root>");
        Put("Main/AdsConfig.xml", "<root><placements><placement name=\"gift\" daily_limit=\"" +
                                      std::string(count) + "\"/></placements></root>");
    };
    putAdverts("1");
    Build("old");
    putAdverts("2");
    Build("new");
    // The advert list is put into the served folder by the test itself, after the build, under the
    // path for one game version and platform.
    const fs::path adverts = fs::path(Folder / "new/server/configs/1.2.6/ANDROID/ads");
    fs::create_directories(adverts);
    std::ofstream(adverts / "adconfig.json") << R"({"Version":"today","Interstitials":[{"Id":"sale"}]})";
    TestServer server(TestServer::Folder(Folder / "new/server"));
    Play("old", server.Url(""), [](Engine::Runtime& game) {
        Zadodir::GameState::TryCreate();
        auto& rules = Zadodir::GameState::Instance().Get<Zadodir::AdvertisementController>();
        rules.TryCreateAdvertisementProvider();
        // The shipped limit is 1, so 2 shows that the downloaded AdsConfig is in use.
        EXPECT_EQ(rules.GetRemainingAdCount("gift"), 2);
        Tarvik::IAdSystem& adverts = Zadodir::BrothwickContext::Instance().AdSystem();
        // The advert config arrives separately from the other configs, so more frames are needed.
        // The limit of 2000 lets the test fail instead of hanging if it never comes.
        for (int i = 0; i < 2000 && adverts.CollectDebugInfo().ConfigType != "remote"; ++i) Wait(game);
        const Tarvik::DebugContainer today = adverts.CollectDebugInfo();
        EXPECT_EQ(today.ConfigVersion, "today");
        ASSERT_EQ(today.AdUnits.size(), 1u);
        EXPECT_EQ(today.AdUnits[0].Id, "sale");
    });
}

TEST_F(BuiltConfigs, MistakesAreToldWithFileAndLine) {
    Put("Main/DefsConfig.xml", "<root>\n  <soft_currency_package prize=\"2\"/>\n</root>");
    Put("Main/TasksConfig.xml", "<root/>");
    Put("Room/TasksConfig_Daybreak.xml", "<root any=\"thing\"/>");
    // Nothing changes between these two builds, so the error must tell of both files and not stop
    // at the first.
    ExpectError([&] { Build("out"); }, "Main/DefsConfig.xml:2: ");
    ExpectError([&] { Build("out"); }, "Main/TasksConfig.xml: the game has no TasksConfig in the pack Main");
    Put("Main/DefsConfig.xml", "<root>\n</rot>");
    ExpectError([&] { Build("out"); }, "Main/DefsConfig.xml:2:");
    Put("Main/DefsConfig.xml", "<root>\n  <login><rewards/>\n    <rewards/></login>\n  <login/>\n</root>");
    for (const char* repeated : {"Main/DefsConfig.xml:3: \"rewards\"", "Main/DefsConfig.xml:4: \"login\""})
        ExpectError([&] { Build("out"); }, repeated);
}

}  // namespace
