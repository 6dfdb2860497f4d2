/*
 * Follows configs from shipped files and zip packs through unpacking, reading and saving to what a
 * game gets from `GetLatest`. The fixture ships configs at price 1, hands the loader packs at
 * higher prices and reads three prices back as one string, so a test sees at once which set won.
 * Rebuilding the loader over the same folder plays the next start of the game. Between starts the
 * tests damage files, stop the disk midway, fill it up or let two loaders compete. The last tests
 * fetch packs over HTTP, from a local server and from scripted answers.
 */
#include "framework/configs/ConfigsLoader.h"

#include <gmock/gmock.h>

#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "engine/platform/Zip.h"
#include "framework/configs/CdnConfigPackLoader.h"
#include "framework/events/EventManager.h"
#include "framework/serializer/SchemaWriter.h"
#include "tests/support/BundleServer.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/TempFolder.h"

using namespace Tarvik;
using testing::AnyOf;

namespace {

NAMED_ENUM(Taste, Sweet, Salty)
struct FoodConfig final : Config<FoodConfig> {
    int32_t Price = 0;
    std::string Text;
    Engine::OrderedMap<Taste, int32_t> Tastes;
    // The base class fills the fields first, so `Text` can be judged afterwards. The text "none"
    // makes a config that is well formed but refuses to load.
    bool Load(Engine::XmlNode root) override { return Config::Load(root) && Text != "none"; }
    static void Describe(Engine::Fields<FoodConfig>& f) {
        f.Element("root");
        f.Value("price", &FoodConfig::Price);
        f.Value("text", &FoodConfig::Text);
        f.Value("taste", &FoodConfig::Tastes);
    }
};
// A config with one file for each room.
struct RoomConfig final : Config<RoomConfig> {
    int32_t Price = 0;
    static void Describe(Engine::Fields<RoomConfig>& f) {
        f.Element("root");
        f.Value("price", &RoomConfig::Price);
    }
};
// No settings here register this type, so the loader has nothing to return for it.
struct StrangeConfig final : Config<StrangeConfig> {
    static void Describe(Engine::Fields<StrangeConfig>& f) { f.Element("root"); }
};

// A config that takes as long to read as the test wants.
struct LongConfig final : IConfig {
    // The flags are static because the loader creates the config itself and the test never holds
    // the object. They are atomic because the worker and the test's thread both use them.
    static inline std::atomic<bool> IsBeingRead = false, MayEnd = false;
    bool Load(Engine::XmlNode) override {
        IsBeingRead = true;
        // Blocks the worker for as long as `MayEnd` is false, and returns at once if it is already
        // true.
        MayEnd.wait(false);
        return true;
    }
    static void Describe(Engine::Fields<LongConfig>& f) { f.Element("root"); }
};

std::string Priced(int price) {
    return "<root price=\"" + std::to_string(price) + "\"/>";
}
std::string Zip(std::vector<Engine::ZipEntry> entries) {
    return Engine::WriteZip(entries);
}

using Archives = std::map<std::string, std::string>;  // by pack

// Three configs in two packs, all with the same price. The other two files must be ignored.
Archives PacksOf(int price) {
    // The folder in front of a file name doesn't matter. What follows the first underscore is the
    // variant, so "RoomConfig_big_hall.xml" is the variant "big_hall" of `RoomConfig`.
    return {
        {"Main",
         Zip({{"any/folder/FoodConfig.xml", Priced(price)}, {".FoodConfig.xml", "?"}, {"Readme.txt", ""}})},
        {"Rooms", Zip({{"RoomConfig_Hall.xml", Priced(price)}, {"RoomConfig_big_hall.xml", Priced(price)}})}};
}

// Delivers the archives during the call itself, so that only the processing after it takes time.
struct PacksAtHand final : IConfigPackLoader {
    Archives Packs;
    explicit PacksAtHand(Archives packs) : Packs(std::move(packs)) {}
    Engine::Promise<> DownloadConfigPacks(std::shared_ptr<ConfigsPackProcessTask> task, bool) override {
        // A missing pack throws directly instead of returning a failed promise, and the loader has
        // to cope with that as well.
        if (!Packs.contains(task->Pack)) throw Engine::Error("not at hand");
        task->ArchiveReady(std::make_shared<const std::string>(Packs[task->Pack]), task->Pack);
        return Engine::Promise<>::Resolved();
    }
};

struct ConfigsTest : PlainGame, Engine::Referable {
    std::unique_ptr<ConfigsLoader> Loader;
    int Updates = 0;

