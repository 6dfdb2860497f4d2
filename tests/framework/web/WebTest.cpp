#include <gmock/gmock.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "framework/cdn/CdnRequest.h"
#include "tests/support/Expect.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/TestServer.h"

using namespace Tarvik;
using testing::ElementsAre;

namespace {

NAMED_ENUM(Place, Here = 0, There = 1, Nowhere = 2)

struct WebTest : testing::Test, Engine::Referable {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;
    WebRequestManager Manager;
    WebResponse Last;
    int Answers = 0;

    void OnAnswer(const WebResponse& response) {
        Last = response;
        Answers++;
    }
    void Wait(int answers) {
        for (int i = 0; i < 5000 && Answers < answers; ++i) {
            Game.Frame(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(Answers, answers);
    }
};

TEST_F(WebTest, RequestsCarryTheirSettingsAndAnswersTheirOutcome) {
    TestServer server([](const TestServer::Request& request) -> TestServer::Answer {
        if (request.Path == "/same") return {.Status = 304};
        if (request.Path != "/echo") return {.Status = 404, .Body = "no"};
        return {.Body = request.Method + " " + request.Body + " " + request.Headers.at("content-type") + " " +
                        request.Headers.at("authorization"),
                .Headers = {{"ETag", "\"7\""}}};
    });
    Manager.Post(server.Url("/echo"), {this, &WebTest::OnAnswer}, [](WebRequestSettings& settings) {
        settings.SetJsonBody("{}").AddBearerAuthorization("secret").AddHeader("Wrong header", "secret");
    });
    Wait(1);
    EXPECT_EQ(Last.DataAsText(), "POST {} application/json Bearer secret");
    EXPECT_EQ(Last.ETag(), "\"7\"");
    EXPECT_TRUE(Last.IsSuccess());
    EXPECT_TRUE(Console.Has("Failed to set header: 'Wrong header'"));
    EXPECT_FALSE(Console.Has("secret"));

    Manager.Get(server.Url("/same"), {this, &WebTest::OnAnswer});
    Wait(2);
    EXPECT_TRUE(Last.IsSuccess() && Last.IsNotModified());
    Manager.Get(server.Url("/nothing"), {this, &WebTest::OnAnswer});
    Wait(3);
    EXPECT_TRUE(!Last.IsSuccess() && Last.IsNotFound() && !Last.IsTimeOut());
    Manager.Get("http://127.0.0.1:1/", {this, &WebTest::OnAnswer});
    Wait(4);
    EXPECT_TRUE(!Last.IsSuccess() && Last.IsTimeOut());
    EXPECT_EQ(Last.StatusCode(), -1);
    EXPECT_EQ(WebResponse().Data(), "");
}

TEST_F(WebTest, FailuresOfTheCallerStayWithHim) {
    ScriptedHttp web;
    web.Answer = [](Engine::HttpCall&) { return Engine::HttpAnswer{.Status = 200}; };
    auto twice = [](WebRequestSettings& settings) { settings.SetJsonBody("{}").SetJsonBody("{}"); };
    ExpectError([&] { Manager.Get("http://here", {}, twice); }, "is there already");
    EXPECT_TRUE(web.Calls.empty());

    Manager.Get("http://here", {this, [](const WebResponse&) { throw Engine::Error("bad handler"); }});
    EXPECT_GT(web.Calls[0]->Request.StallLimit, 0);  // a silent server must not hold anybody up for ever
    EXPECT_GT(web.Calls[0]->Request.Timeout, 0);     // limits a server that sends a byte now and then
    Manager.Get("http://here", {}, [](WebRequestSettings& settings) { settings.LargestAnswer = 64 << 20; });
    EXPECT_EQ(web.Calls[1]->Request.Timeout, 0) << "a large file may take its time";
    web.Pump();
    EXPECT_TRUE(Console.Has("bad handler"));
}

struct CdnTest : WebTest {
    ScriptedHttp Web;
    CdnSettings<Place> Settings{
        {{Place::Here, {"http://a", "http://b"}}, {Place::There, {"http://c"}}}, Place::Here, true};
    CdnUtility<Place> Utility{Settings};
    CdnRequest Cdn{Utility, Manager};
    std::map<std::string, int> Statuses;  // by server

    CdnTest() {
        Web.Answer = [this](Engine::HttpCall& call) {
            return Engine::HttpAnswer{.Status = Statuses[call.Request.Url.substr(0, 8)]};
        };
    }
    int StatusOf(Engine::Promise<WebResponse> answer) {
        for (int i = 0; i < 4; ++i) Web.Pump();
        return answer.Result().StatusCode();
    }
    std::vector<std::string> Asked() {
        std::vector<std::string> urls;
        for (auto& call : Web.Calls) urls.push_back(call->Request.Url);
        Web.Calls.clear();
        return urls;
    }
};

TEST_F(CdnTest, TheNextServerIsAskedWhenOneFails) {
    Statuses = {{"http://a", 500}, {"http://b", 200}, {"http://c", 404}};
    auto tag = [](WebRequestSettings& settings) { settings.AddIfNoneMatch("7"); };
    EXPECT_EQ(StatusOf(Cdn.Get("x/y", false, tag)), 200);
    EXPECT_EQ(Web.Calls.at(1)->Request.Headers.at(0).Value, "7");
    EXPECT_THAT(Asked(), ElementsAre("http://a/x/y", "http://b/x/y"));

    EXPECT_EQ(StatusOf(Cdn.Get("x", true, {}, {"http://a", "http://c"})), 404);
    EXPECT_THAT(Asked(), ElementsAre("http://a/x", "http://c/x"));
    EXPECT_TRUE(Console.Lines().empty());
    EXPECT_EQ(StatusOf(Cdn.Get("x", false, {}, {"http://c"})), 404);
    EXPECT_TRUE(Console.Has("All requests to 'x' failed (statusCode: 404)"));

    Asked();
    Settings.SetCurrentMode(Place::Nowhere);
    auto nowhere = Cdn.Get("x", true);
    ExpectError([&] { nowhere.Result(); }, "Invalid baseCdnIndex");
    EXPECT_TRUE(Web.Calls.empty());
}

TEST_F(CdnTest, AModeIsKeptOnTheDeviceWhereItMayBeChosen) {
    EXPECT_EQ(Utility.GetUrlAtBaseCdn(1, "/x"), "http://b//x");
    for (int outside : {-1, 2}) EXPECT_EQ(Utility.GetUrlAtBaseCdn(outside, "x"), "");
    Utility.ChangeMode(Place::There);
    EXPECT_EQ(Utility.GetBaseCdn(0), "http://c");
    EXPECT_THAT(Settings.AvailableModes(), ElementsAre(Place::Here));
    EXPECT_EQ(Settings.CurrentConfigsMode(), Place::Here);

    auto restarted = [](bool mayChange) {
        return CdnSettings<Place>({{Place::Here, {"http://a"}}, {Place::There, {}}}, Place::Here, mayChange);
    };
    EXPECT_EQ(restarted(true).CurrentMode(), Place::There);
    CdnSettings<Place> fixed = restarted(false);
    fixed.SetCurrentMode(Place::There);
    EXPECT_EQ(fixed.CurrentMode(), Place::Here);
    EXPECT_TRUE(fixed.AvailableModes().empty());
}

}  // namespace
