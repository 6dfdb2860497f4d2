/*
 * Downloads bundles from a local test server and checks which ones are fetched, what a caller is
 * told on failure and when loaded things are let go. The first fixture publishes five bundles and
 * a manifest, then drives a loader by stepping the game until a promise settles. Tests change the
 * server's files or answers between downloads, and a restart gives a fresh loader over the same
 * folder, so stored bundles remain. The second fixture opens bundles straight from files and
 * checks sharing and lookup by name without a server.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/platform/Files.h"
#include "engine/text/Text.h"
#include "framework/bundles/BatchBundlesLoader.h"
#include "framework/bundles/DependentAssetBundleLoader.h"
#include "framework/bundles/SharedAsset.h"
#include "tests/support/BundleServer.h"
#include "tests/support/Expect.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;
using testing::StartsWith;

namespace {

// "soup" needs "pans" and "water", "tea" needs "water" and "cups"; "pans" and "soup" need each other.
struct BundlesLoaderTest : BundlesGame {
    DiskSpaceResolver Space{[this] { return FreeSpace; }, 0};
    std::unique_ptr<IBundlesLoader> Loader;

    void SetUp() override {
        BundlesGame::SetUp();
        for (const char* name : {"soup", "tea", "pans", "cups", "water"}) {
            Server.Add(name, TextBundle(name, std::string(1000, 'x')));
            // "soup" and "tea" get the tag "menu", so a download of that tag reaches the other
            // three bundles only through the manifest.
            Info.Tags.Set(name, name[0] == 's' || name[0] == 't' ? "menu" : "things");
        }
        WriteManifest({"water", "cups"});
        Restart();
    }
    // The manifest travels as a bundle called "HD", the type the loader is built with. Only the
    // needs of "tea" vary, so a test can publish a changed manifest later.
    void WriteManifest(std::vector<std::string> needsOfTea) {
        Engine::Manifest manifest(Engine::Manifest::FixedName);
        manifest.Set("soup", {"pans", "water"});
        manifest.Set("pans", {"soup"});
        manifest.Set("tea", std::move(needsOfTea));
        Engine::BundleFile file{"manifest.manifest", manifest.ToText()};
        Server.Add("HD", Engine::WriteBundle({&file, 1}));
    }
    void Restart() {
        // A plain assignment would build the new loader while the old one still exists. Resetting
        // first also means that no loader is left when its bundles are unloaded.
        Loader.reset();
        Holder.UnloadBundles();
        // Without retries a single 500 answer is enough to fail a download.
        AssetBundleLoaderSettings settings{.EnableRemoteBundles = true, .RetryAttempts = 0};
        Loader = std::make_unique<DependentAssetBundleLoader>(settings, Info, Cdn, Request, Holder, Space,
                                                              BundlesType::HD);
    }

    // Downloads that a test left running are stepped to their end before the members they use are
    // destroyed.
    void TearDown() override {
        while (Loader->IsDownloadingAnyBundles(false)) Step();
    }

    uint64_t SizeOf(const char* name) { return Server.Files[name].size(); }
};

TEST_F(BundlesLoaderTest, WhatABundleNeedsComesBeforeIt) {
    // `Wait` gives the error text, so an empty string means success.
    EXPECT_EQ(Wait(Loader->DownloadBundle("soup")), "");
    for (const char* name : {"pans", "water", "soup"}) EXPECT_EQ(Server.CountOf(name), 1) << name;
    EXPECT_EQ(Server.CountOf("cups"), 0);
    EXPECT_EQ(Wait(Loader->DownloadBundle("pans")), "");  // bundles may need each other

    // A bundle that several others need counts once in the size.
    EXPECT_EQ(Wait(Loader->DownloadTag("menu")), "");
    EXPECT_EQ(Loader->GetTagSize("menu", false),
              SizeOf("soup") + SizeOf("tea") + SizeOf("pans") + SizeOf("water") + SizeOf("cups"));
    // With `true` only what is still to be fetched counts, which is nothing once the tag has
    // arrived.
    EXPECT_EQ(Loader->GetTagSize("menu", true), 0u);

    // Unloading drops the bundle from memory but not from the disk.
    Loader->UnloadBundle("soup");
    EXPECT_TRUE(Loader->IsBundleDownloaded("soup"));

    // Downloading the changed "cups" also brings the new list of bundles, and the next download the new
    // manifest.
    Server.Add("sugar", TextBundle("sugar", "x"));
    WriteManifest({"sugar"});
    Server.Add("cups", TextBundle("cups", "new"));
    Loader->UnloadBundles();
    // With its folder gone, "cups" has to be fetched again instead of being taken from the device.
    Engine::FileSystem::Current().DeleteFolder(Folder / "bundles/cups");
    EXPECT_EQ(Wait(Loader->DownloadBundle("cups")), "");
    EXPECT_EQ(Wait(Loader->DownloadBundle("tea")), "");
    EXPECT_EQ(Server.CountOf("sugar"), 1);
}

TEST_F(BundlesLoaderTest, AFailureEndsOnlyWhatNeedsIt) {
    std::string broken;
    // `broken` is captured by reference, so assigning it moves the failure to another path. Status
    // 0 leaves the normal answer in place.
    Server.Trouble = [&](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == broken ? 500 : 0};
    };
    broken = "/cdn/HD";
    EXPECT_THAT(Wait(Loader->DownloadBundle("soup")), StartsWith("All requests to 'HD'"));
    broken = "/cdn/water";  // the manifest "HD" is requested again, and arrives
    EXPECT_THAT(Wait(Loader->DownloadBundle("soup")), StartsWith("All requests to 'water'"));
    // "soup" is not even requested once something it needs has failed.
    EXPECT_EQ(Server.CountOf("soup"), 0);

    std::string told;
    // The 7 must be overwritten by the callback. The 0 expected at the end says that the failure
    // was not about disk space.
    uint64_t lacking = 7;
    auto tell = [&](const std::string& error, uint64_t megabytes) { told = error, lacking = megabytes; };
    Loader->DownloadTagWithCallback("menu", tell);
    while (told.empty()) Step();
    EXPECT_THAT(told, StartsWith("All requests to 'water'"));
    EXPECT_EQ(lacking, 0u);
}

TEST_F(BundlesLoaderTest, ABatchIsOneDownload) {
    BatchBundlesLoader batch(*Loader, Space);
    EXPECT_EQ(Wait(batch.Download({})), "");
    EXPECT_FALSE(batch.IsDownloading());

    Engine::Promise<> running = batch.Download({"soup", "tea"});
    EXPECT_TRUE(batch.IsDownloading());
    // The refused call must not disturb the batch that is running, which still succeeds below.
    EXPECT_EQ(Wait(batch.Download({"cups"})), "Download already started!");
    // Half of one bundle out of two is 0.5 / 2 = 0.25. A name outside the batch leaves that figure
    // alone.
    EXPECT_EQ(batch.UpdateProgress({"soup", 0.5f}), 0.25f);
    EXPECT_EQ(batch.UpdateProgress({"somebody else's", 1}), 0.25f);
    EXPECT_EQ(Wait(running), "");
    EXPECT_FALSE(batch.IsDownloading());
    // Once the batch has ended the progress is 1, whatever is reported.
    EXPECT_EQ(batch.UpdateProgress({"soup", 0.5f}), 1);

    // Bundles that are on the device need no free space on the disk; others do.
    Restart();
    FreeSpace = 10;
    Server.Add("bread", TextBundle("bread", "x"));
    BatchBundlesLoader fresh(*Loader, Space);
    EXPECT_EQ(Wait(fresh.Download({"soup", "tea"})), "");
    Loader->UnloadBundles();
    // The stored "soup" is now outdated, and the free space is too small to fetch the new one.
    Server.Add("soup", TextBundle("soup", "new"));
    Restart();
    BatchBundlesLoader last(*Loader, Space);
    EXPECT_EQ(Wait(last.Download({"soup"})), "");  // an older version will do
    EXPECT_THAT(Wait(Loader->DownloadBundle("bread")), StartsWith("Not enough disk space"));
    EXPECT_THAT(Wait(last.Download({"bread"})), StartsWith("Not enough disk space"));
    EXPECT_FALSE(last.IsDownloading());
}

TEST_F(BundlesLoaderTest, AnAssetIsSharedUntilNobodyWantsIt) {
    struct Feature {
        SharedAsset<Engine::TextAsset> Recipe{"tea", "tea"}, Missing{"tea", "coffee"};
    };
    Server.Trouble = [&](const TestServer::Request& request) {
        return TestServer::Answer{.Status = request.Path == "/cdn/HD" ? 500 : 0};
    };
    auto feature = std::make_unique<Feature>();
    // A failed load must not stick: the same object loads successfully as soon as the server
    // recovers.
    EXPECT_NE(Wait(feature->Recipe.Load()), "");
    Server.Trouble = {};

    // Both loads start before either has finished and must end with the same asset. Until then
    // `TryGet` returns nothing rather than wait.
    auto first = feature->Recipe.Load(), second = feature->Recipe.Load();
    EXPECT_FALSE(feature->Recipe.TryGet());
    EXPECT_EQ(Wait(first), "");
    EXPECT_EQ(first.Result(), second.Result());
    EXPECT_EQ(feature->Recipe.TryGet(), first.Result());
    // While the asset is alive, `Load` returns a settled promise, so its result can be read
    // without a step.
    EXPECT_EQ(feature->Recipe.Load().Result(), first.Result());
    EXPECT_NE(Wait(feature->Missing.Load()), "");

    // These promises held the last references. `SharedAsset` itself doesn't keep the asset alive,
    // so freeing unused assets empties it.
    first = second = {};
    Engine::Assets::Current().FreeUnused();
    EXPECT_FALSE(feature->Recipe.TryGet());
    auto late = feature->Recipe.Load();
    feature.reset();
    EXPECT_EQ(Wait(late), "");  // the asset arrives although `feature` is gone
}

TEST_F(BundlesLoaderTest, AReleasedBatchLeavesTheNextOneAlone) {
    BatchBundlesLoader batch(*Loader, Space);
    Engine::Promise<> first = batch.Download({"soup"});
    // Without the release the next `Download` would be refused as already started.
    batch.Release();
    Server.Trouble = [&](const TestServer::Request& request) {
        // Only "tea" needs "cups", so the delay lets the second batch outlast the first.
        return TestServer::Answer{.Status = 0, .Delay = request.Path == "/cdn/cups" ? 0.1f : 0};
    };
    Engine::Promise<> second = batch.Download({"tea"});
    EXPECT_EQ(Wait(first), "");
    // The late end of the first download must not mark the batch as idle while the second one
    // runs.
    EXPECT_EQ(batch.IsDownloading(), second.IsPending());
    EXPECT_EQ(Wait(second), "");
    EXPECT_FALSE(batch.IsDownloading());
}

// ---- Held bundles

struct BundlesHolderTest : PlainGame {
    // "b.txt" comes before "a.txt" on purpose, so that file order and alphabetical order can be
    // told apart.
    std::unique_ptr<Engine::Bundle> Open(const std::string& name) {
        const Engine::BundleFile files[] = {{"b.txt", "two"},
                                            {"a.txt", "one"},
                                            {"Sign.template", "Sign\n  + Text text=Hello\n"},
                                            {"Wall.template", "Wall\n"}};
        Engine::FileSystem::Current().Write(Folder / name, Engine::WriteBundle(files));
        return std::make_unique<Engine::Bundle>(Folder / name);
    }
    template <class T>
    const auto& Result(const Engine::Promise<T>& promise) {
        // Two frames are enough for an asynchronous load to settle. `Result` throws if the load
        // has failed.
        Game.Frame(0.01f);
        Game.Frame(0.01f);
        return promise.Result();
    }
};

TEST_F(BundlesHolderTest, AllUsersShareAWrapperUntilNobodyIsLeft) {
    BundlesHolder holder(true);
    auto pans = holder.Hold("pans", Open("pans"));
    auto pots = holder.Hold("pots", Open("pots"));
    // A name that is already held gives back the existing wrapper, not one for the newly opened
    // bundle.
    EXPECT_EQ(holder.Hold("pans", Open("pans")), pans);
    EXPECT_EQ(holder.Find("pans"), pans);
    EXPECT_EQ(holder.Find("cups"), nullptr);

    // From here on the wrapper of "pans" owns that of "pots", which therefore outlives the test's
    // own pointer.
    pans->CustomHandle = pots;
    pots.reset();
    Game.Frame(1.1f);
    EXPECT_TRUE(holder.Contains("pots"));  // needed by the pans
    pans.reset();
    // "pots" loses its last user only when "pans" goes, so it may take a second round to
    // disappear.
    Game.Frame(1.1f);
    Game.Frame(1.1f);
    EXPECT_FALSE(holder.Contains("pots") || holder.Contains("pans"));
}

TEST_F(BundlesHolderTest, AssetsAndComponentsAreLoadedByName) {
    BundlesHolder holder(false);
    auto pans = holder.Hold("pans", Open("pans"));
    EXPECT_EQ(pans->LoadAsset<Engine::TextAsset>("a")->Text(), "one");
    EXPECT_EQ(pans->LoadAsset<Engine::TextAsset>("c"), nullptr);
    // A component is found through the template that carries it. "Wall" has no `Text`, so asking
    // for one there fails as if the asset were missing.
    EXPECT_EQ(pans->LoadAsset<Engine::Text>("Sign")->Owner().Name(), "Sign");
    EXPECT_EQ(Result(pans->LoadAssetAsync<Engine::TextAsset>("b"))->Text(), "two");
    auto missing = pans->LoadAssetAsync<Engine::Text>("Wall");
    ExpectError([&] { Result(missing); }, "Asset 'Wall' not found in asset bundle 'pans'.");

    // The result is copied while the temporary promise still exists, since `Result` returns a
    // reference.
    auto all = Result(pans->LoadAllAssetAsync<Engine::TextAsset>());
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]->Text(), "two");  // in the order of the bundle's files
    EXPECT_EQ(Result(pans->LoadAllAssetAsync<Engine::Text>()).size(), 1u);

    // Assets already handed out stay usable, but the wrapper loads nothing more.
    holder.UnloadBundles();
    EXPECT_EQ(all[0]->Text(), "two");
    EXPECT_EQ(pans->LoadAsset<Engine::TextAsset>("a"), nullptr);
}

}  // namespace
