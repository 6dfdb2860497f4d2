/*
 * Runs the bundle loader against a local test server and a folder that stands for the device.
 * SetUp publishes three bundles under two tags and subscribes to the loading events, which are
 * written to Heard as short texts in order of arrival. A test then changes what the server
 * answers, what lies on disk or how much space is free, asks for a bundle or tag and compares the
 * error text, where empty means success. Restart imitates a new start of the game: open bundles
 * and the loader go, while files on the device stay. Request counts show whether something came
 * from the server or the device.
 */
#include "framework/bundles/AssetBundleLoader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "framework/app/ProjectContext.h"
#include "framework/bundles/BundleEvents.h"
#include "framework/events/EventManager.h"
#include "tests/support/BundleServer.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

struct AssetBundleLoaderTest : BundlesGame, Engine::Referable {
    // The resolver reads FreeSpace anew through the callback, so tests can change the room while a
    // loader exists. 1000 bytes are kept in reserve.
    DiskSpaceResolver Space{[this] { return FreeSpace; }, 1000};
    AssetBundleLoaderSettings Settings{.EnableRemoteBundles = true, .DownloadTimeout = 0.2f};
    std::unique_ptr<AssetBundleLoader> Loader;
    std::vector<std::string> Heard;

    void SetUp() override {
        BundlesGame::SetUp();
        for (const char* name : {"pans", "pots", "cups"}) Server.Add(name, TextBundle(name, Text(name)));
        Info.Tags.Set("pans", "kitchen");
        Info.Tags.Set("pots", "kitchen");
        Info.Tags.Set("cups", "bar");
        EventManager::Subscribe<Loading_Started>(this, &AssetBundleLoaderTest::OnStarted);
        EventManager::Subscribe<Loading_TagFinish>(this, &AssetBundleLoaderTest::OnTag);
        EventManager::Subscribe<Loading_BundleProgressChange>(this, &AssetBundleLoaderTest::OnProgress);
        EventManager::Subscribe<Loading_BundleFinish>(this, &AssetBundleLoaderTest::OnBundle);
        Restart();
    }
    // The old loader goes before the bundles are unloaded and before its successor exists, so two
    // loaders never work on the same folder. Changes to Info and Cdn reach a running loader too,
    // and some tests make them without a restart.
    void Restart() {
        Loader.reset();
        Holder.UnloadBundles();
        Loader =
            std::make_unique<AssetBundleLoader>(Settings, Info, Cdn, Request, Holder, Space, BundlesType::HD);
    }

    void OnStarted(const Loading_Started& e) { Heard.push_back("start " + e.Tags[0]); }
    // The error is appended without a space, so success leaves the bare name, as in "tag kitchen",
    // and a failure reads like "end pansAll requests...".
    void OnTag(const Loading_TagFinish& e) { Heard.push_back("tag " + e.Tag + e.Error); }
    void OnBundle(const Loading_BundleFinish& e) { Heard.push_back("end " + e.BundleName + e.Error); }
    void OnProgress(const Loading_BundleProgressChange& e) {
        Heard.push_back(e.BundleName + " " + Engine::ToText(e.Progress));
    }

    // The padding makes a bundle long enough to be cut after 3000 bytes or damaged at byte 4000.
    static std::string Text(const std::string& name) { return name + std::string(5000, '.'); }

    std::string Get(const std::string& name) { return Wait(Loader->DownloadBundle(name)); }
    // The bundle must be open in Holder, as the result of Find is used unchecked.
    std::string TextIn(const std::string& name) {
        auto text = Holder.Find(name)->LoadAsset<Engine::TextAsset>(name);
        return text ? std::string(text->Text()) : "";
    }
};

