/*
 * Checks the analytics wrapper by catching its outgoing JSON in memory. The settings hand it
 * callbacks that read the fixture's flags when called, so a test can flip a flag and the next
 * event of the same client obeys it. Sent events are parsed into Received and log lines are
 * formatted into Traces. The callbacks point into the fixture, so a client must not be used after
 * it is gone.
 */
#include <gtest/gtest.h>

#include "framework/analytics/AmplitudeWrapper.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;
using Engine::Json;

namespace {

struct OfAmplitude : PlainGame {
    bool IsCutoff = false, IsFirstTier = true, IsPayer = false;
    std::vector<Json> Received;
    std::vector<std::string> Traces;

    AmplitudeSettings Settings() {
        AmplitudeSettings settings;
        settings.StandIn = [this](const std::string& json) { Received.push_back(Json::Parse(json)); };
        settings.LocaleCodeSelector = [] { return "de"; };
        settings.ClientVerString = [] { return "1.2.3.4"; };
        settings.DeviceId = "this device";
        settings.IsCutoffEnabled = [this] { return IsCutoff; };
        settings.IsFirstTier = [this] { return IsFirstTier; };
        settings.IsPayer = [this] { return IsPayer; };
        settings.LogFormatCallback = [this](LogType, std::string_view format, auto values) {
            Traces.push_back(Engine::FormatText(format, values));
        };
        return settings;
    }
    // Gives the type of the first event sent, or an empty text if none was. Received is emptied
    // first so that an earlier event can't be taken for this one.
    std::string Sent(AmplitudeWrapper& client, const std::string& name) {
        Received.clear();
        client.LogEvent(name);
        return Received.empty() ? "" : Received.front().Find("event_type")->AsText();
    }
};

}  // namespace

TEST_F(OfAmplitude, OnlyWhatIsWorthItIsSent) {
    AmplitudeWrapper client(Settings(), "key");
    // Outside the first tier a name gains NT_ unless it contains that already. With the cutoff on,
    // events of those players are dropped unless they pay or the event is start_session.
    struct {
        bool Cutoff, FirstTier, Payer;
        const char *Event, *Sent;
    } cases[] = {{false, true, false, "shop_open", "shop_open"},
                 {false, false, false, "shop_open", "NT_shop_open"},
                 {false, false, false, "old_NT_event", "old_NT_event"},
                 {true, true, false, "shop_open", "shop_open"},
                 {true, false, false, "shop_open", ""},
                 {true, false, true, "shop_open", "NT_shop_open"},
                 {true, false, false, "start_session", "NT_start_session"},
                 {false, true, false, "", ""}};
    for (const auto& each : cases) {
        IsCutoff = each.Cutoff, IsFirstTier = each.FirstTier, IsPayer = each.Payer;
        EXPECT_EQ(Sent(client, each.Event), each.Sent)
            << each.Event << each.Cutoff << each.FirstTier << each.Payer;
    }
}

TEST_F(OfAmplitude, EachEventTellsOfThePlayerAsKnownByNow) {
    AmplitudeWrapper client(Settings(), "key");
    client.LogEvent("first");
    EXPECT_EQ(Received[0].Find("user_id")->AsText(), "");
    EXPECT_EQ(Received[0].Find("device_id")->AsText(), "this device");
    EXPECT_FALSE(Received[0].Find("event_properties"));

    // Setting braincloud_id changes both user_id and device_id of later events. User properties
    // are sent as text, so 7 becomes "7" and true becomes "True", while the event property below
    // stays a number.
    client.SetUserProperty("braincloud_id", "Mila");
    client.SetUserProperty("level", 7);
    client.SetUserProperty("online", true);
    const AnalyticsProperties properties = [] {
        AnalyticsProperties made;
        made.Set("count", 3);
        made.Set("faces", std::vector<std::string>{"pia", "odo"});
        return made;
    }();
    client.LogEvent("second", &properties);
    EXPECT_EQ(Received[1].Find("user_id")->AsText(), "Mila");
    EXPECT_EQ(Received[1].Find("device_id")->AsText(), "Mila");
    EXPECT_EQ(Received[1].Find("user_properties")->ToText(),
              R"({"braincloud_id":"Mila","level":"7","online":"True"})");
    EXPECT_EQ(Received[1].Find("event_properties")->Find("count")->AsInteger(), 3);
    EXPECT_EQ(Received[1].Find("event_properties")->Find("faces")->Find("$values")->ToText(),
              R"(["pia","odo"])");
    EXPECT_EQ(Received[0].Find("session_id")->AsInteger(), Received[1].Find("session_id")->AsInteger());
}

TEST_F(OfAmplitude, ReceiptsAreNeverWrittenDown) {
    // With these flags an ordinary event would be dropped, so the one received shows that revenue
    // passes the cutoff.
    IsCutoff = true, IsFirstTier = false;
    AmplitudeWrapper client(Settings(), "key");
    client.LogRevenue("gems", 2, 0.99f, "secret receipt", "secret signature", true);
    ASSERT_EQ(Received.size(), 1u);
    EXPECT_EQ(Received[0].Find("event_type")->AsText(), "Revenue (Verified)");
    // 0.99f is really 0.99000000953..., and twice that is the number here: price times quantity,
    // not rounded to cents.
    EXPECT_DOUBLE_EQ(Received[0].Find("revenue")->AsNumber(), 1.9800000190734863);
    for (const std::string& trace : Traces) EXPECT_EQ(trace.find("secret"), std::string::npos) << trace;
    EXPECT_EQ(Received[0].ToText().find("secret"), std::string::npos);
}