    void SetUp() override {
        // "big_hall" is not shipped, so its price is "-" until a download brings it.
        for (auto [path, text] : {std::pair("Configs/Main/FoodConfig.xml", Priced(1)),
                                  {"Configs/Rooms/RoomConfig_Hall.xml", Priced(1)},
                                  {"ConfigSchemas/BaseSchema.xml", SchemaWriter::BaseSchema()},
                                  {"ConfigSchemas/FoodConfig.xml", SchemaWriter::SchemaOf<FoodConfig>()}})
            Engine::AssetFiles::AddText(Engine::Assets::Current(), path, text);
        EventManager::Subscribe<Configs_Updated>(this, &ConfigsTest::OnUpdated);
        Restart();
    }
    void OnUpdated() { Updates++; }

    // Static, because `Restart` calls it in a default argument, where no object is available.
    static ConfigsSettings Settings() {
        ConfigsSettings settings;
        settings.Packs = {"Main", "Rooms"};
        settings.PackToLink = [](const std::string& pack) { return pack + ".zip"; };
        settings.RegisterConfig<FoodConfig>("Main");
        settings.RegisterConfig<RoomConfig>("Rooms");
        return settings;
    }
    void Restart(int32_t version = 1, ConfigsSettings settings = Settings()) {
        // The old loader goes first, as two of them would otherwise share the save folder for a
        // moment.
        Loader.reset();
        Loader = std::make_unique<ConfigsLoader>(VersionInfo(version, 0, 0, 0), std::move(settings));
    }

