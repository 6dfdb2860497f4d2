#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfPlayer : PlainGame {
    Engine::Referable Listener;
    Services::LocalCloud Cloud;

    void SetUp() override {
        // The cloud confirms no login. Tests fire `BrainCloudLoginSuccess` themselves.
        Cloud.Mood.Answers = Services::CloudAnswers::Lost;
        ConfigSettings settings = Configs::Create();
        settings.EnableCloud = true;
        Configs::Use(settings);
        GameState::TryCreate();
    }
    static GameState& State() { return GameState::Instance(); }
};

struct OfProgress : OfPlayer {
    ProgressController* Progress = nullptr;
    std::vector<LevelFinished> Finished;
    std::vector<std::string> Next;

    void SetUp() override {
        OfPlayer::SetUp();
        GiveLevels("Daybreak", 2);
        GiveLevels("Harbour", 3);
        Progress = &State().Get<ProgressController>();
        auto defs = std::make_shared<DefsConfig>();
        defs->Restaurants = {{"Daybreak"}, {"Harbour"}};
        defs->EpisodeUnlocks.Unlocks = {{1, {"Harbour"}}};
        State().Get<DefsController>().SetConfig(defs);
        Progress->PostLoad();
        EventManager::Subscribe<LevelFinished>(&Listener,
                                               [this](const LevelFinished& e) { Finished.push_back(e); });
        EventManager::Subscribe<UpdateProgress>(
            &Listener, [this](const UpdateProgress& e) { Next.push_back(e.NextLevel.ToString()); });
    }
    static void GiveLevels(const std::string& kitchen, int count) {
        std::string levels;
        for (int i = 0; i < count; ++i) levels += "<level/>";
        ShipKitchen(kitchen, "<levels>" + levels + "</levels>");
    }
    void Win(const char* kitchen, int level) {
        Progress->RegisterLevelAttempt({kitchen, level});
        Progress->FinishLevel({kitchen, level}, true, LevelFinishReason::LevelWon, LevelLimitType::nonLimit);
    }
};

}  // namespace

TEST_F(OfProgress, ANewPlayerBeginsWithTheFirstEpisode) {
    EXPECT_EQ(Progress->MaxProgressLevel().ToString(), "Daybreak,0");
    EXPECT_EQ(Progress->GetTotalLevelCount("Daybreak"), 2);
    EXPECT_EQ(Progress->GetCompleteEpisodesToUnlock("Harbour"), 1);
    EXPECT_EQ(Progress->GetCompleteEpisodesToUnlock("Daybreak"), -1);
}

TEST_F(OfProgress, WinningTheLastLevelCompletesTheEpisode) {
    Win("Daybreak", 0);
    Win("Daybreak", 1);
    EXPECT_EQ(Next, (std::vector<std::string>{"Daybreak,1", "Daybreak,1"}));
    EXPECT_TRUE(Progress->IsEpisodeCompleted("Daybreak"));
    EXPECT_EQ(Progress->FinishedLevelsCount(), 2);
    Win("Daybreak", 0);
    EXPECT_EQ(Progress->FinishedEpisodesCount(), 1);
    EXPECT_EQ(Progress->FinishedLevelsCount(), 2);
    EXPECT_EQ(Progress->SessionInfo().WinCount, 3);

    EXPECT_TRUE(Progress->IsEpisodeUnlocked("Harbour"));
    Progress->UnlockEpisode("Harbour");
    EXPECT_FALSE(Progress->CheckEpisodeState("Harbour")) << "there is no token for it";
    Progress->GrantNewEpisodeToken();
    Progress->UnlockEpisode("Harbour");
    EXPECT_EQ(Progress->CurrentEpisode().KitchenName, "Harbour");
    EXPECT_FALSE(Progress->HasUnlockToken());
}

TEST_F(OfProgress, LostLevelsCountTheirAttempts) {
    LevelId level("Daybreak", 0);
    for (int i = 0; i < 2; ++i) {
        Progress->RegisterLevelAttempt(level);
        Progress->CountLevelAttempt(false, LevelLimitType::burn);
        Progress->FinishLevel(level, false, LevelFinishReason::LevelLost, LevelLimitType::burn);
    }
    EXPECT_EQ(Finished.back().AttemptCount, 2);
    EXPECT_EQ(Progress->GetLevelTryCount(level), 2);
    EXPECT_EQ(Progress->LevelTryAttempts(), 2);
    Progress->CountLevelAttempt(true, LevelLimitType::nonLimit);
    Win("Daybreak", 0);
    EXPECT_EQ(Finished.back().AttemptCount, 3);
    EXPECT_EQ(Progress->GetLevelTryCount(level), 0);
    EXPECT_EQ(Progress->LastLoseReason(), LevelLimitType::Unknown);
}