TEST_F(AssetBundleLoaderTest, ABundleIsDownloadedOnceAndFoundAgainAfterARestart) {
    EXPECT_FALSE(Loader->IsBundleDownloaded("pans"));
    auto first = Loader->DownloadBundle("pans", DownloadingOpts::Background());
    // Passing true counts foreground downloads only, so the background one doesn't show until the
    // second call joins it. Both calls share one request and one result.
    EXPECT_EQ(Loader->GetDownloadingBundleCount(true), 0);
    auto second = Loader->DownloadBundle("pans");  // brings the running download to the foreground
    EXPECT_EQ(Loader->GetDownloadingBundleCount(true), 1);
    EXPECT_EQ(Wait(first), "");
    EXPECT_EQ(second.Result(), first.Result());
    EXPECT_EQ(TextIn("pans"), Text("pans"));
    EXPECT_THAT(Heard, ElementsAre("pans 0", "pans 1", "end pans"));
    EXPECT_FALSE(Loader->IsBundleCurrentDownloading("pans"));

    // When the bundle is open already, a download in the background fires no events.
    Heard.clear();
    EXPECT_EQ(Wait(Loader->DownloadBundle("pans", DownloadingOpts::Background())), "");
    EXPECT_THAT(Heard, IsEmpty());
    EXPECT_EQ(Get("pans"), "");
    EXPECT_THAT(Heard, ElementsAre("pans 1", "end pans"));

    Restart();
    // Answered before the new loader has been asked to download anything, so the saved list and
    // file are enough.
    EXPECT_TRUE(Loader->IsBundleDownloaded("pans"));
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(Server.CountOf("pans"), 1);
    EXPECT_EQ(Server.CountOf("bundles.xml"), 2);  // asked for after every start

    // A new version on the server is downloaded.
    Server.Add("pans", TextBundle("pans", "better"));
    Restart();
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(TextIn("pans"), "better");
}

TEST_F(AssetBundleLoaderTest, FailuresAreTriedAgainOnEveryServer) {
    struct Case {
        const char* What;
        TestServer::Answer Answer;
    };
    const Case cases[] = {
        {"an error", {.Status = 500}},
        {"cut off", {.Body = Server.Files["pans"], .CutAfter = 3000}},
        {"wrong bytes", {.Body = "<html>Welcome to our hotel</html>"}},
        {"a byte is damaged", {.Body = std::string(Server.Files["pans"]).replace(4000, 1, "!")}},
    };
    int asked = 0;
    for (const Case& each : cases) {
        std::atomic<int> failures = 3;  // the first request and both retries fail
        // Status 0 lets the server answer as usual. The path is compared first, so a request for
        // the list doesn't use up one of the three failures.
        Server.Trouble = [&](const TestServer::Request& request) {
            return request.Path == "/cdn/pans" && failures-- > 0 ? each.Answer
                                                                 : TestServer::Answer{.Status = 0};
        };
        EXPECT_THAT(Get("pans"), StartsWith("All requests to 'pans' (last base url: '")) << each.What;
        EXPECT_EQ(Server.CountOf("pans"), asked += 3) << each.What;
        EXPECT_FALSE(Loader->IsBundleDownloaded("pans")) << each.What;
        EXPECT_THAT(Heard.back(), StartsWith("end pansAll requests"));
    }
    // The last handler refers to variables of the loop, so it has to go before the next request.
    Server.Trouble = {};
    EXPECT_EQ(Get("pans"), "");

    // The second server is asked before the first one is asked again.
    BundleServer mirror;
    mirror.Add("pots", Server.Files["pots"]);
    Cdn.Servers.push_back(mirror.Url());
    Server.Trouble = [&](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == "/cdn/pots" ? 503 : 0};
    };
    // One request to each server: the 503 of the first sends the loader on to the second, not into
    // a retry.
    EXPECT_EQ(Get("pots"), "");
    EXPECT_EQ(Server.CountOf("pots"), 1);
    EXPECT_EQ(mirror.CountOf("pots"), 1);
}

