/*
 * Follows asset bundles from the shipped folder or a server to the scenes, kitchens and pictures
 * that use them. Each test begins with Start, which writes a small set of shipped bundles into a
 * temporary folder, and most go on to StartState, which opens them and creates the game state. Web
 * answers are scripted between the two where a test needs them. Every made bundle carries a text
 * with its origin, so a test can tell a shipped copy from a fetched one. The tests also cover
 * failures: no network, useless lists, missing bundles and damaged pictures.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/TextAsset.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/ui/Image.h"
#include "game/app/LoadingBundlesComposer.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/bundles/CdnImageLoader.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/bundles/PrefabsController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionUtility.h"
#include "tests/support/Expect.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using testing::UnorderedElementsAre;

namespace {

// The bundle list that ships with the game. Bundles are found by the scenes they hold, by tag or
// by name, so changing a row also changes the lists that the tests below expect. Not every bundle
// named here has a file in the shipped folder.
constexpr const char* Config = R"(<root>
    <bundle name="Configs" tag="embedded" in_build="true"/>
    <bundle name="common" tag="embedded" in_build="true"/>
    <bundle name="odd%20one" tag="embedded"/>
    <bundle name="start" tag="start" in_build="true"><scene value="Start"/><scene value="Start_Loading"/></bundle>
    <bundle name="rooms" tag="rooms"><scene value="Room_Common"/><scene value="Room_Loading"/></bundle>
    <bundle name="daybreak" tag="first"><scene value="Room_Daybreak"/></bundle>
    <bundle name="daybreak_kitchen"><scene value="Kitchen_Daybreak"/></bundle>
    <bundle name="garden" tag="first"/>
    <bundle name="kitchens"><scene value="Kitchen_Common"/><scene value="Kitchen_Loading"/></bundle>
    <bundle name="hints" tag="tutorials_daybreak"/>
    <bundle name="grandma" tag="dialogscharacters_common"/>
</root>)";

// The members are destroyed in reverse order, so the folder is removed only after the runtime that
// works in it is gone.
struct BundlesTest : testing::Test {
    TempFolder Folder;
    std::string Server;
    std::unique_ptr<Engine::Runtime> Game;
    Engine::ConsoleCapture Console;

    // Player data and shipped files get separate folders, so a test can fill either. An empty
    // server address stands for a game without a server.
    void Start(const std::string& server = "") {
        Game = std::make_unique<Engine::Runtime>(Engine::RuntimeOptions{.Headless = true,
                                                                        .DataFolder = Folder / "player",
                                                                        .AssetsFolder = Folder / "shipped",
                                                                        .Server = server});
        Engine::Device::Current().IsEditor = false;
        std::string folder = Folder / "shipped/bundles/HD/";
        Engine::FileSystem& files = Engine::FileSystem::Current();
        files.MakeFolder(folder);
        for (const char* name : {"common", "start", "kitchens_common", "kitchens_daybreak_prefabs"})
            files.Write(folder + name, MakeBundle(name, "shipped"));
        // The manifest lies in a bundle that is named after its quality folder, hence HD twice in
        // the path.
        files.Write(folder + "HD", MakeManifest());
        const Engine::BundleFile configs[] = {
            {"Configs/Main/BundleConfig.xml", Config},
            {"Configs/Main/DefsConfig.xml", "<root><restaurant name='Daybreak'/></root>"}};
        files.Write(folder + "Configs", Engine::WriteBundle(configs));
    }
    // The shipped bundles hold the configs, so they are opened before the state that is built from
    // them. Anything a test wants the start to see, such as saved lists or web answers, must be in
    // place before this call.
    void StartState() {
        BrothwickContext::Instance().OpenShippedBundles("Start");
        GameState::TryCreate();
    }

    // The origin text tells apart two bundles of the same name. The template has a single image,
    // so counting images counts the bundles they came from.
    static std::string MakeBundle(const std::string& name, const std::string& origin) {
        const Engine::BundleFile files[] = {{name + "_origin.txt", origin},
                                            {name + "_thing.template", name + "  + Image\n"}};
        return Engine::WriteBundle(files);
    }
    // Says that "start" depends on "common", which is why both of them ship.
    static std::string MakeManifest() {
        Engine::Manifest manifest(Engine::Manifest::FixedName);
        manifest.Set("start", {"common"});
        Engine::BundleFile file{"manifest.manifest", manifest.ToText()};
        return Engine::WriteBundle({&file, 1});
    }

    // Size and hash are worked out from the very bytes given, so a list made here matches its
    // bundles. Changing a bundle afterwards calls for a new list.
    static std::string MakeList(const std::map<std::string, std::string>& bundles) {
        std::string list = "<root version='1.2.6.5'>";
        for (const auto& [name, bytes] : bundles)
            list += Engine::Format("<bundle name='{0}' size='{1}' hash='{2}'/>", name, bytes.size(),
                                   Engine::BundleHash::Of(bytes).ToText());
        return list + "</root>";
    }

    // Drives web requests and frames by hand, as nothing else does so in a test. It gives up after
    // 100 rounds, one second of game time, so a promise that never settles can't hang the test. A
    // failed promise throws here, which the tests for missing bundles rely on.
    template <class T>
    const auto& Result(const Engine::Promise<T>& promise) {
        for (int i = 0; i < 100 && promise.IsPending(); ++i) {
            Engine::HttpClient::Current().Pump();
            Game->Frame(0.01f);
        }
        return promise.Result();
    }
};

TEST_F(BundlesTest, ScenesAreKnownByTheBundlesThatHoldThem) {
    Start();
    StartState();
    const SceneController& scenes = GameState::Instance().Get<SceneController>();
    EXPECT_EQ(scenes.GetScene("Room_Daybreak"), (SceneName{SceneType::Room, "Room_Daybreak"}));
    // A scene that no bundle holds is invalid, even if its name has the right form. EntryPoint is
    // valid although the list doesn't mention it.
    EXPECT_FALSE(scenes.GetScene("Room_Nowhere").IsValid());
    EXPECT_TRUE(scenes.GetScene("EntryPoint").IsValid());
    // The common scene belongs to the kind of scene: a room has Room_Common, while Start has none
    // in the list.
    EXPECT_EQ(scenes.GetCommon(scenes.GetRoomScene("Daybreak")).Value, "Room_Common");
    EXPECT_FALSE(scenes.GetCommon(scenes.GetScene("Start")).IsValid());
    // The entry point has no loading scene of its own and borrows the one for rooms.
    EXPECT_EQ(scenes.GetLoading(scenes.GetScene("EntryPoint")).Value, "Room_Loading");
    EXPECT_EQ(scenes.GetBundleForScene(scenes.GetScene("Start_Loading")), "start");

    // The type comes from the name alone, so scenes that are in no bundle work too. The ending
    // isn't decisive by itself: Start_Loading counts as Start, but Episode_Loading has a type of
    // its own.
    const std::pair<const char*, SceneType> types[] = {{"EmptyScene", SceneType::EntryPoint},
                                                       {"Start_Loading", SceneType::Start},
                                                       {"Kitchen_Common", SceneType::Common},
                                                       {"Event_Strike", SceneType::StrikeEvent},
                                                       {"Episode_Loading", SceneType::EpisodeLoading}};
    for (const auto& [name, type] : types) EXPECT_EQ(SceneController::GetSceneType(name), type) << name;
    ExpectError([] { SceneController::GetSceneType("Cellar"); }, "Unknown scene: 'Cellar'");
}

TEST_F(BundlesTest, ASceneSwitchAsksForWhatIsMissing) {
    Start("http://127.0.0.1:1");
    StartState();
    const SceneController& scenes = GameState::Instance().Get<SceneController>();
    // Names the missing bundles for a scene together with its loading scene, without fetching
    // them.
    auto neededFor = [&](const std::string& name) {
        SceneName scene = scenes.GetScene(name);
        return LoadingBundlesComposer(scene, scenes.GetLoading(scene)).ComposeRequiredBundles();
    };
    // A room also needs its kitchen's bundles. Bundles that the device has are left out.
    EXPECT_THAT(neededFor("Room_Daybreak"),
                UnorderedElementsAre("rooms", "daybreak", "garden", "daybreak_kitchen", "kitchens", "hints",
                                     "grandma", "tutorials", "upgrades_daybreak",
                                     "daybreak_improvements_spritesetup"));
    // The kitchen doesn't need the room's bundles in return. Two of these names, "tutorials" and
    // "upgrades_daybreak", are in no row of the list, so the composer forms them itself.
    EXPECT_THAT(neededFor("Kitchen_Daybreak"), UnorderedElementsAre("daybreak_kitchen", "kitchens", "hints",
                                                                    "tutorials", "upgrades_daybreak"));
    // The start scene needs nothing, as its bundle is shipped.
    EXPECT_THAT(neededFor("Start"), testing::IsEmpty());

    // The part before the first underscore is put in lower case and gets the ending
    // "_specialoffer". If that part is empty there is no bundle.
    EXPECT_EQ(LoadingBundlesComposer::GetSpecialOfferBundle("Summer_Sale_Window"), "summer_specialoffer");
    EXPECT_EQ(LoadingBundlesComposer::GetSpecialOfferBundle("_Window"), "");
}

TEST_F(BundlesTest, WithAServerTheGameFetchesWhatIsNotOpenYet) {
    Start("http://here");
    ScriptedHttp web;
    // The path is made of client version, platform and quality, so a request for any other
    // combination gets a 404 below.
    const std::string folder = "http://here/bundles/1.2.6.5/ANDROID/HD/";
    std::string garden = MakeBundle("garden", "fetched"), manifest = MakeManifest();
    // The web has just the garden, the manifest and a list of these two. The list is made from the
    // same bytes that are served, so sizes and hashes agree.
    web.Answer = [&](Engine::HttpCall& call) {
        const std::map<std::string, std::string> files{
            {folder + "garden", garden},
            {folder + "HD", manifest},
            {folder + "bundles.xml", MakeList({{"garden", garden}, {"HD", manifest}})}};
        auto file = files.find(call.Request.Url);
        return file == files.end() ? Engine::HttpAnswer{.Status = 404, .HttpError = true}
                                   : Engine::HttpAnswer{.Status = 200, .Body = file->second};
    };
    StartState();
    Tarvik::IBundlesLoader& loader = Tarvik::IBundlesLoader::Current();
    // Reads the origin text from whichever copy the loader chose.
    auto originOf = [&](const std::string& name) {
        return Result(loader.DownloadBundle(name))->LoadAsset<Engine::TextAsset>(name + "_origin")->Text();
    };
    // The shipped copy is used although there is a server. The garden isn't shipped and must be
    // fetched, and "rooms" can be had from neither side, so it fails.
    EXPECT_EQ(originOf("start"), "shipped");
    EXPECT_EQ(originOf("garden"), "fetched");
    EXPECT_ANY_THROW(originOf("rooms"));
}

TEST_F(BundlesTest, ANewPlayerWithoutANetworkHasWhatShips) {
    Start("http://here");
    ScriptedHttp web;
    web.Answer = [](Engine::HttpCall&) {
        return Engine::HttpAnswer{.Error = "no network", .ConnectionError = true};
    };
    Engine::FileSystem& files = Engine::FileSystem::Current();
    std::string folder = Folder / "shipped/bundles/HD/";
    std::map<std::string, std::string> shipped;
    // The list is made from what really lies in the folder, with the manifest and the configs
    // included. It is written after this loop and so doesn't contain itself.
    for (const std::string& name : files.Files(folder)) shipped[name] = files.Read(folder + name);
    files.Write(folder + "bundles.xml", MakeList(shipped));
    StartState();
    Tarvik::IBundlesLoader& loader = Tarvik::IBundlesLoader::Current();
    EXPECT_TRUE(Result(loader.DownloadBundle("start")));
    // Counts from the very start, so neither creating the state nor opening a shipped bundle may
    // have asked the web.
    EXPECT_EQ(web.Calls.size(), 0u);
    EXPECT_TRUE(loader.IsBundleDownloaded("kitchens_common"));
    EXPECT_TRUE(Result(loader.DownloadBundle("kitchens_common")));
}

TEST_F(BundlesTest, AListFromTheWebCantShutThePlayerOut) {
    using Row = std::pair<const char*, const char*>;  // a list, and a bundle that the list in use must have
    // The first list is usable and replaces the shipped one, even though it lacks "start". The
    // second is empty, so the shipped list must stay in use.
    for (const auto& [list, bundle] :
         {Row("<root><bundle name='garden'/></root>", "garden"), {"<root/>", "start"}}) {
        // The old runtime has to go first. Start assigns a new one, and the assignment alone would
        // create it while the old one still lived.
        Game.reset();
        Start();
        Engine::FileSystem& files = Engine::FileSystem::Current();
        // Makes the saved configs look as if this very client had stored them, by giving its
        // version. Otherwise they might be passed over for their age and the test would prove
        // nothing.
        files.Write(Folder / "player/configs.xml",
                    Engine::Format("<root client='{0}'><config name='BundleConfig.xml' crc32='0'/>"
                                   "<config name='DefsConfig.xml' crc32='0'/></root>",
                                   VersionUtility::Client().ClientUniqueVer()));
        files.Write(Folder / "player/BundleConfig.xml", list);
        files.Write(Folder / "player/DefsConfig.xml", "<root/>");
        StartState();
        EXPECT_TRUE(BundleConfig::GetLatest()->Bundles.Contains(bundle)) << list;
        // The saved DefsConfig is empty, so the one restaurant must come from the shipped config.
        EXPECT_EQ(GameState::Instance().Get<DefsController>().RestaurantInfos().size(), 1u);
        // The start bundle has to be open in both rounds, also with the list that doesn't name it.
        EXPECT_TRUE(Engine::Assets::Current().Find<Engine::TextAsset>("start_origin")) << list;
    }
}

TEST_F(BundlesTest, AKitchenIsBuiltFromItsTemplates) {
    Start();
    StartState();
    PrefabsController& prefabs = GameState::Instance().Get<PrefabsController>();
    EXPECT_FALSE(prefabs.GetPrefabFromCache<Engine::Image>());
    std::vector<Engine::Promise<>> loading;
    // Without a kitchen name there is nothing to load, so no promise is added.
    prefabs.DownloadPrefabsForKitchen("", loading);
    EXPECT_EQ(loading.size(), 0u);
    // The first load is still under way when the cache is cleared and the second begins. Both are
    // awaited, and the template must be in the cache once, not twice.
    prefabs.CachePrefabsForKitchen("Daybreak", loading);
    prefabs.ClearCache();  // as when another scene is loaded meanwhile
    prefabs.CachePrefabsForKitchen("Daybreak", loading);
    Result(Engine::All(loading));
    auto images = prefabs.GetPrefabsFromCache<Engine::Image>();
    ASSERT_EQ(images.size(), 1u);  // without the templates that all kitchens share
    EXPECT_EQ(images[0]->Owner().Name(), "kitchens_daybreak_prefabs");
    prefabs.ClearCache();
    EXPECT_FALSE(prefabs.GetPrefabFromCache<Engine::Image>());
}

TEST_F(BundlesTest, AFeatureSharesItsDownloadsAndMayTryAgain) {
    Start();
    StartState();
    BundleDownloadManager manager(Tarvik::IBundlesLoader::Current());
    // An empty name isn't an error here: the promise is fulfilled with no bundle. Asking for the
    // assets of an empty name, as at the end, does fail.
    EXPECT_EQ(Result(manager.DownloadBundle("")), nullptr);
    // Both requests are made before either is done and must end with the same bundle.
    auto first = manager.DownloadBundle("kitchens_common"),
         second = manager.DownloadBundle("kitchens_common");
    EXPECT_EQ(Result(first), Result(second));
    EXPECT_TRUE(
        manager.TryGetAssetFromLoadedBundle<Engine::Image>("kitchens_common", "kitchens_common_thing"));
    // The start bundle is open in the game, but this manager didn't load it and so doesn't offer
    // its assets.
    EXPECT_FALSE(manager.TryGetAssetFromLoadedBundle<Engine::Image>("start", "start_thing"));

    // One missing bundle fails the whole request. The failure must not be remembered: once the
    // file has been written, the same manager loads it and returns one image from each bundle.
    EXPECT_ANY_THROW(Result(manager.DownloadBundles({"kitchens_common", "late"})));
    EXPECT_FALSE(manager.IsBundleDownloaded("late"));
    Engine::FileSystem::Current().Write(Folder / "shipped/bundles/HD/late", MakeBundle("late", "shipped"));
    auto loaded = manager.GetAllAssetsFromBundles<Engine::Image>({"late", "kitchens_common"});
    EXPECT_THAT(Result(loaded).size(), 2u);
    ExpectError([&] { Result(manager.GetAllAssetsFromBundle<Engine::Image>("")); }, "bundle wrapper is null");
}

TEST_F(BundlesTest, PathsFollowPlatformAndQuality) {
    Start("http://here");
    EXPECT_EQ(NetUtils::OriginCdn(), "http://here");
    using enum Tarvik::BundlesType;
    EXPECT_EQ(NetUtils::GetBundlesLink(HD), "bundles/1.2.6.5/ANDROID/HD/bundles.xml");
    EXPECT_EQ(NetUtils::GetLegacyConfigsPackLink(ConfigPack::Main), "configs/1.2.6.5/ANDROID/main.zip");
    // The quality is a folder in the path for "room" but not for "sound_common", which lies
    // directly under bundles.
    EXPECT_EQ(NetUtils::GetClientUrlByBundleName(LD, "room"), Folder / "shipped/bundles/LD/room");
    EXPECT_EQ(NetUtils::GetClientUrlByBundleName(LD, "sound_common"),
              Folder / "shipped/bundles/sound_common");
    // The platform is looked up for each link, so the change takes effect at once.
    Engine::Device::Current().Platform = Engine::DevicePlatform::IPhone;
    EXPECT_EQ(NetUtils::GetCdnUrlByBundleName(SD, "room"), "bundles/1.2.6.5/IOS/SD/room");
    // A bundle name becomes part of a file path, so a name that would lead out of the bundles
    // folder is refused with an error.
    ExpectError([] { NetUtils::GetClientUrlByBundleName(HD, "../../save.json"); },
                "No bundle can have the name");
}

TEST_F(BundlesTest, PicturesFromTheWebNeverFail) {
    Start("http://here");
    ScriptedHttp web;
    Engine::Picture noise(16, 16);
    // The pattern is calculated and not random, so every run serves the same picture.
    for (size_t i = 0; i < noise.Pixels.size(); ++i) noise.Pixels[i] = uint8_t(i * i * 31 >> 3);
    web.Answer = [&](Engine::HttpCall& call) {
        if (call.Request.Url.ends_with("cake.png"))
            return Engine::HttpAnswer{.Status = 200, .Body = noise.ToPng()};
        if (call.Request.Url.ends_with("damaged"))
            return Engine::HttpAnswer{.Status = 200, .Body = std::string(500, 'x')};
        return Engine::HttpAnswer{.Status = 404, .HttpError = true};
    };
    CdnImageLoader images(BrothwickContext::Instance().CdnRequest(), 2, true);
    // An empty path, a 404 and a body that is no picture all end in a null sprite and not in an
    // exception, so callers have to check for null.
    for (const char* path : {"", "missing", "damaged"})
        EXPECT_EQ(Result(images.DownloadSprite(path)), nullptr) << path;
    EXPECT_TRUE(Console.Has("CdnAssets: Could not get asset from path http://here/missing"));

    auto cake = Result(images.DownloadSprite("cake.png"));
    ASSERT_TRUE(cake);
    // 16 pixels at 2 pixels per unit make 8 units.
    EXPECT_EQ(cake->UnitSize(), Engine::Vec2(8, 8));
    // The second request for the same path must come from memory, so the number of web calls stays
    // the same.
    size_t requests = web.Calls.size();
    EXPECT_EQ(Result(images.DownloadSprite("cake.png")), cake);
    EXPECT_EQ(web.Calls.size(), requests);
    // Empties the memory, so the same path gives a new sprite afterwards.
    images.DeInit();
    EXPECT_NE(Result(images.DownloadSprite("cake.png")), cake);
}

}  // namespace
