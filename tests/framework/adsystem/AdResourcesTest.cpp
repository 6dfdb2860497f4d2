/*
 * Checks how the module fetches its config and the files of its adverts, keeps them in a cache
 * folder, tries again after failures and does without a server. Most tests answer requests from a
 * table of names and bodies or from a function of their own, let time pass, and then look at the
 * requests made, the cached files and the debug info. One test uses a real HTTP client and a local
 * server instead. The config comes first, since it names the files to download.
 */
#include <gmock/gmock.h>

#include "framework/utils/EncodingUtils.h"
#include "tests/framework/adsystem/AdSystemGame.h"
#include "tests/support/TestServer.h"

using namespace Tarvik;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float Hour = 3600;

struct AdResourcesTest : AdSystemGame {
    std::string Version() { return Ads->CollectDebugInfo().ConfigVersion; }
    int ConfigRequests() const {
        // Both iterators have to come from the same vector, hence the local one.
        const std::vector<std::string> requested = Requested();
        return static_cast<int>(std::count(requested.begin(), requested.end(), "adconfig.json"));
    }
    std::string StateOfFile() {
        // Looks only at the first file of the first advert. With no adverts, at() throws instead
        // of reading past the end.
        const auto file = Ads->CollectDebugInfo().AdUnits.at(0).Resources.at(0);
        return file.IsDownloaded.value_or(false) ? "ready" : file.RequestState;
    }
};

constexpr const char* OnePicture = R"({"Version": "web", "Interstitials": [{"Id": "a", "Image": "a.png"}]})";

TEST_F(AdResourcesTest, AnUnchangedConfigIsNotSentAgain) {
    std::vector<std::string> tags;
    Http.Answer = [&](Engine::HttpCall& call) -> std::optional<Engine::HttpAnswer> {
        // The value of the first header is taken as the ETag that the module sends back; a request
        // without headers is noted as "". The answer 304 has no body, so the module must then use
        // its saved copy.
        tags.emplace_back(call.Request.Headers.empty() ? "" : call.Request.Headers[0].Value);
        if (tags.back() == "\"7\"") return Engine::HttpAnswer{.Status = 304};
        return Engine::HttpAnswer{
            .Status = 200, .Body = R"({"Version": "web"})", .Headers = {{"ETag", "\"7\""}}};
    };
    Start(R"({"Version": "shipped"})");
    EXPECT_EQ(Version(), "shipped");
    Wait(1);
    EXPECT_EQ(Version(), "web");
    Restart();
    // The saved copy is not used before the server has confirmed it, so the shipped config is in
    // force until the 304 arrives.
    EXPECT_EQ(Version(), "shipped");
    Wait(1);
    EXPECT_EQ(Version(), "web");
    EXPECT_EQ(Ads->CollectDebugInfo().ConfigType, "remote");
    EXPECT_EQ(Ads->CollectDebugInfo().FallbackConfigVersion, "shipped");

    // If the saved config is damaged, it is downloaded again.
    const std::string file = Folder / "AdSystem/state.json";
    // The two copies fail at different steps: "?" is no Base64, while the other decodes well but
    // holds an unfinished JSON text.
    for (const std::string& copy : {std::string("?"), EncodingUtils::StringToBase64("{")}) {
        Expected = {"failed to get cached config text", "failed to parse config"};
        Engine::FileSystem::Current().Write(file,
                                            R"({"ConfigETagHash":"\"7\"","ConfigBase64":")" + copy + "\"}");
        tags.clear();
        Restart();
        Wait(1);
        EXPECT_EQ(Version(), "shipped");
        Wait(Hour / 4 + 2);
        EXPECT_EQ(Version(), "web");
        // The first request still sends the tag and gets a 304 that helps nobody, as the copy
        // can't be read. A quarter of an hour later the module asks without a tag and gets the
        // whole config.
        EXPECT_THAT(tags, ElementsAre("\"7\"", ""));
    }
}