TEST_F(AssetBundleLoaderTest, ASilentServerIsGivenUpAtOnce) {
    // Sends 2000 bytes and then nothing more, so the download runs into the timeout of 0.2
    // seconds. Unlike the failures above, which take three requests, this one is not tried again.
    Server.Trouble = [&](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == "/cdn/pans" ? 200 : 0,
                                  .Body = Server.Files["pans"],
                                  .CutAfter = 2000,
                                  .FallsSilent = true};
    };
    EXPECT_THAT(Get("pans"), HasSubstr("isNetworkError: True"));
    EXPECT_EQ(Server.CountOf("pans"), 1);
    Loader->DownloadBundle("pans");
    for (int i = 0; i < 5; ++i) Step();
    Loader.reset();  // in the middle of the download
    for (int i = 0; i < 5; ++i) Step();
    // Destroying the loader must also end its request, or the client would still be busy.
    EXPECT_FALSE(Engine::HttpClient::Current().Busy());
}

TEST_F(AssetBundleLoaderTest, TagsAreFetchedAsAWhole) {
    EXPECT_EQ(Wait(Loader->DownloadTag("kitchen")), "");
    EXPECT_THAT(Heard, testing::Contains("start kitchen"));
    EXPECT_EQ(Heard.back(), "tag kitchen");
    EXPECT_TRUE(Loader->IsTagDownloaded("kitchen") && Holder.Contains("pots"));

    Heard.clear();
    EXPECT_EQ(Wait(Loader->DownloadTags({"kitchen", "bar"})), "");
    EXPECT_EQ(Heard[0], "start kitchen");
    EXPECT_TRUE(Loader->IsTagDownloaded("bar"));

    Heard.clear();
    // A tag without bundles succeeds at once and fires just the finishing event.
    EXPECT_EQ(Wait(Loader->DownloadTag("of nothing")), "");
    EXPECT_THAT(Heard, ElementsAre("tag of nothing"));

    // The tag now names a bundle that the server's list lacks, so its size is unknown and no
    // request for it is made.
    Info.Tags.Set("forks", "drawer");
    EXPECT_EQ(Wait(Loader->DownloadTag("drawer")), "Tag size not found or incorrect: 'drawer'.");
    EXPECT_EQ(Get("forks"), "Bundle size not found: 'forks'.");
    EXPECT_EQ(Server.CountOf("forks"), 0);
}

TEST_F(AssetBundleLoaderTest, WhatIsOnTheDeviceNeedsNoRoom) {
    // The free space must exceed the bundle plus the reserve. Exactly 1000 + size is refused, and
    // one byte more is enough.
    FreeSpace = 1000 + Server.Files["pans"].size();
    EXPECT_THAT(Get("pans"), StartsWith("Not enough disk space: IsEnough: False, Needed: "));
    EXPECT_EQ(Server.CountOf("pans"), 0);
    FreeSpace++;
    EXPECT_EQ(Get("pans"), "");
    // FreeSpace is a plain number that downloads don't reduce, so there is still room for one
    // bundle of this size. The tag would fail if the pans were counted again.
    EXPECT_THAT(Wait(Loader->DownloadTag("kitchen")), "");  // of this tag only the pots are missing
    Restart();
    FreeSpace = 0;
    EXPECT_EQ(Wait(Loader->DownloadTag("kitchen")), "");
    EXPECT_EQ(Get("pans"), "");
}