TEST_F(OfProgress, SurvivesARestart) {
    Win("Daybreak", 0);
    Progress->RegisterLevelAttempt({"Daybreak", 1});
    State().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 40, "level");
    ASSERT_TRUE(State().Save(true));
    State().Reload();
    EXPECT_EQ(State().Get<ProgressController>().MaxProgressLevel().ToString(), "Daybreak,1");
    EXPECT_EQ(State().Get<ProgressController>().GetLevelTryCount({"Daybreak", 1}), 1);
    EXPECT_EQ(State().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft), 40);
}

TEST_F(OfProgress, AKitchenThatHasChangedIsCountedAnew) {
    GiveLevels("Daybreak", 40);
    Progress->PostLoad();
    EXPECT_EQ(Progress->GetTotalLevelCount("Daybreak"), 40);
    for (int i = 0; i < 7; ++i) Win("Daybreak", i);
    ASSERT_TRUE(State().Save(true));
    GiveLevels("Daybreak", 3);
    State().Reload();
    EXPECT_EQ(State().Get<ProgressController>().GetTotalLevelCount("Daybreak"), 3);
    EXPECT_EQ(State().Get<ProgressController>().MaxProgressLevel().ToString(), "Daybreak,2");
}

TEST_F(OfProgress, ARestaurantThatThisGameLacksIsLeftForTheLastKnownOne) {
    Progress->Cheat_UnlockEpisode("Harbour");
    EXPECT_EQ(Progress->CurrentEpisode().KitchenName, "Harbour");
    auto smaller = std::make_shared<DefsConfig>();
    smaller->Restaurants = {{"Daybreak"}};
    State().Get<DefsController>().SetConfig(smaller);
    EXPECT_EQ(Progress->CurrentEpisode().KitchenName, "Daybreak");
    EXPECT_EQ(Progress->MaxProgressLevel().ToString(), "Daybreak,0");

    auto strange = std::make_shared<ProgressControllerState>();
    strange->CurrentEpisode = "Atlantis";
    strange->Episodes.Set("Atlantis", {.LevelIndex = 7});
    Progress->Load(strange);
    Progress->PostLoad();
    EXPECT_EQ(Progress->MaxProgressLevel().ToString(), "Daybreak,0") << "else the first";
    EXPECT_TRUE(Progress->CheckEpisodeState("Atlantis"));
}

TEST_F(OfProgress, OddOnesStillLeadToALevelThatCanBeWon) {
    for (const bool isAnyOpen : {false, true}) {
        auto odd = std::make_shared<ProgressControllerState>();
        odd->CurrentEpisode = "Daybreak";
        if (isAnyOpen) odd->Episodes.Set("Daybreak", {.LevelIndex = -3});
        Progress->Load(odd);
        Progress->PostLoad();
        EXPECT_EQ(Progress->MaxProgressLevel().ToString(), "Daybreak,0");
        Win("Daybreak", 0);
        EXPECT_EQ(Progress->MaxProgressLevel().ToString(), "Daybreak,1");
    }
}

TEST_F(OfProgress, TestersCanFinishAnEpisodeButNotOneWithoutLevels) {
    Progress->Cheat_CompleteEpisode("Daybreak");
    EXPECT_TRUE(Progress->IsEpisodeCompleted("Daybreak"));
    Progress->Cheat_UnlockEpisode("Harbour");
    GiveLevels("Harbour", 0);
    Progress->Cheat_CompleteEpisode("Harbour");  // must not run for ever
    EXPECT_FALSE(Progress->IsEpisodeCompleted("Harbour"));
}

TEST_F(OfProgress, TestersGetWhatTheLevelsEarnAndCanGoBack) {
    const std::string level =
        "<level><rewards><reward type='Currency' name='Hard' value='5'/></rewards></level>";
    ShipKitchen("Daybreak", "<levels>" + level + level + "</levels>");
    const CurrencyController& wallet = State().Get<CurrencyController>();
    const int32_t gems = wallet.GetCurrencyValue(CurrencyType::Hard);
    Progress->Cheat_CompleteEpisode("Daybreak");
    EXPECT_EQ(wallet.GetCurrencyValue(CurrencyType::Hard), gems + 10);

    std::string ended;
    EventManager::Subscribe<PrestigeModeEnded>(&Listener,
                                               [&](const PrestigeModeEnded& e) { ended += e.Restaurant; });
    Progress->Cheat_UnlockEpisode("Harbour");
    Progress->Cheat_SetLevel({"Daybreak", 1});
    EXPECT_FALSE(Progress->IsEpisodeCompleted("Daybreak")) << "though another one is the latest";
    EXPECT_EQ(ended, "Daybreak");
}