TEST_F(AdResourcesTest, AConfigThatFailsLeavesTheOneInForce) {
    struct Case {
        Engine::HttpAnswer Answer;
        float Pause;  // seconds before the next request
    };
    Expected = {"failed to download remote config", "failed to parse config"};
    // A 404 is asked again after an hour, the other failures after a quarter of one. An empty body
    // and one of the wrong form count as failures even with status 200.
    for (const Case& each :
         {Case{{.Status = 404, .HttpError = true}, Hour}, Case{{.Status = 500, .HttpError = true}, Hour / 4},
          Case{{.ConnectionError = true}, Hour / 4}, Case{{.Status = 200, .Body = ""}, Hour / 4},
          Case{{.Status = 200, .Body = R"({"Interstitials": 3})"}, Hour / 4}}) {
        Http.Answer = [&](Engine::HttpCall&) { return each.Answer; };
        Http.Calls.clear();
        Start(R"({"Version": "shipped"})");
        // Looks 5 s before the pause ends and 5 s after it, so a request that comes too early is
        // caught as well as one that never comes.
        Wait(each.Pause - 5);
        EXPECT_EQ(ConfigRequests(), 1) << each.Answer.Status << each.Answer.Body;
        Wait(10);
        EXPECT_EQ(ConfigRequests(), 2) << each.Answer.Status << each.Answer.Body;
        EXPECT_EQ(Version(), "shipped");
        EXPECT_EQ(Ads->CollectDebugInfo().ConfigType, "local");
    }
}

TEST_F(AdResourcesTest, FilesAreDownloadedOnceAndKept) {
    AddEmbeddedPicture();
    // film.ogv and a.png are each named by two adverts but may be requested only once.
    Web = {{"a.png", Picture(100, 100)}, {"film.ogv", "film"}, {"house.ogv", "film"}, {"adconfig.json", R"({
        "Interstitials": [{"Id": "a", "Image": "a.png", "Video": "film.ogv"},
                          {"Id": "b", "Image": "house.png", "Video": "house.ogv"}],
        "RewardedVideos": [{"Id": "c", "Video": "film.ogv", "AppIcon": "a.png"}]})"}};
    Engine::FileSystem::Current().MakeFolder(Folder / "AdSystem/Cache");
    // Leftovers from before the start: no advert names old.png, and a.png.tmp is not a finished
    // file. Neither may remain in the cache.
    for (const char* name : {"old.png", "a.png.tmp"}) Engine::FileSystem::Current().Write(InCache(name), "?");
    Start();
    Wait(5);
    // All files of the adverts are downloaded, except for house.png, which ships with the game.
    EXPECT_THAT(Requested(), ElementsAre("adconfig.json", "a.png", "film.ogv", "house.ogv"));
    EXPECT_THAT(CachedFiles(), ElementsAre("a.png", "film.ogv", "house.ogv"));
    ASSERT_TRUE(Ads->TryShowRewardedVideo("chest", false, {}));
    EXPECT_EQ(Window().Unit->VideoUrl, InCache("film.ogv"));
    EXPECT_EQ(Window().Unit->AppIcon->Size.X, 100);

    Http.Calls.clear();
    Restart();
    Wait(5);
    // After a restart only the config is asked for again; the files come from the cache.
    EXPECT_THAT(Requested(), ElementsAre("adconfig.json"));
}

TEST_F(AdResourcesTest, ABrokenDownloadCostsOnlyThatAdvertAndIsTriedAgain) {
    const std::string good = Picture(100, 100);
    const auto answer = [](std::string body, std::string length) {
        return Engine::HttpAnswer{
            .Status = 200, .Body = std::move(body), .Headers = {{"Content-Length", std::move(length)}}};
    };
    auto whole = [&](const std::string& body) { return answer(body, Engine::ToText(body.size())); };
    const std::string invalid = "Invalid downloaded file";
    // A good picture is refused if its Content-Length is missing or differs from its size. A
    // fitting length does not help a body that is empty, is no picture or measures 99 by 400,
    // while 100 by 100 is accepted.
    const std::pair<Engine::HttpAnswer, std::string> cases[] = {
        {{.Status = 200, .Body = good}, invalid},  // without a Content-Length
        {answer(good, "99999"), invalid},
        {whole(""), invalid},
        {whole("no picture"), invalid},
        {whole(Picture(99, 400)), invalid},
        {{.ConnectionError = true}, "Response: -1 (network error: True, http error: False)"},
        {{.Status = 503, .HttpError = true}, "Response: 503 (network error: False, http error: True)"},
    };
    Expected = {"AdSystemResourceManager."};
    for (const auto& [broken, failure] : cases) {
        bool isBroken = true;
        Http.Answer = [&](Engine::HttpCall& call) -> std::optional<Engine::HttpAnswer> {
            if (call.Request.Url.ends_with(".json")) return whole(OnePicture);
            return isBroken ? broken : whole(good);
        };
        Start();
        Wait(3);
        EXPECT_EQ(StateOfFile(), failure);
        EXPECT_FALSE(Engine::FileSystem::Current().Exists(InCache("a.png"))) << failure;
        isBroken = false;
        // 173 s after the start the failure must still stand, and by 188 s the second attempt must
        // have succeeded. The retry therefore falls about three minutes after the failure.
        Wait(170);
        EXPECT_EQ(StateOfFile(), failure) << "it is too early";
        Wait(15);
        EXPECT_EQ(StateOfFile(), "ready");
        // Removes the picture and the saved state, so that the next case has to download again.
        Engine::FileSystem::Current().DeleteFolder(Folder / "AdSystem");
    }
}