TEST_F(AssetBundleLoaderTest, TheListOfBundlesSurvivesTroubleWithTheServer) {
    // The answer is captured by value because the handler is used after this helper has returned.
    auto answerListWith = [&](TestServer::Answer answer) {
        Server.Trouble = [answer](const TestServer::Request& request) {
            return request.Path == "/cdn/bundles.xml" ? answer : TestServer::Answer{.Status = 0};
        };
    };
    // Nothing has been saved on the device yet, so there is no list to fall back on.
    answerListWith({.Status = 500});
    EXPECT_THAT(Get("pans"), StartsWith("Downloading bundles xml error ("));
    std::atomic<int> failures = 2;  // the second retry succeeds
    Server.Trouble = [&](const TestServer::Request&) {
        return TestServer::Answer{.Status = failures-- > 0 ? 500 : 0};
    };
    EXPECT_EQ(Get("pans"), "");

    Restart();
    answerListWith({.Status = 500});  // the saved list is used
    EXPECT_EQ(Get("pots"), "");
    Restart();
    // Unlike an error 500, a 404 is taken as an answer, so the saved list doesn't stand in for it.
    // The file itself stays and serves again below.
    answerListWith({.Status = 404});  // the server has no list
    EXPECT_THAT(Get("cups"), StartsWith("Downloading bundles not found: '"));

    // Unusable answers leave the saved list as it is.
    for (const char* unusable : {"<html>", "<other version='1.2.6.5'/>", "<root version='1.2.6'/>",
                                 "<root version='1.2.6.5'><bundle name='cups'/></root>"}) {
        answerListWith({.Body = unusable});
        Restart();
        EXPECT_EQ(Get("pots"), "") << unusable;
        // The second restart reads the list from disk again, which would show if the unusable
        // answer had been written over it.
        Restart();
        EXPECT_TRUE(Loader->IsBundleDownloaded("pots")) << unusable;
    }
    Engine::FileSystem::Current().Delete(Folder / "bundles.xml");
    Restart();
    EXPECT_THAT(Get("cups"), StartsWith("Downloading bundles xml error ("));
    answerListWith({.Status = 0});
    // A folder of this name keeps the list from being saved.
    Engine::FileSystem::Current().MakeFolder(Folder / "bundles.xml");
    // The list is used from memory, so failing to save it is logged but doesn't fail the download.
    EXPECT_EQ(Get("cups"), "");
    EXPECT_TRUE(Console.Has("Save bundles xml error"));
}

TEST_F(AssetBundleLoaderTest, ANetworkThatFallsSilentHoldsUpAPlayerOnce) {
    Settings.InfoTimeout = 1;
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(Get("pots"), "");
    Server.Trouble = [](const TestServer::Request&) {
        return TestServer::Answer{.Body = "?", .CutAfter = 0, .FallsSilent = true};
    };
    Restart();
    // Measures real time, since the wait comes from the network and not from game time.
    auto secondsFor = [&](const char* name) {
        auto start = std::chrono::steady_clock::now();
        EXPECT_EQ(Get(name), "");
        return std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count();
    };
    const int asked = Server.CountOf("bundles.xml");
    // The first bundle waits out the InfoTimeout of 1 second before the saved list is used. The
    // second must not wait again, and the list is requested once for both.
    EXPECT_GT(secondsFor("pans"), 0.9f);
    EXPECT_LT(secondsFor("pots"), 0.5f);
    EXPECT_EQ(Server.CountOf("bundles.xml"), asked + 1);
}

TEST_F(AssetBundleLoaderTest, ContentThatChangesMeanwhileReachesARunningGame) {
    EXPECT_EQ(Get("cups"), "");
    // The loader already holds a list describing the old pans, so the new content can't match it.
    // The list is fetched a second time within the same run, which the count of 2 confirms.
    Server.Add("pans", TextBundle("pans", "better"));
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(TextIn("pans"), "better");
    EXPECT_EQ(Server.CountOf("bundles.xml"), 2);
    // Added after the last fetch of the list, so the loader can find it only by fetching the list
    // once more.
    Server.Add("forks", TextBundle("forks", "x"));
    EXPECT_EQ(Get("forks"), "");
    Restart();
    // The renewed list was saved as well, or the new file would not match it after a restart.
    EXPECT_TRUE(Loader->IsBundleDownloaded("pans"));
}

TEST_F(AssetBundleLoaderTest, ADamagedFileIsFetchedAgain) {
    EXPECT_EQ(Get("pans"), "");
    // A downloaded bundle lies in a folder with its name, in a file named after the hash of its
    // content.
    const std::string file = Folder / "bundles/pans/" + Engine::BundleHash::Of(Server.Files["pans"]).ToText();
    for (size_t at : {size_t(0), size_t(4000)}) {
        // An open bundle would be served from memory and the damage would go unnoticed. Byte 0
        // lies at the very start of the file and byte 4000 deep in its content, and either must
        // lead to a new download: 1 + 2 requests.
        Holder.UnloadBundles();
        Engine::FileSystem::Current().Write(file, std::string(Server.Files["pans"]).replace(at, 1, "!"));
        EXPECT_EQ(Get("pans"), "") << at;
        EXPECT_EQ(TextIn("pans"), Text("pans")) << at;
    }
    EXPECT_EQ(Server.CountOf("pans"), 3);
}