    // Each round advances the game by 0.34 and pumps the HTTP client. While a worker is busy it
    // also sleeps, or the 20000 rounds could run out before the thread gets anywhere; with the
    // sleep they last at least 20000 * 0.1 ms = 2 s.
    void Finish(const Engine::Promise<>& download) {
        for (int i = 0; i < 20000 && download.IsPending(); ++i) {
            Game.Frame(0.34f);
            Engine::HttpClient::Current().Pump();
            if (Game.IsBusyOutside()) std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        // A failed assertion leaves only this function, so the calling test goes on.
        ASSERT_FALSE(download.IsPending());
    }
    void Download(Archives packs) {
        Loader->SetPackLoader(std::make_unique<PacksAtHand>(std::move(packs)));
        Finish(Loader->DownloadNewestConfigs());
    }

    // The prices of the three configs, such as "1 1 -". A missing config is "-".
    std::string Prices() {
        auto price = [](auto config) { return config ? std::to_string(config->Price) : "-"; };
        return price(Loader->GetLatest<FoodConfig>()) + " " + price(Loader->GetLatest<RoomConfig>("Hall")) +
               " " + price(Loader->GetLatest<RoomConfig>("big_hall"));
    }
};

TEST_F(ConfigsTest, NewerPacksReplaceWhatShipsAndStayForTheNextStart) {
    bool isOutdated = false;
    EXPECT_EQ(Loader->GetOutdatable<FoodConfig>(isOutdated)->Price, 1);
    // Nothing has been downloaded yet, so the shipped config counts as outdated.
    EXPECT_TRUE(isOutdated);
    EXPECT_EQ(Prices(), "1 1 -");
    EXPECT_FALSE(Loader->GetLatest<StrangeConfig>());

    Download(PacksOf(2));
    EXPECT_EQ(Prices(), "2 2 2");
    // Three configs arrived, but the event is sent once for the whole download.
    EXPECT_EQ(Updates, 1);
    EXPECT_EQ(Loader->GetEmbedded<FoodConfig>()->Price, 1);
    // Equal pointers show that the config is kept after reading and not parsed anew for each call.
    EXPECT_EQ(Loader->GetLatest<FoodConfig>(), Loader->GetLatest<FoodConfig>());
    // At most one error is logged, about "Readme.txt".
    EXPECT_TRUE(Console.Lines().empty() || Console.Count(Engine::ConsoleLevel::Error) == 1);

    Restart();
    EXPECT_EQ(Prices(), "2 2 2");
    Loader->GetOutdatable<FoodConfig>(isOutdated);
    EXPECT_FALSE(isOutdated);
    EXPECT_TRUE(Loader->HasConfigInSave<RoomConfig>("Hall"));

    // Saved configs belong to the version that stored them. Another version drops them together
    // with their list, "configs.xml".
    Restart(2);  // a new version of the game brings its own configs
    EXPECT_EQ(Prices(), "1 1 -");
    EXPECT_FALSE(Engine::FileSystem::Current().Exists(Folder / "configs.xml"));
}

TEST_F(ConfigsTest, ADamagedCopyIsReplacedByTheOneBeforeOrByTheShippedOne) {
    Download(PacksOf(2));
    Engine::FileSystem& files = Engine::FileSystem::Current();
    // This text is well formed and has a valid price, so only a comparison with what was recorded
    // on saving can expose it.
    files.Write(Folder / "FoodConfig.xml", Priced(1000000));
    files.Write(Folder / "RoomConfig_big_hall.xml", "<roo");
    Restart();
    // "FoodConfig" falls back to the shipped 1 and the untouched "Hall" stays at 2. "big_hall" has
    // no shipped copy to fall back on.
    EXPECT_EQ(Prices(), "1 2 -");
    EXPECT_FALSE(files.Exists(Folder / "FoodConfig.xml"));

    // The lists are, in turn, well formed with senseless contents, of the wrong root, empty and
    // cut off.
    for (const char* list : {"<root client='100000000'><config crc32='5'/></root>", "<html/>", "", "<root"}) {
        files.Write(Folder / "configs.xml", list);
        // The backup has to go too, or it could stand in for the damaged list.
        files.Delete(Folder / "configs.xml.bac");
        Restart();
        EXPECT_EQ(Prices(), "1 1 -") << list;
    }
}

TEST_F(ConfigsTest, PacksThatAreNoGoodChangeNothing) {
    Download(PacksOf(2));
    const std::string whole = PacksOf(3)["Main"];
    struct Row {
        const char* Told;
        std::string Archive;
    };
    // "../../../.." has the same 11 characters as "any/folder/", so the sizes and offsets in the
    // zip still hold and only the path is bad. In the row after it the stray "<" is the character
    // at index 16, counted from 0. The last two rows are well formed, but one has the wrong root
    // element and the other is refused by `FoodConfig::Load`.
    for (const Row& row : {Row{"UnpackFailed", "<html>Please log in</html>"},
                           {"UnpackFailed", ""},
                           {"UnpackFailed", whole.substr(0, whole.size() / 2)},
                           {"UnpackFailed", Engine::Replace(whole, "any/folder/", "../../../..")},
                           {"Invalid XML at 16", Zip({{"FoodConfig.xml", "<root price=\"3\" <"}})},
                           {"FoodConfig.xml:1:", Zip({{"FoodConfig.xml", "<root price='three'/>"}})},
                           {"ProcessingFailed", Zip({{"FoodConfig.xml", "<food price='3'/>"}})},
                           {"LoadingFailed", Zip({{"FoodConfig.xml", "<root price='3' text='none'/>"}})}}) {
        Console.Clear();
        Archives packs = PacksOf(3);
        // "Rooms" is still a good pack at price 3. That the prices stay "2 2 2" shows that one bad
        // pack holds back the whole set.
        packs["Main"] = row.Archive;
        Download(packs);
        EXPECT_EQ(Prices(), "2 2 2") << row.Told;
        EXPECT_TRUE(Console.Has(row.Told)) << row.Told;
        EXPECT_FALSE(Loader->LatestSuccess());
    }
    // The failures before must leave nothing behind that stops a good download.
    Download(PacksOf(3));
    EXPECT_EQ(Prices(), "3 3 3");
}

TEST_F(ConfigsTest, WhatOnlyANewerGameKnowsHoldsUpNobody) {
    Archives packs = PacksOf(2);
    // An attribute, an element, two tastes and a whole config are unknown here. They are skipped,
    // and what is known is still read.
    packs["Main"] = Zip({{"FoodConfig.xml", R"(<root price="2" colour="red"><sauce heat="hot"/>
        <taste name="Sweet" value="5"/><taste name="Umami" value="6"/><taste name="Smoky" value="7"/></root>)"},
                         {"DrinkConfig.xml", "<root/>"}});
    Download(packs);
    // The first pass sees the configs as downloaded, the second as read back from the save after a
    // restart.
    for (int start : {1, 2}) {
        EXPECT_EQ(Prices(), "2 2 2");
        const auto food = Loader->GetLatest<FoodConfig>();
        ASSERT_EQ(food->Tastes.size(), 1u) << start;
        EXPECT_EQ(*food->Tastes.Find(Taste::Sweet), 5);
        Restart();
    }

    packs = PacksOf(3);
    // The config is passed over without failing the download, so food stays at 2 while the rooms
    // move on to 3.
    packs["Main"] = Zip({{"FoodConfig.xml", "<root cfg_ver='9' price='3'/>"}});  // for newer games only
    Download(packs);
    EXPECT_TRUE(Loader->LatestSuccess());
    EXPECT_EQ(Prices(), "2 3 3");
}

TEST_F(ConfigsTest, TestersSeeHowEachPackCameThrough) {
    ConfigsSettings settings = Settings();
    settings.EnableDetailedSummary = true;
    Restart(1, settings);
    Archives packs = PacksOf(2);
    // An archive without entries is valid. The pack then counts as embedded, since its configs are
    // the shipped ones.
    packs["Main"] = Zip({});
    Download(packs);
    auto summary = ConfigsLoadingSummary::Latest();
    EXPECT_TRUE(summary->Success);
    EXPECT_TRUE(summary->Statuses.at("Main").IsEmbedded);
    EXPECT_FALSE(summary->Statuses.at("Rooms").IsEmbedded);
    packs["Main"] = "?";
    Download(packs);
    EXPECT_EQ(ConfigsLoadingSummary::Latest()->Statuses.at("Main").Status,
              ConfigsPackProcessStatus::UnpackFailed);
}

TEST_F(ConfigsTest, NoFlippedByteGetsThrough) {
    ConfigsSettings settings = Settings();
    std::string whole = PacksOf(7)["Main"];
    int survived = 0;
    for (size_t i = 0; i < whole.size(); ++i) {
        std::string damaged = whole;
        // Flips one bit of one byte. The digit '7' (0x37), for example, becomes an apostrophe
        // (0x27).
        damaged[i] ^= 0x10;
        // The task is run directly, without a loader, so the work stays on this thread. `Process`
        // returns true as long as there is more to do.
        ConfigsPackProcessTask task(settings, "Main");
        task.ArchiveReady(std::make_shared<const std::string>(damaged), "url");
        while (task.Process()) {
        }
        // A damaged pack may yield nothing, but a config that does come out must have the right
        // price.
        for (const ConfigProcessData& config : task.Configs)
            EXPECT_EQ(dynamic_cast<const FoodConfig&>(*config.Config).Price, 7) << i;
        survived += !task.Configs.empty();
    }
    // Without this check the test would also pass if each pack were simply rejected.
    EXPECT_GT(survived, 0);  // some damage does no harm, as in the dates of files
}

// A disk that fails after `StepsLeft` steps, as if the game were killed.
struct DyingDisk final : MemoryFiles {
    int StepsLeft = INT_MAX;

