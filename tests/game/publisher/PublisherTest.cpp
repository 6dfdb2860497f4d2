#include <gmock/gmock.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Json.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "framework/app/ProjectContext.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementController.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/balance/DifficultyTimeBehavior.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/publisher/AdAllowance.h"
#include "game/publisher/VelkManager.h"
#include "services/cloud/local/CloudFolder.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateParts;
using Engine::DateTime;
using Services::LocalPublisher;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;

// ---- The saved record ------------------------------------------------------------------------------------

TEST(PublisherRecord, IsWrittenCompactAndInOrder) {
    BrainCloudData data;
    // The backslash at the end must not escape the quote that follows.
    data.ProfileId = R"(a "quoted" \)";
    data.AnonymousId = "two  words";
    const std::string json = data.ToJson();
    EXPECT_TRUE(json.starts_with(
        R"({"ProfileId":"a \"quoted\" \\","AnonymousId":"two  words","ShopAdCount":0,"ShopAdTime":"","TaskAdCount":0,)"))
        << json;
    EXPECT_TRUE(
        json.ends_with(R"("SkipByAdCount":0,"SkipByAdAdTime":"","GetX2RewardAdCount":0,)"
                       R"("GetX2RewardAdTime":"","RandomAdBoostAdCount":0,"RandomAdBoostAdTime":""})"))
        << json;
}

TEST(PublisherRecord, TakesOverWhatCanBeRead) {
    Engine::Runtime game{{.Headless = true}};
    Engine::ConsoleCapture console;
    BrainCloudData data;
    data.SoftAdCount = 7;
    data.SkipByAdCount = 3;
    EXPECT_TRUE(data.Restore(Engine::Json::Parse(
        R"({"ProfileId":"p","AnonymousId":"a","ShopAdCount":"4","HardAdCount":2,"SoftAdCount":"many"})")));
    EXPECT_EQ(data.ProfileId, "p");
    EXPECT_EQ(data.ShopAdCount, 4);
    EXPECT_EQ(data.HardAdCount, 2);
    EXPECT_EQ(data.SoftAdCount, 7);
    EXPECT_EQ(data.SkipByAdCount, 3);

    EXPECT_FALSE(data.Restore(Engine::Json::Parse(R"({"ProfileId":"q","ShopAdCount":9})")));
    EXPECT_EQ(data.ProfileId, "p");
    EXPECT_EQ(data.ShopAdCount, 4);
}

TEST(PublisherRecord, PeriodEndsAreReadInEveryLanguage) {
    const DateTime evening(DateParts{2026, 3, 28, 21, 5, 3}), midnight(DateParts{2026, 3, 8, 0, 5, 3});
    EXPECT_EQ(WritePeriodEnd(evening), "2026-03-28 21:05:03");
    const std::pair<const char*, DateTime> texts[] = {
        {"2026-03-28 21:05:03", evening},       {"2026/3/28 21:05:03", evening},
        {"2026/3/28 下午 9:05:03", evening},    {"3/28/2026 9:05:03 PM", evening},
        {"3/28/2026 9:05:03\u202fPM", evening}, {"28.03.2026 21:05:03", evening},
        {"28/03/2026 21:05:03", evening},       {"2026. 3. 28. 오후 9:05:03", evening},
        {"3/8/2026 12:05:03 AM", midnight},     {"08/03/2026 00:05:03", midnight},
    };
    for (const auto& [text, date] : texts) {
        DateTime read;
        EXPECT_TRUE(ReadPeriodEnd(text, read)) << text;
        EXPECT_EQ(read.ToIso(), date.ToIso()) << text;
    }
}

TEST(PublisherRecord, PeriodsEndInTime) {
    const DateTime then(DateParts{2026, 3, 28, 12});
    const std::string text = WritePeriodEnd(then);
    EXPECT_FALSE(IsProcessTimeOut(then, text));
    EXPECT_TRUE(IsProcessTimeOut(then + 1, text));
    EXPECT_TRUE(IsProcessTimeOut(then, ""));
    EXPECT_TRUE(IsProcessTimeOut(then, "tomorrow"));
    const std::pair<int, int> periods[] = {{-5, 0}, {180, 0}, {181, 1}, {359, 1}, {360, 2}};
    for (auto [minutes, count] : periods)
        EXPECT_EQ(IsProcessTimeOutHour(then + minutes * Engine::TicksPerMinute, text), count) << minutes;
    EXPECT_EQ(IsProcessTimeOutHour(then, ""), 0);
    EXPECT_EQ(IsProcessTimeOutHour(then, "tomorrow"), 1);
}

// ---- The bridge ------------------------------------------------------------------------------------------

namespace {

struct OfPublisher : PlainGame {
    ScriptedHttp Http;
    LocalPublisher Sdk;
    Engine::Ref<VelkManager> Bridge;
    int Called = 0;

    void SetUp() override {
        Engine::Device::Current().IsEditor = false;
        Engine::Device::Current().UniqueId = "device";
        GameState::TryCreate();
        Bridge = &Engine::Object::Create("Publisher")->Add<VelkManager>();
    }
    void Run(float seconds = 0.2f) {
        for (; seconds > 0; seconds -= 0.05f) {
            Http.Pump();
            Game.Frame(0.05f);
        }
    }
    Engine::Callback<> Count() {
        return [this] { Called++; };
    }
    VelkManager::LoginCallback CountLogin() {
        return [this](bool, const std::string&) { Called++; };
    }
    // Lets the servers' time pass until this date.
    static void GoTo(DateTime time) {
        Services::ServerClock clock;
        clock.Pass(static_cast<double>(time - clock.Now()) / Engine::TicksPerSecond);
    }
    static std::string Stored() { return Services::CloudFolder::Read("publisher", "guest-device").ToText(); }
    std::vector<std::string> Events() {
        std::vector<std::string> ids;
        for (const auto& [id, parameters] : Sdk.Statistics) ids.push_back(id);
        return ids;
    }
};

}  // namespace

TEST_F(OfPublisher, AGuestComesBackToTheirRecord) {
    Bridge->Login(false, CountLogin());
    EXPECT_EQ(Called, 0);
    Run();
    EXPECT_EQ(Called, 1);
    EXPECT_EQ(Bridge->LoginId(), "guest-device");
    EXPECT_THAT(Events(), ElementsAre("app_login_default"));

    Bridge->GameSystemReport("profile", "anonymous");  // isn't sent before the player has entered a room
    EXPECT_THAT(Stored(), Not(HasSubstr("profile")));
    Bridge->BrainCloudData.HardAdCount = 4;
    Bridge->GameSystemReport();

    Bridge->BrainCloudData = {};
    LocalPublisher tomorrow;
    Bridge->GameSystemQuery(Count());
    Run();
    EXPECT_EQ(Called, 2);
    EXPECT_EQ(Bridge->BrainCloudData.ProfileId, "profile");
    EXPECT_EQ(Bridge->BrainCloudData.HardAdCount, 4);
}

TEST_F(OfPublisher, AFailedLoginLetsNobodyIn) {
    for (LocalPublisher::Mood mood : {LocalPublisher::Mood::Silent, LocalPublisher::Mood::Failing}) {
        Sdk.Answers = mood;
        Bridge->Login(false, CountLogin());
        Run();
        EXPECT_EQ(Console.Has("The publisher's login has failed"), mood == LocalPublisher::Mood::Failing);
    }
    Sdk.Answers = LocalPublisher::Mood::Fine;
    Bridge->Login(true, CountLogin());  // no user is signed in to WeChat
    Run();
    EXPECT_TRUE(Console.Has("WeChat tells nothing of its user"));
    EXPECT_EQ(Called, 0);
    EXPECT_EQ(Bridge->LoginId(), "");

    // The game goes on without the publisher's record of the player.
    Sdk.Answers = LocalPublisher::Mood::Failing;
    Bridge->GameSystemQuery(Count());
    Run();
    EXPECT_EQ(Called, 1);
    Sdk.Answers = LocalPublisher::Mood::Silent;
    Bridge->GameSystemQuery(Count());
    Run(31);
    EXPECT_EQ(Called, 2);
}

TEST_F(OfPublisher, AnImpatientPlayerLogsInOnce) {
    Sdk.Delay = 1;
    Bridge->Login(false, CountLogin());
    Run(0.5f);
    Bridge->Login(false, CountLogin());
    Run(31);
    EXPECT_EQ(Called, 1);
}

TEST_F(OfPublisher, RepliesThatMakeNoSenseChangeNothing) {
    Bridge->BrainCloudData.ProfileId = "mine";
    for (const char* reply :
         {"<html>Please sign in</html>", "[]", "{}", R"({"body":{"player":{"itemList":{}}}})",
          R"({"body":{"player":{"itemList":"none"}}})"})
        Bridge->SaveServerToLocal(reply);
    EXPECT_EQ(Bridge->BrainCloudData.ProfileId, "mine");
}

TEST_F(OfPublisher, AnAccountOfWeChatLeadsToTheGuestWhoBoundIt) {
    Bridge->Login(false, CountLogin());
    Run();
    Sdk.WeChat = Services::PublisherUser{.OpenId = "open"};
    Bridge->BindWxLogin(CountLogin());
    Run();
    EXPECT_EQ(Called, 2);
    EXPECT_EQ(Bridge->LoadOrSaveData("IsWeiChatLogin"), "1");

    Tarvik::ProjectContextResolver::DeviceStorage().DeleteAll();
    std::filesystem::remove(Folder / "publisher.json");  // as if the game now ran on another device
    Bridge->Login(false, {});
    Run();
    EXPECT_EQ(Bridge->LoginId(), "guest-device-2");
    Bridge->BindWxLogin({});
    Run();
    EXPECT_EQ(Bridge->LoginId(), "guest-device") << "whoever was a guest here for a while";
    Bridge->SetLoginId("guest-device-2");
    Bridge->Login(true, CountLogin());
    Run();
    EXPECT_EQ(Bridge->LoginId(), "guest-device");
}

TEST_F(OfPublisher, WhoBindsAnAccountHearsHowItWent) {
    std::vector<bool> told;
    auto bind = [&](float seconds) {
        Bridge->BindWxLogin({Bridge.Get(), [&](bool done, const std::string&) { told.push_back(done); }});
        Run(seconds);
    };
    bind(0.2f);  // no user is signed in to WeChat
    Sdk.WeChat = Services::PublisherUser{.OpenId = ""};
    bind(0.2f);
    Sdk.WeChat->OpenId = "open";
    Sdk.Answers = LocalPublisher::Mood::Silent;
    bind(31);
    EXPECT_EQ(told, (std::vector{false, false, false}));
    EXPECT_EQ(Bridge->LoginId(), "");

    // Nobody is logged in yet, so binding the account logs the guest in first.
    Sdk.Answers = LocalPublisher::Mood::Fine;
    bind(0.2f);
    EXPECT_TRUE(told.back());
    EXPECT_EQ(Bridge->LoginId(), "guest-device");
    EXPECT_THAT(Stored(), HasSubstr(R"("users":{"open":)"));

    // An attempt without an answer has no say any more once another one has begun.
    told.clear();
    Sdk.Answers = LocalPublisher::Mood::Silent;
    bind(5);
    Sdk.Answers = LocalPublisher::Mood::Fine;
    bind(31);
    EXPECT_EQ(told, std::vector{true});
}

TEST_F(OfPublisher, StartingOverEmptiesTheRecordOfTheAccount) {
    Bridge->Login(false, CountLogin());
    Run();
    Bridge->IsEnterGame = true;
    Bridge->GameSystemReport("old profile", "old");
    EXPECT_THAT(Stored(), HasSubstr("old profile"));
    GameState::Instance().ResetGame(true);
    EXPECT_EQ(Bridge->LoginId(), "");
    EXPECT_THAT(Stored(), HasSubstr(R"("record":{"ProfileId":"")"));

    // Without a login, the record isn't uploaded.
    const std::string before = Stored();
    Bridge->GameSystemReport("new", "new");
    EXPECT_EQ(Stored(), before);
}

TEST_F(OfPublisher, OnlyAWatchedAdvertBringsItsReward) {
    int watched = 0;
    auto count = [&watched](const AdvertisementWatched& e) { watched += e.IsInternal; };
    Tarvik::EventManager::Subscribe<AdvertisementWatched>(
        Tarvik::EventManager::Action<AdvertisementWatched>(count));
    Sdk.AnswerCount = 2;
    Bridge->OnShowAd("gift_mfzs", Count());
    Run();
    EXPECT_EQ(Called, 1);
    Sdk.Answers = LocalPublisher::Mood::Failing;
    Bridge->OnShowAd("gift_mfzs", Count());
    Sdk.ReadyAds.clear();
    Bridge->OnShowAd("gift_mfzs", Count());
    Run();
    EXPECT_EQ(Called, 1);
    EXPECT_EQ(watched, 1);

    Sdk.ChannelName = "sucai";
    Bridge->OnShowAd("gift_mfzs", Count());
    EXPECT_EQ(Called, 2);
    EXPECT_TRUE(Bridge->CheckAdReady("any"));
    EXPECT_EQ(watched, 1);
}

TEST_F(OfPublisher, AnAdvertCountsWhenThePlayerHasWhatItWasWatchedFor) {
    Bridge->Login(false, CountLogin());
    const AdAllowance adverts(AdKind::Shop, 5);
    adverts.Refresh({});
    Run();
    Sdk.ChannelName = "sucai";
    Called = 0;
    adverts.Watch([] { return false; }, Count());  // the reward couldn't be granted
    EXPECT_EQ(adverts.Left(), 5);
    EXPECT_EQ(Called, 0);
    {
        const UnsaveGroup lateDisk;
        adverts.Watch([] { return true; }, Count());
        EXPECT_EQ(adverts.Left(), 4);
        EXPECT_EQ(Called, 1);
        EXPECT_THAT(Stored(), HasSubstr(R"("ShopAdCount":5)")) << "a game killed now costs nobody an advert";
    }
    Run();
    EXPECT_THAT(Stored(), HasSubstr(R"("ShopAdCount":4)"));
}

TEST_F(OfPublisher, AdvertsForRewardsComeBackWithTime) {
    // In each step an advert is watched, and then some hours pass.
    struct Step {
        int Hours, Left;
    };
    auto play = [&](AdAllowance allowance, std::initializer_list<Step> steps) {
        allowance.Refresh(Count());
        Run();
        for (const Step& step : steps) {
            allowance.Use();
            Services::ServerClock().Pass(step.Hours * 3600);
            allowance.Refresh(Count());
            Run();
            EXPECT_EQ(allowance.Left(), step.Left) << "after " << step.Hours;
        }
    };
    // Ten in the morning in Beijing. At midnight there, the adverts of `AdKind::Shop` come back.
    GoTo(DateTime({2026, 3, 28, 2}));
    play({AdKind::Shop, 2}, {{1, 1}, {1, 0}, {1, 0}, {11, 2}});
    GoTo(DateTime({2026, 4, 8, 2}));
    play({AdKind::Energy, 3}, {{1, 2}, {1, 1}, {2, 0}, {9, 3}, {48, 3}, {1, 2}, {1, 1}, {0, 0}, {2, 1}});
    EXPECT_EQ(Called, 15);
}

// Several buttons may call `Refresh`, but an advert that has come back is added only once.
TEST_F(OfPublisher, AdvertsAreNotAddedTwice) {
    const DateTime now({2026, 3, 28, 14, 5});
    GoTo(now - 8 * Engine::TicksPerHour);
    Bridge->BrainCloudData.UpdateAdCount = 1;
    Bridge->BrainCloudData.UpdateAdTime = WritePeriodEnd(DateTime({2026, 3, 28, 10, 50}));
    const AdAllowance allowance(AdKind::Update, 6);
    for (int i = 0; i < 3; ++i) allowance.Refresh(Count());
    Run();
    EXPECT_EQ(allowance.Left(), 2);
    DateTime from;
    ASSERT_TRUE(ReadPeriodEnd(Bridge->BrainCloudData.UpdateAdTime, from));
    EXPECT_LE(from, now + Engine::TicksPerMinute);
}

TEST_F(OfPublisher, TheFirstAdvertAfterALongPauseComesBackAtOnce) {
    const AdAllowance allowance(AdKind::Energy, 3);
    const auto watch = [&] {
        allowance.Use();
        allowance.Refresh(Count());
        Run();
        return allowance.Left();
    };
    allowance.Refresh(Count());
    Run();
    EXPECT_EQ(watch(), 2);
    for (const int hours : {9, 48}) {  // all adverts are back after the first wait
        Services::ServerClock().Pass(hours * 3600);
        allowance.Refresh(Count());
        Run();
        EXPECT_EQ(allowance.Left(), 3);
    }
    EXPECT_EQ(watch(), 3);
    EXPECT_EQ(watch(), 2) << "and no other one";
}

TEST_F(OfPublisher, PlayersAreToldWhenThereWillBeMoreAdverts) {
    // Noon in Beijing. At midnight there, the adverts of `AdKind::Shop` come back.
    GoTo(DateTime({2026, 3, 28, 4}));
    for (const auto& [kind, hours] : {std::pair(AdKind::Update, 6), {AdKind::Shop, 12}}) {
        AdAllowance allowance(kind, 1);
        allowance.Refresh(Count());
        Run();
        allowance.Use();
        EXPECT_EQ(std::lround(allowance.UntilMore().Hours()), hours);
    }
}

TEST_F(OfPublisher, AdvertsBetweenLevelsComeLateAndNotEverywhere) {
    Sdk.AdLevels["pause"] = 1;
    struct {
        const char *Scene, *Channel, *Slot;
        bool Oppo;
        int Calls;
    } cases[] = {{"Daybreak", "common", "pause", false, 0},
                 {"FrostBar", "common", "pause", false, 1},
                 {"FrostBar", "common", "other", false, 0},
                 {"FrostBar", "oppo", "pause", false, 1},
                 {"FrostBar", "sucai", "pause", false, 1}};
    for (const auto& c : cases) {
        Called = 0;
        Bridge->SceneName = c.Scene;
        Sdk.ChannelName = c.Channel;
        Bridge->OnShowAdPlaque(c.Slot, c.Oppo, Count());
        Run();
        EXPECT_EQ(Called, c.Calls) << c.Scene << ' ' << c.Channel << ' ' << c.Slot;
    }
    EXPECT_EQ(Bridge->LoadOrSaveData("FrostBar_key"), "1");

    GameState::Instance().Get<AdvertisementController>().ApplyNoAds();
    Sdk.Answers = LocalPublisher::Mood::Silent;
    Sdk.ChannelName = "common";
    Called = 0;
    Bridge->OnShowAdPlaque("pause", false, Count());
    EXPECT_EQ(Called, 1) << "who has paid for it goes on at once";
}

TEST_F(OfPublisher, StatisticsFollowTheMoney) {
    Bridge->SceneName = "GreenBowl";
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Hard, 5, "shop");
    EXPECT_THAT(Sdk.Statistics.back().second,
                ElementsAre(Pair("appid", "local"), Pair("pid", "local"), Pair("level_id", "3_GreenBowl_1"),
                            Pair("token_type", "2"), Pair("before_token", "0"), Pair("change_token", "5"),
                            Pair("after_token", "5"), Pair("add_reduce", "1"), Pair("reason", "get_ad"),
                            Pair("scene", "3")));
    GameState::Instance().Get<EnergyController>().AddEnergyAmount(5, false, false, 10);
    EXPECT_THAT(Sdk.Statistics.back().second,
                ElementsAre(Pair("appid", "local"), Pair("pid", "local"), Pair("level_id", "3_GreenBowl_1"),
                            Pair("token_type", "3"), Pair("before_token", "0"), Pair("change_token", "5"),
                            Pair("after_token", "5"), Pair("add_reduce", "1"), Pair("reason", "get_hard"),
                            Pair("scene", "3")));
}