TEST_F(OfPlayer, TheWalletNeverWrapsAndTellsWhatWasAsked) {
    std::vector<CurrencyChanged> changes;
    EventManager::Subscribe<CurrencyChanged>(&Listener,
                                             [&](const CurrencyChanged& e) { changes.push_back(e); });
    CurrencyController& wallet = State().Get<CurrencyController>();
    wallet.AddCurrency(CurrencyType::Soft, 4, "level");
    wallet.SpendCurrency(CurrencyType::Soft, 10, "upgrade");
    EXPECT_EQ(wallet.GetCurrencyValue(CurrencyType::Soft), 0);
    EXPECT_EQ(changes.back().ChangeAmount, -10);
    wallet.AddCurrency(CurrencyType::Hard, 2'000'000'000, "cheat");
    wallet.AddCurrency(CurrencyType::Hard, 2'000'000'000, "cheat");
    EXPECT_EQ(wallet.GetCurrencyValue(CurrencyType::Hard), 2147483647);
    wallet.AddCurrency(CurrencyType::Unknown, 5, "cheat");
    EXPECT_EQ(changes.size(), 4u);
}

TEST_F(OfPlayer, MissingCoinsCanBePaidInGems) {
    auto defs = std::make_shared<DefsConfig>();
    defs->CommonInfo.SoftToHardCoef = 0.5f;
    State().Get<DefsController>().SetConfig(defs);
    CurrencyManager manager;
    manager.AddCurrency(CurrencyType::Soft, 30, "level");
    EXPECT_EQ(manager.GetConvertedCurrencyPrice({45, 2}), CurrencyPrice(30, 10));
    EXPECT_EQ(manager.GetConvertedCurrencyPrice({30, 2}), CurrencyPrice(30, 2));
    int32_t missing = 0;
    EXPECT_FALSE(manager.TrySpendCurrency(CurrencyType::Hard, 50, missing, "shop"));
    EXPECT_EQ(missing, 50);
}

TEST_F(OfPlayer, TheClockFollowsTheServersAfterALogin) {
    TimeController& time = State().Get<TimeController>();
    int told = 0;
    time.OnBecomeAvailable.Subscribe(&Listener, [&] { ++told; });
    EXPECT_FALSE(time.IsAvailable()) << "nobody has told the time yet";
    Engine::DateTime before = time.InterpolatedTime();
    EventManager::Fire(BrainCloudLoginSuccess{{.id = "me", .server_time = 0}});
    Game.Frame(0);
    EXPECT_TRUE(time.IsUnavailable());
    EXPECT_EQ(time.InterpolatedTime(), before) << "an answer without a time moves nothing";
    Engine::DateTime noon({.Year = 2027, .Month = 3, .Day = 1, .Hour = 12});
    EventManager::Fire(BrainCloudLoginSuccess{{.id = "me", .server_time = noon.ToUnix() * 1000}});
    EXPECT_TRUE(time.IsAvailable());
    EXPECT_EQ(told, 1);
    for (int i = 0; i < 20; ++i) Game.Frame(0.5f);
    EXPECT_EQ(time.InterpolatedTime(), noon + 10 * Engine::TicksPerSecond);
    time.AddHours(2);
    EXPECT_EQ(time.InterpolatedTime(), noon + 10 * Engine::TicksPerSecond + 2 * Engine::TicksPerHour);
    EXPECT_EQ(time.CleanInterpolatedTime(), noon + 10 * Engine::TicksPerSecond);
}

TEST_F(OfPlayer, WithoutANetworkTheClockGoesOnFromWhereItWas) {
    Engine::Device::Current().Network = Engine::Reachability::None;
    State().Reload();
    TimeController& time = State().Get<TimeController>();
    Engine::DateTime start = time.InterpolatedTime();
    Game.Frame(1);
    Game.Frame(1);
    EXPECT_EQ(time.InterpolatedTime() - start, 2 * Engine::TicksPerSecond);
    EXPECT_TRUE(time.IsAvailable());
    Engine::Clock::Current().BeginFrame(28800);  // the game was halted for eight hours
    Game.Frame(1);
    EXPECT_EQ(time.LastSavedTime() - start, 28803 * Engine::TicksPerSecond);
}

TEST(PermittedValues, AllowOrIgnoreCountries) {
    struct Case {
        const char* Raw;
        const char* Country;
        bool Allowed;
    };
    for (const Case& c : {Case{"", "US", true},
                          {"US, DE", "DE", true},
                          {"US, DE", "FR", false},
                          {"!US,!CN", "US", false},
                          {"!US,!CN", "FR", true},
                          {"US,!CN", "CN", false},
                          {"!US,", "FR", true}})
        EXPECT_EQ(PermittedValuesInfo(c.Raw).IsAllowed(c.Country), c.Allowed) << c.Raw << " " << c.Country;
}