TEST_F(AdResourcesTest, APictureThatComesBackIsCheckedAgain) {
    const std::string good = Picture(100, 100);
    Expected = {"AdSystemResourceManager."};
    // The picture is first good, then no longer named by the config, then named again but with a
    // broken body. That body has the same length, so only a look at the content can tell; the
    // earlier success must not count.
    for (const auto& [config, picture] : {std::pair(OnePicture, good), std::pair("{}", good),
                                          std::pair(OnePicture, std::string(good.size(), '?'))}) {
        Web = {{"adconfig.json", config}, {"a.png", picture}};
        // Only the first round starts the module. It runs on through the others, each of which
        // waits long enough for the config to be fetched again.
        if (!Ads) Start();
        Wait(Hour + 5);
    }
    EXPECT_THAT(CachedFiles(), IsEmpty());
    EXPECT_EQ(StateOfFile(), "Invalid downloaded file");
}

TEST_F(AdResourcesTest, WhatIsHereIsReadyAlsoWhenTheServerIsGone) {
    AddEmbeddedPicture();
    bool isGone = false;
    Builder.Remote.UrlCallback = [&] { return isGone ? "" : "http://web/ads"; };
    // serve copies the old answer function before the new one takes its place; otherwise the
    // function would call itself. The address is gone from the first request on, so the config
    // still arrives but no file can follow.
    Http.Answer = [&, serve = Http.Answer](Engine::HttpCall& call) {
        isGone = true;
        return serve(call);
    };
    Expected = {"failed to load video clip"};
    Web["adconfig.json"] = R"({"Interstitials": [{"Id": "a", "Image": "a.png", "Video": "a.ogv"},
                                                 {"Id": "b", "Image": "house.png", "Video": "b.ogv"}]})";
    Start();
    Wait(5);
    ASSERT_TRUE(Ads->TryShowInterstitial("level", false));
    // The picture of a can't be fetched. That of b ships with the game, and its missing video does
    // not hold the advert back.
    EXPECT_EQ(Window().Unit->Id, "b");
}