    void Step(const std::string& path) {
        // At zero the counter stays there, so later steps fail too, just as a killed game writes
        // nothing more.
        if (StepsLeft <= 0) throw Engine::FileError("killed", path);
        StepsLeft--;
    }
    void Write(const std::string& path, std::string_view text) override {
        Step(path), MemoryFiles::Write(path, text);
    }
    void Copy(const std::string& from, const std::string& to) override {
        Step(to), MemoryFiles::Copy(from, to);
    }
    void Delete(const std::string& path) override { Step(path), MemoryFiles::Delete(path); }
    // Takes two steps, so the disk can also die between them, when the backup is written but the
    // old file is still in place. The copy is made here, which is why the base class gets no
    // backup path.
    void Replace(const std::string& path, const std::string& fresh, const std::string& backup) override {
        Step(path);
        if (!backup.empty() && Exists(path)) MemoryFiles::Copy(path, backup);
        Step(path);
        MemoryFiles::Replace(path, fresh);
    }
};

TEST_F(ConfigsTest, AGameKilledAtAnyMomentFindsOneWholeSetOfConfigs) {
    bool isDead = true;
    int steps = 0;
    // Each pass allows one step more than the last. The loop ends when the second download
    // finishes with steps to spare, so the possible moments of death up to there have been tried.
    for (; isDead; ++steps) {
        // A new disk for each pass, made before the loader so that no files of an earlier pass are
        // found.
        DyingDisk disk;
        Restart();
        Download(PacksOf(2));
        // Twice, because the leftovers of the first time must do no harm either.
        for (int price : {3, 4}) {
            disk.StepsLeft = steps;
            Download(PacksOf(price));
            isDead = disk.StepsLeft == 0;
            // The next start gets a working disk again, so that the loader can clean up after the
            // break.
            disk.StepsLeft = INT_MAX;
            Restart();
        }
        // A mixture such as "3 2 2" would mean that a half-written set had been accepted.
        EXPECT_THAT(Prices(), AnyOf("2 2 2", "3 3 3", "4 4 4")) << steps;
        // The loader must be gone before `disk` is destroyed at the end of the pass.
        Loader.reset();
    }
    EXPECT_GT(steps, 10);
}

TEST_F(ConfigsTest, AFullDiskKeepsTheOldConfigs) {
    MemoryFiles disk;
    Restart();
    Download(PacksOf(2));
    disk.Space = 500;
    // The text alone has 600 characters, so this config can't fit into a space of 500, while the
    // rooms could.
    Download({{"Main", Zip({{"FoodConfig.xml", "<root price='3' text='" + std::string(600, 'x') + "'/>"}})},
              {"Rooms", PacksOf(3)["Rooms"]}});
    EXPECT_TRUE(Console.Has("Disk full"));
    EXPECT_EQ(Prices(), "2 2 2");
    // After a restart the prices come from the files, which shows that the saved set survived and
    // not just the one in memory.
    Restart();
    EXPECT_EQ(Prices(), "2 2 2");
    Loader.reset();
}

TEST_F(ConfigsTest, TwoGamesInOneFolderLeaveGoodConfigs) {
    auto other = std::make_unique<ConfigsLoader>(VersionInfo(1, 0, 0, 0), Settings());
    for (int round = 0; round < 20; ++round) {
        Loader->SetPackLoader(std::make_unique<PacksAtHand>(PacksOf(10 + round)));
        other->SetPackLoader(std::make_unique<PacksAtHand>(PacksOf(50 + round)));
        // Both downloads are under way before either is finished, so their writes to the shared
        // folder can interleave.
        Engine::Promise<> first = Loader->DownloadNewestConfigs(), second = other->DownloadNewestConfigs();
        Finish(first);
        Finish(second);
    }
    other.reset();
    Restart();
    // Which loader wins is left open. Even the shipped price 1 will do, as long as a readable
    // config is found.
    EXPECT_GE(Loader->GetLatest<FoodConfig>()->Price, 1);
    Download(PacksOf(99));
    Restart();
    EXPECT_EQ(Prices(), "99 99 99");
}

TEST_F(ConfigsTest, WhoReadsWhileNewOnesAreWrittenGetsOldOrNew) {
    Download(PacksOf(100));
    for (int price = 101; price < 130; ++price) {
        Loader->SetPackLoader(std::make_unique<PacksAtHand>(PacksOf(price)));
        Engine::Promise<> download = Loader->DownloadNewestConfigs();
        while (download.IsPending()) {
            Game.Frame(0.34f);
            Loader->ClearSavedConfigs();  // `GetLatest` reads the files again
            // "big_hall" has no shipped copy, so a moment without a valid saved file would give a
            // null pointer here. The two rooms may differ in price, as each is judged alone.
            for (auto config :
                 {Loader->GetLatest<RoomConfig>("Hall"), Loader->GetLatest<RoomConfig>("big_hall")})
                EXPECT_THAT(config->Price, AnyOf(price - 1, price));
        }
    }
    // One error for the download at price 100 and one for each of the 29 from 101 to 129.
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 30);  // all of them about "Readme.txt"
}

TEST_F(ConfigsTest, DownloadsKeepTheirDistance) {
    ConfigsSettings settings = Settings();
    settings.RequestPeriod = TimeDelta::FromSec(180);
    Restart(1, settings);
    EXPECT_FALSE(Loader->CanStartDownloadNewConfigs());  // there is no pack loader
    // A pack loader without archives throws for each pack, yet it is enough to allow a download.
    Loader->SetPackLoader(std::make_unique<PacksAtHand>(Archives()));
    EXPECT_TRUE(Loader->CanStartDownloadNewConfigs());
    Engine::Promise<> first = Loader->DownloadNewestConfigs();
    // The refused call returns a settled promise, so a caller who waits for it isn't held up.
    EXPECT_FALSE(Loader->DownloadNewestConfigs().IsPending());
    Finish(first);  // the download ends although no pack could be fetched
    EXPECT_TRUE(Console.Has("Failed to download config pack: 'Main'"));
    EXPECT_EQ(Updates, 1);
    // A download that brought nothing still starts the 180 seconds of waiting, until
    // `ResetLastLoadTime` lifts them.
    EXPECT_FALSE(Loader->CanStartDownloadNewConfigs());
    Loader->ResetLastLoadTime();
    EXPECT_TRUE(Loader->CanStartDownloadNewConfigs());

    settings.EnableConfigs = false;
    Restart(1, settings);
    EXPECT_FALSE(Loader->DownloadNewestConfigs().IsPending());
    // With configs switched off the packs count as downloaded, so nobody waits for them.
    EXPECT_TRUE(Loader->IsNewestConfigsDownloaded("Rooms"));
}

TEST_F(ConfigsTest, GameTimeKnowsOfTheWorker) {
    ConfigsSettings settings = Settings();
    settings.RegisterConfig<LongConfig>("Main");
    Restart(1, settings);
    Archives packs = PacksOf(2);
    packs["Main"] = Zip({{"LongConfig.xml", "<root/>"}});
    Loader->SetPackLoader(std::make_unique<PacksAtHand>(packs));
    // The frames that follow run until the worker is inside `LongConfig::Load`, where it stays
    // until `MayEnd` is set.
    Engine::Promise<> download = Loader->DownloadNewestConfigs();
    while (!LongConfig::IsBeingRead) Game.Frame(0.34f);
    EXPECT_TRUE(Game.IsBusyOutside());
    // The value has to change before the notification, since a woken waiter looks at it again and
    // sleeps on if it is still false.
    LongConfig::MayEnd = true;
    LongConfig::MayEnd.notify_all();
    Finish(download);
    EXPECT_FALSE(Game.IsBusyOutside());
}

TEST_F(ConfigsTest, APreprocessorMayChangeWhatIsRead) {
    Loader->SetConfigPreprocessor([](Engine::XmlNode root, std::string_view name, std::string_view variant) {
        if (name == "RoomConfig" && variant == "Hall") root.SetAttribute("price", "42");
        return false;
    });
    EXPECT_EQ(Prices(), "1 42 -");
    Download(PacksOf(2));
    EXPECT_EQ(Prices(), "2 2 2");  // configs that a download has just read skip the preprocessor
    // Once unloaded, "Hall" is read from its saved file again, and this time the preprocessor sees
    // it. The other two are untouched.
    Loader->Unload<RoomConfig>("Hall");
    EXPECT_EQ(Prices(), "2 42 2");
}

// ---- From a web server -------------------------------------------------------------------------------

struct WebPacksTest : ConfigsTest {
    TestCdn Cdn;
    WebRequestManager Requests;
    // Declared after `Cdn` and `Requests` because it is built from them, and members are
    // initialised in the order of declaration.
    CdnRequest Request{Cdn, Requests};
    ConfigsSettings Tagged = Settings();

