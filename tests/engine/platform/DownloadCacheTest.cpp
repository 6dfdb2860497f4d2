/*
 * Checks the bundle cache on disk and the downloads that fill it, with files in memory and
 * scripted web answers. A download first looks in the cache for its name and hash, and asks the
 * web if nothing is there. What arrives is checked against the hash and stored through the file
 * queue. Calls are answered in `Http.Pump`, so a test sends, pumps and then looks at the result.
 * `Http.Calls` tells whether the web was asked at all.
 */
#include "engine/platform/DownloadCache.h"

#include <gtest/gtest.h>

#include <future>

#include "engine/platform/FileQueue.h"
#include "tests/support/Expect.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/ScriptedHttp.h"

using namespace Engine;

struct DownloadCacheTest : testing::Test {
    MemoryFiles Disk;
    // Does file work on the spot, so most tests need not wait for it.
    FileQueue Queue{FileQueue::Mode::AtOnce};
    DownloadCache Cache{Disk, "/data/bundles"};
    ScriptedHttp Http;
    const BundleHash One{0, 1}, Two{2, 0};
    // The cache should see this as "kitchen one": the last part of the path, decoded, without the
    // query. The dots and slash after the question mark must not count.
    const std::string Url = "http://a/1.2/HD/kitchen%20one?x=../y";
};

TEST_F(DownloadCacheTest, VersionsGoByNameAndHash) {
    Cache.Store(Url, One, "1");
    Cache.Store(Url, Two, "2");
    Cache.Store("http://a/other", One, "3");
    // Another server and folder, but the same name and hash, so it is the same bundle.
    EXPECT_TRUE(Cache.Has("https://mirror/kitchen%20one", One));
    EXPECT_FALSE(Cache.Has("http://a/other", Two));
    EXPECT_EQ(Disk.Read(Cache.PathOf(Url, Two)), "2");

    Cache.RemoveOthers("kitchen one", Two);
    EXPECT_FALSE(Cache.Has(Url, One));
    EXPECT_TRUE(Cache.Has(Url, Two));
    EXPECT_TRUE(Cache.Has("http://a/other", One));
    Cache.RemoveAll("kitchen one");
    EXPECT_FALSE(Cache.Has(Url, Two));
    // A name without any versions is no error.
    Cache.RemoveOthers("never seen", One);

    // These are names, not addresses, so nothing is decoded here and "a%20b" is refused for its
    // percent sign.
    for (const char* bad : {"", "..", "/etc", "a/../..", "a\\b", "c:", "a%20b", "a?b"}) {
        ExpectError([&] { Cache.RemoveAll(bad); }, "No bundle can have the name");
    }
    // Addresses are checked after decoding: %2e%2e becomes "..", and %2F becomes a slash that
    // would lead out of the cache folder.
    ExpectError([&] { Cache.Store("http://a/%2e%2e", One, "x"); }, "No bundle can have the name");
    ExpectError([&] { Cache.Store("http://a/..%2F..%2Fx", One, "x"); }, "No bundle can have the name");
}

TEST_F(DownloadCacheTest, ABundleIsFetchedOnceAndThenComesFromTheDisk) {
    Http.Answer = [](HttpCall&) { return HttpAnswer{.Status = 200, .Body = "bundle"}; };
    for (int round = 0; round < 2; round++) {
        BundleDownload download(Http, Cache, Url, BundleHash::Of("bundle"));
        download.Send();
        // The first round has to wait for the web; the second is done within Send, from the disk.
        EXPECT_EQ(download.IsDone(), round == 1);
        Http.Pump();
        ASSERT_TRUE(download.IsDone());
        EXPECT_EQ(download.Error(), "");
        EXPECT_EQ(download.Status(), 200);
        EXPECT_EQ(Disk.Read(download.Path()), "bundle");
    }
    EXPECT_EQ(Http.Calls.size(), 1u);

    // Without a hash the version can't be known, so the bundle is downloaded each time.
    for (int round = 0; round < 2; round++) {
        BundleDownload download(Http, Cache, Url, {});
        download.Send();
        Http.Pump();
        EXPECT_EQ(Disk.Read(download.Path()), "bundle");
        EXPECT_FALSE(Cache.Has(Url, {}));
    }
    // One call from the rounds with a hash and two from those without.
    EXPECT_EQ(Http.Calls.size(), 3u);
}

