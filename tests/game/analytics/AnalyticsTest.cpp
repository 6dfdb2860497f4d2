#include <gmock/gmock.h>

#include "engine/core/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsController.h"
#include "game/analytics/AnalyticsEventTable.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/GameAnalytics.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/AppEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/upgrades/UpgradesInfo.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using testing::ElementsAre;
using testing::Pair;

namespace {

AnalyticsController& Analytics() {
    return GameState::Instance().Get<AnalyticsController>();
}

struct OfAnalytics : PlainGame, Engine::Referable {
    std::vector<std::string> Told;  // the events, such as "start_session 0"
    std::map<std::string, std::string> Known;

    void SetUp() override {
        Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, [this](const AnalyticsEvent& e) {
            std::string line = e.EventName;
            for (const auto& [name, value] : e.EventProperties)
                if (name != "session_time") line += " " + Tarvik::ToText(value);
            Told.push_back(line);
        });
        Tarvik::EventManager::Subscribe<AnalyticsUserProperty>(
            this, [this](const AnalyticsUserProperty& e) { Known[e.Name] = Tarvik::ToText(e.Value); });
        ShipConfig("Main/AnalyticsConfig",
                   "<root><countries><tier index='1' countries='de,fr'/><tier index='2' "
                   "countries='ru'/></countries></root>");
        GameState::TryCreate();
    }
    std::vector<std::string> Take() { return std::exchange(Told, {}); }
    static void LogIn(const std::string& country = "") {
        Tarvik::EventManager::Fire(BrainCloudLoginSuccess{.UserInfo = {.countryCode = country}});
    }
};

}  // namespace

TEST_F(OfAnalytics, ASessionLastsFromLoginToLogin) {
    EXPECT_THAT(Take(), testing::Contains("first_interaction"));
    LogIn();
    EXPECT_THAT(Take(), ElementsAre("start_session 0"));
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_THAT(Take(), ElementsAre()) << "it goes on, and nobody begins twice";
    LogIn();
    EXPECT_THAT(Take(), ElementsAre("end_session 0", "start_session 1"));
}

TEST_F(OfAnalytics, ASessionEndsWhenThePlayerWasLastSeen) {
    std::string ended;
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, [&ended](const AnalyticsEvent& e) {
        if (e.EventName == "end_session") ended = Tarvik::ToText(e.EventProperties.front().second);
    });
    const std::string now = Engine::Clock::Current().Utc().ToText("MM/dd/yyyy HH:mm:ss");
    struct {
        std::string Seen, End;
    } cases[] = {{"02/03/2020 04:05:06", "02/03/2020 04:05:06"},
                 {"", now},
                 {"soon", now},
                 {"01/01/2999 00:00:00", now}};
    LogIn();
    for (const auto& [seen, end] : cases) {
        Analytics().SetStateKey("prev_session_date_end", seen);
        LogIn();
        EXPECT_EQ(ended, end) << seen;
    }
    Game.SetPaused(true);
    Analytics().SetStateKey("prev_session_date_end", "02/03/2020 04:05:06");
    Game.SetPaused(false);
    LogIn();
    EXPECT_EQ(ended, now) << "the player has come back";
}

TEST_F(OfAnalytics, ACountrysTierOnlyImproves) {
    EXPECT_TRUE(Analytics().IsFirstTier()) << "as long as nobody knows better";
    struct {
        const char *Country, *Tier;
    } logins[] = {{"XX", "3"}, {"RU", "2"}, {"XX", "2"}, {"DE", "1"}, {"RU", "1"}};
    for (const auto& [country, tier] : logins) {
        LogIn(country);
        EXPECT_EQ(Known["country_tier"], tier) << country;
        EXPECT_EQ(Analytics().IsFirstTier(), std::string(tier) == "1");
    }
}

TEST_F(OfAnalytics, NewVersionsAreToldOnce) {
    Take();
    const std::string before = Analytics().GetStateKey("last_config_version");
    Tarvik::EventManager::Fire(Config_VersionUpdated{"7"});
    Tarvik::EventManager::Fire(Config_VersionUpdated{"7"});
    EXPECT_THAT(Take(), ElementsAre("config_update " + before + " 7 " + before));
    Analytics().SetStateKey("last_app_version", "0.9");
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_THAT(Take(), testing::Contains(testing::StartsWith("version_update 0.9 ")));
}

TEST_F(OfAnalytics, WhoPaysIsKnown) {
    const auto pay = [](float price, int day) {
        PaymentInfo payment;
        payment.Price = price;
        payment.Timestamp = Engine::DateTime({.Year = 2023, .Month = 3, .Day = day});
        GameState::Instance().Get<PurchasesController>().Record().PlayerInfo.Purchases.push_back(payment);
        ASSERT_TRUE(GameState::Instance().Save(true));
        GameState::Instance().Reload();
    };
    pay(0, 9);  // a gift, which is no payment
    EXPECT_FALSE(Analytics().IsUserPayer());
    for (const char* property : {"number_of_purchase", "first_purchase_value", "last_purchase_date"})
        EXPECT_FALSE(Known.contains(property)) << property;
    pay(0.99f, 1);
    pay(4.99f, 5);
    EXPECT_EQ(Known["number_of_purchase"], "2");
    EXPECT_EQ(Known["max_price"], "4.99");
    EXPECT_EQ(Known["first_purchase_value"], "0.99");
    EXPECT_EQ(Known["last_purchase_date"], "03/05/2023 00:00:00");
    EXPECT_TRUE(Analytics().IsUserPayer());
}

