#include <gmock/gmock.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Zip.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/configs/DefsConfig.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionController.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct GameConfigsTest : testing::Test {
    TempFolder Folder;
    std::unique_ptr<Engine::Runtime> Game;
    Engine::ConsoleCapture Console;

    void Start(const std::string& server) {
        Game.reset();
        Game = std::make_unique<Engine::Runtime>(
            Engine::RuntimeOptions{.Headless = true, .DataFolder = Folder.Path, .Server = server});
        Engine::Device::Current().IsEditor = false;
        Ship("Configs/Main/DefsConfig.xml", Defs(10));
    }
    static void Ship(const std::string& path, const std::string& text) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), path, text);
    }
    static std::string Defs(int boosters) {
        return "<root><common booster_attempt_recommends=\"" + std::to_string(boosters) + "\"/></root>";
    }
    static int Boosters() {
        return BrothwickContext::Instance()
            .ConfigsLoader()
            .GetLatest<DefsConfig>()
            ->CommonInfo.BoosterAttemptRecommends;
    }
};

TEST_F(GameConfigsTest, AreReadAnewAfterACompleteReset) {
    Start("");
    GameState::TryCreate();
    EXPECT_EQ(Boosters(), 10);
    Ship("Configs/Main/DefsConfig.xml", Defs(30));
    GameState::Instance().ResetGame(false);
    EXPECT_EQ(Boosters(), 10);
    GameState::Instance().ResetGame(true);
    EXPECT_EQ(Boosters(), 30);
}

TEST_F(GameConfigsTest, EightPacksAreFetchedAndKept) {
    Start("http://here");
    ScriptedHttp web;
    web.Answer = [](Engine::HttpCall& call) {
        if (call.Request.Url.ends_with("/version.zip")) {
            Engine::ZipEntry file{"VersionConfig.xml", "<root><info deprecated='true'/></root>"};
            return Engine::HttpAnswer{.Status = 200, .Body = Engine::WriteZip({&file, 1})};
        }
        if (!call.Request.Url.ends_with("/main.zip")) return Engine::HttpAnswer{.Status = 404};
        const Engine::ZipEntry files[] = {{"DefsConfig.xml", Defs(20)},
                                          {"BlogConfig.xml", "<root any='thing'/>"}};
        return Engine::HttpAnswer{.Status = 200, .Body = Engine::WriteZip(files)};
    };
    EXPECT_EQ(Boosters(), 10);
    Engine::Promise<> download = Tarvik::IConfigsLoader::Current().DownloadNewestConfigs();
    for (int i = 0; i < 5000 && download.IsPending(); ++i) {
        web.Pump();
        Game->Frame(0.34f);
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    ASSERT_EQ(web.Calls.size(), 8u);
    EXPECT_EQ(web.Calls[0]->Request.Url, "http://here/configs/1.2.6.5/ANDROID/main.zip");
    EXPECT_EQ(web.Calls[7]->Request.Url, "http://here/configs/1.2.6.5/ANDROID/events.zip");
    EXPECT_EQ(Boosters(), 20);
    GameState::TryCreate();
    EXPECT_TRUE(GameState::Instance().Get<VersionController>().IsDeprecated());

    Start("");
    EXPECT_EQ(Boosters(), 20);
    EXPECT_FALSE(Tarvik::IConfigsLoader::Current().DownloadNewestConfigs().IsPending());
}

TEST_F(GameConfigsTest, TestGroupsChangeAndExchangeConfigs) {
    Start("");
    Ship("Configs/Main/DefsConfig_rich.xml", Defs(30));
    Ship("Configs/Main/AbTestConfig.xml", R"(<root>
        <testing name="t" enabled="true"><group name="g" cohort_min_value="0" cohort_max_value="f"/></testing>
        <overrides><group name="g">
            <replace_config name="DefsConfig" old_variant="" new_variant="rich"/>
            <override config_name="DefsConfig" config_variant="rich" name="root/common/@booster_attempt_recommends" value="31"/>
        </group></overrides></root>)");
    Tarvik::IConfigsLoader& loader = BrothwickContext::Instance().ConfigsLoader();
    EXPECT_EQ(Boosters(), 10);
    GameState::TryCreate();
    GameState::Instance().Get<AbTestController>().CheckCurrentActiveTests();
    ASSERT_FALSE(GameState::Instance().Get<AbTestController>().ActiveTests().empty());
    EXPECT_EQ(Boosters(), 31);
    EXPECT_NE(loader.GetLatest<DefsConfig>(), loader.GetLatest<DefsConfig>());
}

}  // namespace