TEST_F(DownloadCacheTest, NobodyWaitsForTheDisk) {
    FileQueue slow(FileQueue::Mode::InBackground);
    std::promise<void> diskIsFree;
    // Holds up the queue until the promise is kept. `slow` is not passed to the download, which
    // has to wait for it all the same.
    slow.Add([&] { diskIsFree.get_future().wait(); });
    Http.Answer = [](HttpCall&) { return HttpAnswer{.Status = 200, .Body = "bundle"}; };
    BundleDownload download(Http, Cache, Url, BundleHash::Of("bundle"));
    download.Send();
    Http.Pump();
    EXPECT_FALSE(download.IsDone());
    diskIsFree.set_value();
    // Waits for the work in the background; without it the checks below could come too early.
    slow.Finish();
    EXPECT_TRUE(download.IsDone());
    EXPECT_EQ(Disk.Read(download.Path()), "bundle");
}

TEST_F(DownloadCacheTest, AFailedDownloadLeavesNothingBehind) {
    const BundleHash Right = BundleHash::Of("bundle");
    // Runs one download up to its answer and hands it over for checking. With `nullopt` the call
    // stays unanswered.
    auto fetch = [&](std::optional<HttpAnswer> answer) {
        Http.Answer = [answer](HttpCall&) { return answer; };
        auto download = std::make_unique<BundleDownload>(Http, Cache, Url, Right);
        download->Send();
        Http.Pump();
        return download;
    };
    auto missing = fetch(HttpAnswer{.Status = 404, .Error = "404 Not Found", .HttpError = true});
    EXPECT_TRUE(missing->IsDone() && missing->IsHttpError());
    EXPECT_EQ(missing->Error(), "404 Not Found");
    // A success status is not enough: an answer without a body fails, and so does a page whose
    // bytes don't match the hash.
    EXPECT_NE(fetch(HttpAnswer{.Status = 204})->Error(), "");
    EXPECT_NE(fetch(HttpAnswer{.Status = 200, .Body = "please log in"})->Error(), "");

    auto waiting = fetch(std::nullopt);
    EXPECT_FALSE(waiting->IsDone());
    waiting->Abort();
    Http.Pump();
    EXPECT_TRUE(waiting->IsDone() && waiting->IsConnectionError());

    // Dropping a download that still waits must end its call too.
    fetch(std::nullopt).reset();
    Http.Pump();
    EXPECT_FALSE(Http.Busy());

    // Less than the 6 bytes of the bundle, so storing fails after a good answer.
    Disk.Space = 3;
    auto full = fetch(HttpAnswer{.Status = 200, .Body = "bundle"});
    EXPECT_NE(full->Error().find("Disk full"), std::string::npos);
    EXPECT_EQ(full->Path(), "");
    EXPECT_FALSE(Cache.Has(Url, Right));
}

TEST(BundleHash, EveryByteCounts) {
    std::string bytes(100, 'a');
    BundleHash before = BundleHash::Of(bytes);
    EXPECT_TRUE(before.IsValid());
    // The first byte, one in the middle and the last. 100 is no multiple of 8 or 16, so a hash
    // working in such blocks must also take in the rest.
    for (size_t i : {0, 50, 99}) {
        std::string damaged = bytes;
        damaged[i] = 'b';
        EXPECT_FALSE(BundleHash::Of(damaged) == before) << i;
    }
    // An added zero byte counts as well, so the length matters. The string is built by count
    // because a literal would end at the zero.
    EXPECT_FALSE(BundleHash::Of(bytes + std::string(1, '\0')) == before);
}

TEST(BundleHash, OnlyWholeHashesAreValid) {
    const char* text = "0123456789abcdef00000000000000ff";
    EXPECT_EQ(BundleHash::Parse(text).ToText(), text);
    EXPECT_TRUE(BundleHash::Parse("0123456789ABCDEF00000000000000FF") == BundleHash::Parse(text));
    // A bad text gives an invalid hash instead of an error. The last one has the full 32
    // characters, but a sign is not a digit, even if number parsers accept it.
    for (const char* bad : {"", "00000000000000000000000000000000", "123", "0123456789abcdef00000000000000fg",
                            "-123456789abcdef00000000000000ff"}) {
        EXPECT_FALSE(BundleHash::Parse(bad).IsValid()) << bad;
    }
}