TEST_F(OfPublisher, PausingTellsHowLongThePlayerStayed) {
    Game.SetPaused(true);
    EXPECT_THAT(Events(), ElementsAre()) << "only where there is a wallet";
    Game.SetPaused(false);
    GameState::Instance().ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), Bridge.Get());
    Bridge->SceneName = "Daybreak";
    ShipConfig(
        "Events/SubscribersEventConfig",
        "<root min_level='0'><events><event event_id='x' start_time='2020-01-01' end_time='2049-01-01'>"
        "<steps><step total_wins='3'/></steps></event></events></root>");
    auto& event = GameState::Instance().Get<SubscribersEventController>();
    event.TryRefreshConfig();
    event.UpdateEvent();
    Run(2);
    Game.SetPaused(true);
    ASSERT_THAT(Events(), ElementsAre("stay_time"));
    EXPECT_THAT(Sdk.Statistics.back().second, testing::Contains(Pair("activity_id", "Subscribers")));
    EXPECT_THAT(Sdk.Statistics.back().second, testing::Contains(Pair("valid_time", "2049/01/01")));
    EXPECT_THAT(Sdk.Statistics.back().second, testing::Contains(Pair("level_id", "1_Daybreak_1")));
    EXPECT_THAT(Sdk.Statistics.back().second, testing::Contains(Pair("model", "Test device")));
}