    void Fetch() { Finish(Loader->DownloadNewestConfigs()); }
    void UseServer(const std::string& url) {
        Cdn.Servers = {url};
        Tagged.EnableETagChangedCheck = true;
        Restart(1, Tagged);
        // Comes after `Restart`, because the pack loader takes the settings of the loader it is
        // given to, and a restart replaces that loader.
        Loader->SetPackLoader(std::make_unique<CdnConfigPackLoader>(Loader->Settings(), Request));
    }
    // `Loader` is a member of the base class and would outlive `Cdn`, `Requests` and `Request`,
    // which its pack loader uses. So it is destroyed here, while they still exist.
    void TearDown() override { Loader.reset(); }
};

TEST_F(WebPacksTest, ChangedPacksComeFromARealServer) {
    TempFolder site;
    // The files are named like the links that `PackToLink` makes, such as "Main.zip".
    auto publish = [&](int price) {
        for (const auto& [pack, archive] : PacksOf(price))
            Engine::FileSystem::Current().Write(site / pack + ".zip", archive);
    };
    publish(2);
    float delay = 0;
    size_t cutAfter = SIZE_MAX;
    // `delay` and `cutAfter` are captured by reference, so assigning them changes the answers of
    // the running server.
    TestServer server([&, files = TestServer::Folder(site.Path)](const TestServer::Request& request) {
        TestServer::Answer answer = files(request);
        answer.Delay = delay;
        answer.CutAfter = cutAfter;
        return answer;
    });
    UseServer(server.Url(""));
    Fetch();
    EXPECT_EQ(Prices(), "2 2 2");

    publish(3);
    // The answers now break off after 100 bytes, and an incomplete pack must not replace the
    // configs at price 2.
    cutAfter = 100;
    Fetch();
    EXPECT_EQ(Prices(), "2 2 2");

    cutAfter = SIZE_MAX;
    delay = 0.1f;
    // The broken attempt must not be remembered as received. If its ETag were kept, price 3 would
    // never arrive.
    Fetch();
    EXPECT_EQ(Prices(), "3 3 3");
    // The number of requests so far is also the index of the next one, which is the first of the
    // following fetch.
    size_t asked = server.Requests().size();
    Fetch();
    EXPECT_TRUE(Loader->LatestSuccess());
    EXPECT_TRUE(server.Requests().at(asked).Headers.contains("if-none-match"));
    EXPECT_EQ(Prices(), "3 3 3");
}

TEST_F(WebPacksTest, EveryAnswerIsJudged) {
    ScriptedHttp web;
    int status = 200;
    web.Answer = [&](Engine::HttpCall& call) -> std::optional<Engine::HttpAnswer> {
        if (!status) return {};
        // Only "Main" gets the scripted status. "Rooms" gets 404 throughout, so its price stays at
        // the shipped 1 and success depends on "Main" alone.
        bool isMain = call.Request.Url.ends_with("Main.zip");
        return Engine::HttpAnswer{.Status = isMain ? status : 404,
                                  .Body = status == 200 ? PacksOf(2)["Main"] : "<html>?</html>",
                                  .Headers = {{"ETag", "7"}}};
    };
    UseServer("http://here");
    struct Row {
        int Status;
        bool IsGood;
        const char* Prices;
    };
    // "Not modified" (304) is a good answer only if the download before has succeeded.
    for (auto [answer, isGood, prices] : {Row{304, false, "1 1 -"},
                                          {500, false, "1 1 -"},
                                          {404, true, "1 1 -"},
                                          {200, true, "2 1 -"},
                                          {304, true, "2 1 -"},
                                          {403, true, "2 1 -"},
                                          {-1, false, "2 1 -"},
                                          {304, false, "2 1 -"}}) {
        // The rows build on each other. The first 304 is bad because nothing came before it, the
        // second is good after the 200, and the last is bad again after the -1. A 404 or 403
        // counts as good and leaves the configs as they are.
        status = answer;
        Fetch();
        EXPECT_EQ(Loader->LatestSuccess(), isGood) << answer;
        EXPECT_EQ(Prices(), prices) << answer;
    }
    EXPECT_TRUE(Loader->IsNewestConfigsDownloaded("Rooms"));

    status = 0;  // the server doesn't answer
    Engine::Promise<> download = Loader->DownloadNewestConfigs();
    // Even after 100 units of game time the download is neither finished nor failed, and the
    // configs at hand can still be read.
    for (int i = 0; i < 100; ++i) Game.Frame(1);
    EXPECT_TRUE(download.IsPending());
    EXPECT_EQ(Prices(), "2 1 -");
    // The scripted client lets the call hang, so the test checks only that the request carries a
    // limit.
    EXPECT_GT(web.Calls.back()->Request.StallLimit, 0);
}

}  // namespace