TEST_F(OfAnalytics, OnlyAHastenedDeliveryIsASkip) {
    auto upgrade = std::make_shared<UpgradeInfo>();
    upgrade->Name = "Toast";
    upgrade->Levels.resize(2);
    upgrade->Levels[1].PriceSoft = 50;
    Take();
    Tarvik::EventManager::Fire(Upgrade_DeliveryStart{"Daybreak", upgrade, 1});
    Tarvik::EventManager::Fire(Upgrade_DeliveryComplete{upgrade, 1, 0});
    Tarvik::EventManager::Fire(Upgrade_DeliveryComplete{upgrade, 1, 20});
    EXPECT_THAT(Take(), ElementsAre("purchase_upgrade Toast 1 50 0 cost purchase_upgrade",
                                    "purchase_skip_time Toast 1 20 cost purchase_skip_time"));
}

// Each event is a request of its own.
TEST_F(OfAnalytics, EventsGoOutAsTheyHappen) {
    ScriptedHttp web;
    web.Answer = [](Engine::HttpCall&) {
        return Engine::HttpAnswer{.Error = "no network", .ConnectionError = true};
    };
    ConfigSettings settings = Configs::Create();
    settings.AnalyticsAddress = "https://events.example";
    settings.AmplitudeApiKey = "secret key";
    Configs::Use(settings);
    Engine::Device::Current().Language = Engine::SystemLanguage::Spanish;
    Tarvik::WebRequestManager requests;
    Console.Clear();
    auto client = std::make_unique<GameAnalytics>(requests);

    Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, [](const AnalyticsEvent& e) {
        if (e.EventName == "support_button") Tarvik::EventManager::Fire(AnalyticsEvent{"fb_disconnect"});
    });
    Tarvik::EventManager::Fire(AnalyticsEvent{"support_button"});
    Tarvik::EventManager::Fire(AnalyticsEvent{"ad_rewarded_video",
                                              {{"type", "Rewarded"}, {"daily_watch_count", 1}},
                                              {{"Soft", RewardItemType::Currency, 100}},
                                              {{"added_soft", "7"}, {"type", "other"}, {"network", "ours"}}});
    std::vector<std::string> sent;
    for (const auto& call : web.Calls) {
        EXPECT_EQ(call->Request.Url, "https://events.example/2/httpapi");
        const Engine::Json body = Engine::Json::Parse(call->Request.Body);
        EXPECT_EQ(body.Find("api_key")->AsText(), "secret key");
        ASSERT_EQ(body.Find("events")->GetItems().size(), 1u);
        const Engine::Json& event = body.Find("events")->GetItems().front();
        EXPECT_EQ(event.Find("language")->AsText(), "es");
        const Engine::Json* properties = event.Find("event_properties");
        sent.push_back(event.Find("event_type")->AsText() + (properties ? properties->ToText() : ""));
    }
    EXPECT_THAT(
        sent,
        testing::UnorderedElementsAre(
            "support_button", "fb_disconnect",
            R"(ad_rewarded_video{"type":"Rewarded","daily_watch_count":1,"added_soft":100,"network":"ours"})"));

    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 0);
    web.Pump();
    EXPECT_TRUE(Console.Has("IsSuccess? False, StatusCode: -1"));
    EXPECT_FALSE(Console.Has("secret key"));
    Tarvik::EventManager::Fire(AnalyticsEvent{"support_button"});
    client.reset();
    web.Pump();  // answers requests whose sender is gone
}

TEST(AnalyticsHelper, RewardsOfOneKindAreAddedUp) {
    const std::vector<RewardItemInfo> rewards = {
        {"Soft", RewardItemType::Currency, 100}, {"Hard", RewardItemType::Currency, 3},
        {"Soft", RewardItemType::Currency, 50},  {"SecondChance", RewardItemType::Booster, 2},
        {"pia", RewardItemType::Avatar, 1},      {"odo", RewardItemType::Avatar, 1}};
    AnalyticsHelper::Properties properties;
    AnalyticsHelper::LogRewardToProps(properties, rewards);
    std::vector<std::pair<std::string, std::string>> texts;
    for (const auto& [name, value] : properties) texts.emplace_back(name, Tarvik::ToText(value));
    EXPECT_THAT(texts,
                ElementsAre(Pair("added_soft", "150"), Pair("added_hard", "3"),
                            Pair("added_boosts_second_chance", "2"), Pair("added_avatars", "pia, odo")));
}

TEST(AnalyticsEventTable, KnowsWhatBelongsToAnEvent) {
    const auto check = [](const char* name, const std::vector<std::string>& keys) {
        Tarvik::AnalyticsProperties properties;
        for (const std::string& key : keys) properties.Set(key, 1);
        return AnalyticsEventTable::Check(name, properties);
    };
    EXPECT_EQ(check("shop_open", {"moment_of_need"}), "");
    EXPECT_EQ(check("click_buy_button", {"product_id", "placement"}), "");
    EXPECT_EQ(check("weekly_gift_received", {"reason", "reward_index", "added_soft", "added_stars"}), "");
    EXPECT_NE(check("shop_open", {}), "");
    EXPECT_NE(check("no_energy", {"source", "count"}), "") << "in order";
    EXPECT_NE(check("shop_open", {"moment_of_need", "more"}), "");
    EXPECT_NE(check("shop_opened", {}), "");
}