TEST_F(OfPublisher, TipsRiseAndGoWhileTheGameStandsStill) {
    Bridge->Tip = &Engine::Object::Create("Tip")->Add<Engine::Text>();
    Engine::Clock::Current().SetScale(0);
    Bridge->ShowTip("first");
    Run(0.6f);
    float height = Bridge->Tip->Owner().LocalPosition().Y;
    EXPECT_GT(height, 400);
    Bridge->ShowTip("second");
    Run(0.6f);
    EXPECT_TRUE(Bridge->Tip->Owner().IsActive());
    Run(0.6f);
    EXPECT_FALSE(Bridge->Tip->Owner().IsActive());
}

TEST_F(OfPublisher, ServerTimeIsThatOfBeijing) {
    std::vector<std::string> times;
    auto note = [&times](DateTime time) { times.push_back(time.ToIso()); };
    Game.Frame(0.01f);
    Bridge->GetServerTime(note);
    Run();
    ASSERT_EQ(times.size(), 1u);

    ConfigSettings settings = Configs::Create();
    settings.PublisherAddress = "https://publisher.example/system";
    Configs::Use(settings);
    times.clear();
    for (const char* body :
         {"0", "86400000\n", "", "<html>", "99999999999999999999", "9000000000000000000", "-1"}) {
        Http.Answer = [body](Engine::HttpCall&) { return Engine::HttpAnswer{.Status = 200, .Body = body}; };
        Bridge->GetServerTime(note);
        Run();
    }
    EXPECT_EQ(Http.Calls.back()->Request.Url, "https://publisher.example/system/getTime");
    EXPECT_THAT(times, ElementsAre("1970-01-01T08:00:00Z", "1970-01-02T08:00:00Z"));
}

