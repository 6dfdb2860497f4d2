#include "game/core/scenes/LoadingService.h"

#include <gmock/gmock.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Manifest.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/app/GameTypes.h"
#include "game/app/LoadingErrorWindow.h"
#include "game/app/LoadingScreen.h"
#include "game/app/StartScreen.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/version/VersionController.h"
#include "game/messages/SceneEvents.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/RestaurantPicture.h"
#include "services/cloud/LocalCloud.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/ShippedBundles.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using testing::ElementsAre;

namespace {

// A game with nearly empty scenes. The files of "Room_Lost" and "Room_Forgotten" are missing.
struct OfLoading : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{
        {.Headless = true, .DataFolder = Folder / "player", .AssetsFolder = Folder / "shipped"}};
    Engine::ConsoleCapture Console;
    std::vector<std::string> Happened;

    void SetUp() override {
        RegisterGameTypes();
        std::vector<Engine::BundleFile> scenes{{"LoadingErrorWindow.template", ErrorWindow}};
        WriteShippedBundle("common_windows", {{"ForceUpdateWindow.template", UpdateWindow}});
        std::string config =
            "<root><bundle name='visitor_guest'/><bundle name='lost'><scene value='Room_Lost'/></bundle>"
            "<bundle name='scenes'>"
            "<scene value='Room_Forgotten'/>";
        for (const char* name : {"EntryPoint", "Start", "Start_Loading", "Room_Loading", "Kitchen_Loading",
                                 "Room_Common", "Room_Daybreak", "Room_Broken", "Kitchen_Daybreak"}) {
            const std::string_view kind = name;
            const char* text = kind == "EntryPoint"    ? "Starter + EntryPointStarter\n"
                               : kind == "Room_Broken" ? "+ Image\n"
                                                       : "Thing\n";
            scenes.push_back({std::string(name) + ".scene", text});
            config += "<scene value='" + std::string(name) + "'/>";
        }
        WriteShippedBundle("scenes", scenes);
        WriteShippedBundle("Configs",
                           {ShipVisitor("Daybreak"),
                            {"Configs/Main/BundleConfig.xml", config + "</bundle></root>"},
                            {"Configs/Main/DefsConfig.xml", "<root><restaurant name='Daybreak'/></root>"},
                            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                             "<root><kitchen><levels><level/></levels></kitchen></root>"}});
        WriteShippedBundle("HD",
                           {{"manifest.manifest", Engine::Manifest(Engine::Manifest::FixedName).ToText()}});
        for (const char* name : {"sound_common", "kitchens_common", "kitchens_daybreak_prefabs"})
            WriteShippedBundle(name, {{std::string(name) + ".txt", ""}});
        BrothwickContext::Instance().OpenShippedBundles("Start");
        GameState::TryCreate();
        Note<Scene_BeforeLoading>("before");
        Note<Scene_Initialized>("initialized");
        Note<Scene_Initialized_Post>("initialized post");
        Note<Scene_MainSceneLoaded>("main");
        Note<Scene_LoadCompleted>("completed");
        Note<Scene_LoadCompleted_Post>("completed post");
    }

    template <class T>
    void Note(const char* name) {
        auto note = [this, name](const T&) { Happened.push_back(name); };
        Tarvik::EventManager::Subscribe<T>(Tarvik::EventManager::Action<T>(note));
    }

    LoadingService& Loading() { return BrothwickContext::Instance().LoadingService(); }
    std::string ActiveScene() { return Engine::Scenes::Current().Active()->Name(); }
    void Run(float seconds) {
        for (float end = Engine::Clock::Current().Now() + seconds; Engine::Clock::Current().Now() < end;)
            Game.Frame(0.02f);
    }

    static constexpr const char* UpdateWindow = R"(
ForceUpdateWindow size=800,600 + ForceUpdateWindow + WindowController + WindowShowHideAnimation
  InstallButton + ButtonWrapper
  DismissButton + ButtonWrapper
  LogoutButton + ButtonWrapper
  ResetSaveButton + ButtonWrapper
  ReasonText + TextWrapper
)";
    static constexpr const char* ErrorWindow = R"(
LoadingErrorWindow + LoadingErrorWindow
  RetryButton + Button + ButtonWrapper
  Usual
  DiskFull
  ErrorText + TextWrapper
)";
};

}  // namespace

TEST_F(OfLoading, ASceneOpensBehindItsLoadingScreen) {
    Loading().LoadRoomScene("Daybreak");
    Run(0.1f);
    EXPECT_EQ(ActiveScene(), "Room_Loading");
    EXPECT_THAT(Happened, ElementsAre("before"));
    Run(0.6f);
    EXPECT_EQ(ActiveScene(), "Room_Daybreak");
    EXPECT_EQ(Engine::Scenes::Current().Open().size(), 2u);  // the second scene is common to all rooms
    EXPECT_FALSE(Loading().LoadingInProcess());
    EXPECT_THAT(Happened, ElementsAre("before", "initialized", "initialized post", "main", "completed",
                                      "completed post"));
}