TEST_F(AdResourcesTest, ADownloadThatBreaksOffIsBegunAgain) {
    // Atomic because nothing in the loop below drives the server, so its handler may count on
    // another thread.
    std::atomic<int> attempts = 0;
    TestServer server([&](const TestServer::Request& request) -> TestServer::Answer {
        if (request.Path == "/ads/adconfig.json")
            return {.Body = R"({"Interstitials": [{"Id": "a", "Image": "new burger.png"}]})"};
        if (request.Path != "/ads/new%20burger.png") return {.Status = 404};
        // The first download is cut after 40 bytes; from the second on attempts is no longer 0 and
        // the whole body is sent. The space in the name has to arrive as %20.
        return {.Body = Picture(100, 100), .CutAfter = attempts++ ? SIZE_MAX : 40};
    });
    Engine::CurlHttpClient network;
    Builder.Remote.UrlCallback = [&] { return server.Url("/ads"); };
    Builder.Remote.RemoteResourceFailRetryInterval = TimeDelta::FromSec(1);
    Expected = {"failed to download remote resource"};
    Start();
    // The 1 s pause before the retry passes in game time, 0.01 s a round, while the sleep gives
    // the real network time to work. The bound ends the loop if the file never comes.
    for (int i = 0; i < 5000 && CachedFiles().empty(); ++i) {
        Game.Frame(0.01f);
        network.Pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(attempts, 2);
    EXPECT_EQ(StateOfFile(), "ready");
    Ads = nullptr;  // ends before `server` and `network`, which it uses
}

TEST_F(AdResourcesTest, NamesFromTheWebStayInTheirFolder) {
    const std::string save = Folder / "save.json", above = Folder.Path + "/../above.png";
    Engine::FileSystem::Current().Write(save, "all that the player has");
    // The server has files under the plain names too. If the module cut a path down to its last
    // part and asked for that, the list of requests would show it.
    Web = {{"save.json", "gone"}, {"above.png", Picture(100, 100)}, {"a.png", Picture(100, 100)}};
    Web["adconfig.json"] = R"({"Interstitials": [
        {"Id": "a", "Image": "../../save.json", "Video": "..\\..\\save.json", "AppIcon": "../../../above.png"},
        {"Id": "b", "Image": ".."}, {"Id": "c", "Image": ")" +
                           save + R"("}, {"Id": "d", "Image": "a.png"}]})";
    Expected = {"no plain file name"};
    Start();
    Wait(5);
    EXPECT_THAT(Requested(), ElementsAre("adconfig.json", "a.png"));
    EXPECT_TRUE(Ads->TryShowInterstitial("level", true));
    EXPECT_EQ(Engine::FileSystem::Current().Read(save), "all that the player has");
    EXPECT_FALSE(Engine::FileSystem::Current().Exists(above));
}

TEST_F(AdResourcesTest, DownloadsGoOnWhenTheNetworkComesBack) {
    Web = {{"adconfig.json", OnePicture}, {"a.png", Picture(100, 100)}};
    Start();
    GoOffline();
    Wait(5);
    EXPECT_THAT(Requested(), IsEmpty());
    GoOffline(false);
    // Two seconds after the return there must be no request yet; after six the config and then the
    // picture must both have come.
    Wait(2);
    EXPECT_THAT(Requested(), IsEmpty());  // downloads wait some seconds once the network has come back
    Wait(4);
    EXPECT_EQ(StateOfFile(), "ready");
}

TEST_F(AdResourcesTest, AnAnswerThatNobodyWaitsForChangesNothing) {
    Web = {{"adconfig.json", OnePicture}, {"a.png", Picture(100, 100)}};
    const auto serve = Http.Answer;
    const char* slow = ".json";
    Http.Answer = [&](Engine::HttpCall& call) {
        // An empty answer leaves the call open. Once the module has aborted it, the call is
        // answered after all, and that late answer must have no effect.
        return call.Request.Url.ends_with(slow) && !call.IsAborted ? std::nullopt : serve(call);
    };
    Start(R"({"Version": "shipped"})");
    // In the first round the config hangs when the module is destroyed, in the second the picture.
    // The ending ".none" matches nothing, so after the last Init everything arrives.
    for (const char* next : {".png", ".none"}) {
        Wait(2);
        Ads->Destroy();
        Wait(2);
        // The wait before this gives the late answer time to arrive; it must not leave a file in
        // the cache.
        EXPECT_THAT(CachedFiles(), IsEmpty());
        slow = next;
        Ads->Init();
        EXPECT_EQ(Version(), "shipped");
    }
    Wait(3);
    EXPECT_EQ(StateOfFile(), "ready");
}

TEST_F(AdResourcesTest, WithoutAnAddressOnlyShippedAdvertsAreShown) {
    AddEmbeddedPicture();
    Expected = {"Tarvik.AdSystem: Remote.UrlCallback is required, provide it"};
    // A missing callback and one that returns an empty text must come to the same: no request at
    // all, and the advert with the shipped picture is still shown.
    for (const auto& url :
         {std::function<std::string()>(), std::function<std::string()>([] { return ""; })}) {
        Builder.Remote.UrlCallback = url;
        Start(R"({"Interstitials": [{"Id": "a", "Image": "house.png"}]})");
        Wait(5);
        EXPECT_TRUE(Ads->TryShowInterstitial("level", true));
    }
    EXPECT_THAT(Requested(), IsEmpty());
}

}  // namespace
