/*
 * Publishes packs of configs in the local cloud's folder and lets the loader look for newer ones.
 * The loader needs a login, then the list of files, then a download over HTTP, and any of these
 * can be made to fail. Each look is told as one text with the price in force and the number of
 * HTTP calls so far, so it shows at once whether a pack was fetched again or kept.
 */
#include "engine/platform/Files.h"
#include "engine/platform/Zip.h"
#include "framework/configs/ConfigsLoader.h"
#include "game/cloud/configs/BrainCloudConfigPackLoader.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "services/cloud/local/CloudFolder.h"
#include "tests/services/CloudTalk.h"
#include "tests/support/ScriptedHttp.h"

using namespace Zadodir;

namespace {

struct FoodConfig final : Tarvik::Config<FoodConfig> {
    int32_t Price = 0;
    static void Describe(Engine::Fields<FoodConfig>& f) {
        f.Element("root");
        f.Value("price", &FoodConfig::Price);
    }
};

struct OfCloudConfigPacks : CloudTalk {
    // The name carries the first three numbers of the version 1, 2, 6, 5 and the platform in small
    // letters. It has to match the folder the loader asks for.
    const std::string Shelf = Services::CloudFolder::Path() + "/files/configs_1_2_6_android";
    ScriptedHttp Http;  // the server with the files
    bool IsHttpWell = true;
    // The pack loader reads this member anew through a lambda, so a test can log the player in by
    // assigning another promise.
    Engine::Promise<> Login = Engine::Promise<>::Rejected(NotLoggedInException());
    Tarvik::WebRequestManager Web;
    Tarvik::LibraryJsonSerializer Serializer;
    Tarvik::ConfigsLoader Loader{{1, 2, 6, 5}, Settings()};

    static Tarvik::ConfigsSettings Settings() {
        Tarvik::ConfigsSettings settings;
        settings.Packs = {"Main", "Rooms"};
        settings.EnableRuntimeValidate = false;
        settings.RegisterConfig<FoodConfig>("Main");
        return settings;
    }
    void SetUp() override {
        Http.Answer = [&](Engine::HttpCall& call) {
            const std::string path = Services::CloudFolder::Path() + "/files/" + call.Request.Url;
            // The body is sent even with status 500, so a failed download has to be recognised by
            // its status.
            return Engine::HttpAnswer{.Status = IsHttpWell ? 200 : 500,
                                      .Body = Engine::FileSystem::Current().Read(path)};
        };
        Loader.SetPackLoader(std::make_unique<BrainCloudConfigPackLoader>(
            Serializer, Web, "ANDROID", Tarvik::VersionInfo(1, 2, 6, 5), [this] { return Login; }));
    }
    void Publish(int32_t price) {
        std::filesystem::create_directories(Shelf);
        const Engine::ZipEntry file{"FoodConfig.xml", Engine::Format("<root price='{0}'/>", price)};
        Engine::FileSystem::Current().Write(Shelf + "/main.zip", Engine::WriteZip({&file, 1}));
    }
    // Checks for new packs. Returns the price from the config, and the number of downloads so far.
    std::string Look() {
        const Engine::Promise<> download = Loader.DownloadNewestConfigs();
        // The number of rounds is bounded, so a download that never ends fails the check below
        // instead of hanging. Game time moves by 0.34 a round, and the short sleep gives real time
        // to work that goes on outside the game's loop.
        for (int i = 0; i < 20000 && download.IsPending(); ++i) {
            Game.Frame(0.34f);
            Http.Pump();
            if (Game.IsBusyOutside()) std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        EXPECT_FALSE(download.IsPending());
        const auto food = Loader.GetLatest<FoodConfig>();
        // A price of 0 means that no config has been loaded yet.
        return Engine::Format("{0} after {1}", food ? food->Price : 0, Http.Calls.size());
    }
};

}  // namespace

TEST_F(OfCloudConfigPacks, AreFetchedWhenTheyAreNew) {
    EXPECT_EQ(Look(), "0 after 0");
    EXPECT_TRUE(Console.Has("Player is not logged in"));
    SignIn(Ben);
    Login = Engine::Promise<>::Resolved();
    // The player is logged in now, but nothing is published, so the attempt ends at the missing
    // folder, before any HTTP call.
    EXPECT_EQ(Look(), "0 after 0");
    EXPECT_TRUE(Console.Has("There is no folder configs_1_2_6_android"));
    Publish(2);
    EXPECT_EQ(Look(), "2 after 1") << "a list that failed isn't kept";
    Publish(3);
    EXPECT_EQ(Look(), "2 after 1") << "the list is still a new one";
    // Outlasts the time for which the list is kept, so the next look sees the pack with price 3.
    Run(301);
    EXPECT_EQ(Look(), "3 after 2");
    Run(301);
    // The list is read again, but the pack in it is the one already loaded, so the count stays at
    // 2.
    EXPECT_EQ(Look(), "3 after 2");
    Publish(4);
    Run(301);
    IsHttpWell = false;
    // The failed download counts as a call, and the earlier price stays in force.
    EXPECT_EQ(Look(), "3 after 3");
    IsHttpWell = true;
    // The next look tries the pack again at once, without waiting for a new list.
    EXPECT_EQ(Look(), "4 after 4");
}

TEST_F(PlainGame, ABuildCanTakeItsConfigsFromTheCloud) {
    ConfigSettings settings = Configs::Create();
    settings.ConfigsMode = ConfigsMode::BrainCloud;
    settings.EnableCloud = true;
    Configs::Use(settings);
    GameState::TryCreate();
    // Goes through the loader that the game itself sets up from these settings. Nothing is
    // published, so the message about the missing folder shows that the cloud was asked.
    BrothwickContext::Instance().ConfigsLoader().DownloadNewestConfigs();
    Run(2);
    EXPECT_TRUE(Console.Has("There is no folder configs_1_2_6_android"));
}