TEST_F(OfLoading, AKitchenWaitsForItsShutter) {
    Loading().LoadScene("Kitchen_Daybreak");
    Run(0.5f);
    EXPECT_EQ(ActiveScene(), "Kitchen_Loading");
    Run(0.3f);
    EXPECT_EQ(ActiveScene(), "Kitchen_Daybreak");
    Run(0.5f);
    EXPECT_TRUE(Loading().LoadingInProcess());  // the loading scene is still open
    Run(0.4f);
    EXPECT_FALSE(Loading().LoadingInProcess());
}

TEST_F(OfLoading, WhatIsShownAgainHasThePictureOfTheRestaurantWhereThePlayerIsByThen) {
    const auto usual = std::make_shared<const Engine::Sprite>(),
               eggs = std::make_shared<const Engine::Sprite>();
    Engine::Ref<Engine::Object> dish = Engine::Object::Create("Dish");
    Engine::Image& image = dish->Add<Engine::Image>();
    image.SetSprite(usual);
    dish->Add<RestaurantPicture>().Sprites = {{"Daybreak", eggs}};
    Run(0.1f);
    EXPECT_EQ(image.GetSprite(), usual);
    dish->SetActive(false);
    Loading().LoadScene("Room_Daybreak");
    dish->SetActive(true);
    EXPECT_EQ(image.GetSprite(), eggs);
}

TEST_F(OfLoading, WhoIsOnTheWaySeesWhatIsEatenThere) {
    const auto usual = std::make_shared<const Engine::Sprite>(),
               eggs = std::make_shared<const Engine::Sprite>();
    Engine::Ref<Engine::Object> dish = Engine::Object::Create("Dish");
    Engine::Image& image = dish->Add<Engine::Image>();
    LoadingImageRandomizer& dishes = dish->Add<LoadingImageRandomizer>();
    dishes.MainImage = &image;
    dishes.DefaultLoadingImages = {usual};
    dishes.RestaurantImages = {{"Daybreak", eggs}};
    dishes.Setup();
    EXPECT_EQ(image.GetSprite(), usual);
    Loading().LoadScene("Room_Daybreak");
    dishes.Setup();
    EXPECT_EQ(image.GetSprite(), eggs);
}

TEST_F(OfLoading, RequestsWaitForEachOther) {
    Loading().GoToStart();
    Loading().LoadRoomScene("Daybreak");
    Loading().LoadRoomScene("Nowhere");  // must not block the next request
    Loading().LoadScene("Kitchen_Daybreak");
    Run(0.6f);
    EXPECT_EQ(Loading().LastTargetScene().Value, "Room_Daybreak");
    Run(3);
    EXPECT_EQ(ActiveScene(), "Kitchen_Daybreak");
    EXPECT_TRUE(Console.Has("LoadScene: target scene '' is invalid!"));
}

TEST_F(OfLoading, AFailureEndsTheSwitchAndForgetsTheOthers) {
    Loading().LoadScene("Room_Lost");
    Loading().GoToStart();
    Run(3);
    EXPECT_FALSE(Loading().LoadingInProcess());
    EXPECT_TRUE(Console.Has("LoadScene failed: "));
    EXPECT_EQ(ActiveScene(), "Room_Loading");
    EXPECT_THAT(Happened, ElementsAre("before"));

    Engine::Scenes::Current().FindObject("RetryButton")->Get<Engine::Button>()->Clicked.Fire();
    Run(0.7f);
    EXPECT_EQ(ActiveScene(), "EntryPoint");
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("RetryButton"));
}

TEST_F(OfLoading, WhoeverWouldLookAtNothingIsTold) {
    auto isTold = [] { return bool(Engine::Scenes::Current().FindObject("RetryButton")); };
    for (const char* scene : {"Room_Forgotten", "Room_Broken"}) {
        Loading().LoadScene(scene);
        Run(1);
        EXPECT_FALSE(Loading().LoadingInProcess()) << scene;
        EXPECT_TRUE(isTold()) << scene;
    }
    // Without the windows' canvas, loading fails at once. The error window is still open, and no second one
    // opens.
    Engine::Scenes::Current().FindObject("[UICanvas]")->Destroy();
    for (int i = 0; i < 2; ++i) {
        Loading().LoadRoomScene("Daybreak");
        EXPECT_FALSE(Loading().LoadingInProcess());
    }
    EXPECT_EQ(Engine::Scenes::Current().All<LoadingErrorWindow>().size(), 1u);
}