TEST_F(OfPublisher, TheDayEndsByTheServersClock) {
    ConfigSettings settings = Configs::Create();
    settings.PublisherAddress = "https://publisher.example/system";
    Configs::Use(settings);
    const char* time = "57598000";  // two seconds before midnight in Beijing, when the day ends
    Http.Answer = [&time](Engine::HttpCall&) { return Engine::HttpAnswer{.Status = 200, .Body = time}; };
    Tarvik::EventManager::Subscribe<CrossDayEvent>(Bridge.Get(), [this](const CrossDayEvent&) { ++Called; });
    DifficultyTimeUtil::Init();
    DifficultyTimeUtil::Init();
    Run(1.5f);
    EXPECT_EQ(Called, 0);
    time = "57601000";
    Run(5);
    EXPECT_EQ(Called, 1);
}

TEST_F(OfPublisher, OnlyListedAccountsAreTesters) {
    Bridge->ReadTesters("");
    Bridge->ReadTesters("one,,two,");
    EXPECT_FALSE(Bridge->IsOpenGM) << "nobody is logged in";
    Bridge->SetLoginId("two");
    Bridge->ReadTesters("one,twofold,");
    EXPECT_FALSE(Bridge->IsOpenGM);
    Bridge->ReadTesters("one, two\r\n,three");
    EXPECT_TRUE(Bridge->IsOpenGM);

    Bridge->ReadTesterSwitch("<root><data><OpenGM>1</OpenGM></data><data><OpenGM>0</OpenGM></data></root>");
    EXPECT_FALSE(Bridge->IsOpenGM);
    Bridge->ReadTesterSwitch(
        "<root><data><OpenGM>1</OpenGM></data><data><OpenGM>soon</OpenGM></data></root>");
    EXPECT_TRUE(Bridge->IsOpenGM);
    Bridge->ReadTesterSwitch("<html><br>Please sign in");
    EXPECT_TRUE(Bridge->IsOpenGM);
}