TEST_F(AssetBundleLoaderTest, WhatTheDeviceHasServesWhenTheNewestCannotBeHad) {
    Engine::FileSystem::Current().MakeFolder(Folder / "shipped");
    Server.WriteTo(Folder / "shipped");
    Info.ShippedFolder = Folder / "shipped";
    Restart();
    EXPECT_TRUE(Loader->IsBundleDownloaded("pots"));  // the bundle ships with the game
    EXPECT_EQ(Get("pots"), "");
    EXPECT_EQ(Server.CountOf("pots"), 0);

    Server.Add("pans", TextBundle("pans", "second"));
    Restart();
    EXPECT_EQ(Get("cups"), "");  // downloads the new list of bundles
    // With no room the second version of the pans can't be fetched, so the tag succeeds with what
    // the device has.
    FreeSpace = 0;
    EXPECT_EQ(Wait(Loader->DownloadTag("kitchen")), "");
    EXPECT_EQ(TextIn("pans"), Text("pans"));  // the shipped version
    FreeSpace = UINT64_MAX;
    Restart();
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(TextIn("pans"), "second");

    Server.Add("pans", TextBundle("pans", "third"));
    // The list is served and names the third version, but downloads fail. The loader falls back to
    // the second version, which was downloaded, and not to the older shipped one.
    Server.Trouble = [](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == "/cdn/bundles.xml" ? 0 : 500};
    };
    Restart();
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(TextIn("pans"), "second");
}

TEST_F(AssetBundleLoaderTest, ADamagedShippedFileIsPassedOverAndStays) {
    Engine::FileSystem& files = Engine::FileSystem::Current();
    files.MakeFolder(Folder / "shipped");
    Server.WriteTo(Folder / "shipped");
    Info.ShippedFolder = Folder / "shipped";
    const std::string damaged = std::string(Server.Files["pans"]).replace(0, 1, "!");
    files.Write(Folder / "shipped/pans", damaged);
    Server.Trouble = [](const TestServer::Request&) { return TestServer::Answer{.Status = 500}; };
    Restart();
    // The shipped file can't be opened and the server fails, so there is an error. The loader must
    // leave the shipped file alone, though it replaces damaged downloads.
    EXPECT_NE(Get("pans"), "");
    EXPECT_EQ(files.Read(Folder / "shipped/pans"), damaged);
    EXPECT_TRUE(Loader->HasAnyVersion("pans")) << "it may be readable the next time";
    Server.Trouble = {};
    // The first round downloads a good copy, and the second finds that copy on the device in spite
    // of the damaged shipped file.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(Get("pans"), "");
        EXPECT_EQ(TextIn("pans"), Text("pans"));
        Restart();
    }
    EXPECT_EQ(Server.CountOf("pans"), 4) << "three in vain, and one for all starts to come";
}

TEST_F(AssetBundleLoaderTest, AServerWithoutTheListIsAskedForItNowAndThen) {
    Settings.InfoRetryTime = 60;
    Server.Trouble = [](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == "/cdn/bundles.xml" ? 404 : 0};
    };
    Restart();
    for (const char* name : {"pans", "pots", "cups"})
        EXPECT_THAT(Get(name), StartsWith("Downloading bundles not found: '"));
    // The 404 is remembered, so three bundles cost one request. After the 60 seconds of
    // InfoRetryTime the list is asked for again.
    EXPECT_EQ(Server.CountOf("bundles.xml"), 1);
    Server.Trouble = {};
    Run(60);
    EXPECT_EQ(Get("pans"), "");
}