TEST_F(OfLoading, WhoeverBeginsAgainWhileASwitchTellsOfItselfEndsIt) {
    bool isInAHurry = false;
    auto hurry = [&] {
        if (std::exchange(isInAHurry, false)) Loading().GoEntryPoint(true);
    };
    Tarvik::EventManager::Subscribe<Scene_BeforeLoading>(
        Tarvik::EventManager::Action<Scene_BeforeLoading>([&](const Scene_BeforeLoading&) { hurry(); }));
    isInAHurry = true;
    Loading().LoadRoomScene("Daybreak");
    Run(0.8f);
    EXPECT_EQ(ActiveScene(), "EntryPoint");
    EXPECT_EQ(Engine::Scenes::Current().Open().size(), 1u);
    EXPECT_EQ(std::count(Happened.begin(), Happened.end(), "initialized"), 1);
}

TEST_F(OfLoading, BeginningAgainEndsTheRunningSwitchWithoutAWord) {
    for (float moment : {0.05f, 0.25f, 0.42f}) {
        Happened.clear();
        Loading().LoadRoomScene("Daybreak");
        Loading().GoToStart();
        Run(moment);
        Happened.clear();
        Loading().GoEntryPoint(true);
        Run(0.8f);
        EXPECT_EQ(ActiveScene(), "EntryPoint") << moment;
        EXPECT_EQ(std::count(Happened.begin(), Happened.end(), "completed"), 1) << moment;
        Loading().ResetState();
    }
}

TEST_F(OfLoading, DownloadsAreThreeQuartersOfTheProgress) {
    Tarvik::BatchBundlesLoader batch(Tarvik::IBundlesLoader::Current(),
                                     BrothwickContext::Instance().SpaceResolver());
    LoadingSceneState state({SceneType::Room, "Room_Daybreak"}, batch);
    state.OnUpdateBundlesProgress(1);
    EXPECT_EQ(state.TotalProgress(), 0);
    state.OnUpdateSceneProgress(0.5f);
    EXPECT_EQ(state.TotalProgress(), 0.5f);
    state.OnStartDownloadBundles();
    EXPECT_EQ(state.TotalProgress(), 0.875f);
}

// ---- The scene after the entry scene ------------------------------------------------------------------

namespace {

struct OfEntry : OfLoading {
    void SetUp() override {
        OfLoading::SetUp();
        Engine::Device::Current().IsEditor = false;
        // `VelkManager` opens the entry scene by itself.
        Engine::Object::Create("Publisher")->Add<VelkManager>();
    }
};

}  // namespace

TEST_F(OfEntry, ANewPlayerSeesTheTitleScreen) {
    Run(1);
    EXPECT_EQ(ActiveScene(), "EntryPoint");
    Run(0.8f);
    EXPECT_EQ(ActiveScene(), "Start");
}

TEST_F(OfEntry, WhoWasHereBeforeComesBackToTheirRoom) {
    VelkManager::Instance()->Login(false, {});
    Run(0.1f);
    EXPECT_FALSE(VelkManager::Instance()->LoginId().empty());
    Run(2);
    EXPECT_EQ(ActiveScene(), "Room_Daybreak");
}

TEST_F(OfEntry, TheCloudIsAskedHoweverLateThePublisherAnswers) {
    Services::LocalCloud cloud;
    Configs::Use(Configs::Create());
    GameState::Instance().Reload();
    VelkManager::Instance()->LoadOrSaveData("LoginId", "guest");
    Services::LocalPublisher slow;
    slow.Delay = 3;
    Run(2.5f);
    EXPECT_EQ(ActiveScene(), "Start");
    EXPECT_TRUE(cloud.IsAuthenticated());
    cloud.Reset();
    Run(1);
    EXPECT_TRUE(cloud.IsAuthenticated()) << "whoever has no session by then gets one";
}

TEST_F(OfEntry, AFailedLoginDoesNotSkipTheTitle) {
    Services::LocalPublisher outOfOrder;
    outOfOrder.Answers = Services::LocalPublisher::Mood::Failing;
    VelkManager::Instance()->Login(false, {});
    Run(2);
    EXPECT_EQ(ActiveScene(), "Start");
}

TEST_F(OfEntry, ProgressOfANewerGameLeadsNoFurther) {
    GameState::Instance().Get<VersionController>().SetForceDeprecatedFlag(true);
    Engine::Ref<SplashScreenHolder> splash = &Engine::Object::Create("Splash")->Add<SplashScreenHolder>();
    Run(0.9f);
    EXPECT_TRUE(splash);
    Run(4);
    EXPECT_FALSE(splash) << "it hides what the player has to read";
    EXPECT_EQ(ActiveScene(), "EntryPoint");
    EXPECT_TRUE(Engine::Scenes::Current().FindObject("ForceUpdateWindow"));
    EXPECT_FALSE(Engine::Scenes::Current().FindObject("DismissButton")->IsActive());
}