TEST_F(AssetBundleLoaderTest, WhatIsOpenFromTheStartIsRenewedForTheNextOne) {
    Engine::FileSystem::Current().MakeFolder(Folder / "shipped");
    Server.WriteTo(Folder / "shipped");
    Info.ShippedFolder = Folder / "shipped";
    // Opens the newest versions of all the names or, if that fails, the shipped ones, so that the
    // two sources are not mixed. The unknown third name must not get in the way of the others.
    auto start = [&] {
        Restart();
        const std::vector<std::string> names{"pans", "pots", "only in newer games"};
        if (!Loader->TryOpenNewest(names)) Loader->OpenShipped(names);
        return TextIn("pans") + TextIn("pots");
    };
    EXPECT_EQ(start(), Text("pans") + Text("pots"));

    Server.Add("pans", TextBundle("pans", "new"));
    Server.Add("pots", TextBundle("pots", "er"));
    // The device has neither the new list nor the new files yet, so this start opens the shipped
    // bundles again.
    EXPECT_EQ(start(), Text("pans") + Text("pots"));
    EXPECT_EQ(Get("cups"), "");  // downloads the new list of bundles
    while (!Server.CountOf("pots") || Engine::HttpClient::Current().Busy()) Step();
    // The transfers are over by now, and these steps give the loader time to finish with the
    // files.
    for (int i = 0; i < 50; ++i) Step();
    // The running game keeps the version it opened. The new texts "new" and "er" appear at the
    // next start.
    EXPECT_EQ(TextIn("pans"), Text("pans"));
    EXPECT_EQ(start(), "newer");

    // The new pans might not fit the old pots, so both are the shipped ones.
    Engine::FileSystem::Current().DeleteFolder(Folder / "bundles/pots");
    EXPECT_EQ(start(), Text("pans") + Text("pots"));

    // A newer game uses the bundles that ship with it.
    Server.Add("pans", TextBundle("pans", "newest"));
    Server.WriteTo(Folder / "shipped");
    // "newest" and "er" both come from the shipped folder, as the downloaded pots were deleted
    // above.
    EXPECT_EQ(start(), "newester");
}

TEST_F(AssetBundleLoaderTest, ShippedBundlesNeedNoServer) {
    Engine::FileSystem& files = Engine::FileSystem::Current();
    files.Write(Folder / "pans", TextBundle("pans", "shipped"));
    files.Write(Folder / "pots", "no bundle");
    // Bundles listed here are opened straight from their files, without the list from the server.
    // An unreadable file and a missing one give the same error.
    Info.Shipped = {{"pans", Folder / "pans"}, {"pots", Folder / "pots"}, {"cups", Folder / "nowhere"}};
    EXPECT_EQ(Get("pans"), "");
    EXPECT_EQ(TextIn("pans"), "shipped");
    EXPECT_EQ(Get("pots"), "Bundle 'pots' unknown streaming assets error.");
    EXPECT_EQ(Get("cups"), "Bundle 'cups' unknown streaming assets error.");
    EXPECT_EQ(Server.CountOf("bundles.xml"), 0);

    // A name becomes part of a path on the device, so names that are empty, climb to a parent
    // folder or contain a separator or colon are refused.
    for (const char* bad : {"", "..", "../save.json", "a\\b", "c:x", "/etc/passwd"})
        EXPECT_THAT(Get(bad), HasSubstr("is no name")) << bad;
}

TEST_F(AssetBundleLoaderTest, AnUpdateClearsOldVersionsOnce) {
    EXPECT_EQ(Get("pans"), "");
    std::string folder = Folder / "bundles/pans/";
    Engine::FileSystem& files = Engine::FileSystem::Current();
    auto visit = [&] {
        // Puts a file beside the current version to stand for an old one. It is written before the
        // restart because clearing belongs to the new start.
        files.Write(folder + std::string(32, '1'), "old");
        Restart();
        EXPECT_EQ(Get("pans"), "");
        return files.Exists(folder + std::string(32, '1'));
    };
    EXPECT_TRUE(visit());  // this version of the game has cleared its cache already
    // Pretends that another version of the game cleared the cache last. The old file then goes,
    // while the current one stays and needs no second download.
    ProjectContextResolver::DeviceStorage().SetString(CacheCleanUtility::VersionKey, "1.0.0.0");
    EXPECT_FALSE(visit());
    EXPECT_EQ(Server.CountOf("pans"), 1);
}

}  // namespace
