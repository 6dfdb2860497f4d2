/*
 * Runs CurlHttpClient against a TestServer and checks what the server receives, what comes back
 * and when listeners hear of it. Send only starts a call; the transfer moves while the test calls
 * Pump, which also hands the answer to the listener, so a test has to keep pumping until its call
 * is done. The fixture's Answers counts those listener calls, to show that none is missed or made
 * twice. The escaping helpers are tested last and need no server.
 */
#include "engine/platform/Http.h"

#include <gtest/gtest.h>

#include "engine/platform/Console.h"
#include "tests/support/TestServer.h"

using namespace Engine;

struct HttpTest : testing::Test {
    CurlHttpClient Client;
    int Answers = 0;

    // The call must still be open when Send returns, even for an empty address, so a failure
    // arrives the same way as a success: while Finish pumps.
    HttpAnswer Ask(HttpRequest request) {
        auto call = Client.Send(std::move(request), [this](const HttpAnswer&) { Answers++; });
        EXPECT_TRUE(Client.Busy());
        EXPECT_FALSE(call->IsDone);
        Finish(*call);
        return call->Answer;
    }
    void Finish(HttpCall& call) {
        // At most 10,000 rounds of at least 1 ms each, so a call that never ends fails the test
        // after some ten seconds instead of hanging it.
        for (int i = 0; i < 10'000 && !call.IsDone; i++) {
            Client.Pump();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(call.IsDone);
    }
};

TEST_F(HttpTest, EveryMethodCarriesHeadersAndBody) {
    ConsoleCapture lines;
    TestServer server([](const TestServer::Request& request) {
        return TestServer::Answer{
            .Status = 201, .Body = "got " + request.Body, .Headers = {{"ETag", "\"5\""}}};
    });
    // Zero bytes at the front show that a body is sent and received by its length; treated as a C
    // string it would end before its first byte.
    const std::string zeros(3, '\0');
    for (HttpMethod method : {HttpMethod::Get, HttpMethod::Post, HttpMethod::Put}) {
        for (std::string body : {std::string(), zeros + std::string(100'000, 'b')}) {
            // "Bad name" has a space in its name and X-Split a line break in its value, which
            // would start a second header. Both are left out of the request and logged, while the
            // rest is still sent. X-Empty must arrive although libcurl drops a header given as a
            // name and a bare colon.
            HttpAnswer answer = Ask(
                {.Url = server.Url("/a?b=1"),
                 .Method = method,
                 .Headers = {{"X-One", "1"}, {"Bad name", "2"}, {"X-Split", "a\r\nb: c"}, {"X-Empty", ""}},
                 .Body = body});
            EXPECT_EQ(answer.Status, 201);
            EXPECT_EQ(answer.Body, "got " + body);
            // The server sent "ETag", so the lookup has to ignore case.
            EXPECT_EQ(answer.Header("etag"), "\"5\"");
            EXPECT_EQ(answer.Error, "");
            EXPECT_FALSE(answer.ConnectionError || answer.HttpError);

            TestServer::Request request = server.Requests().back();
            EXPECT_EQ(request.Method, method == HttpMethod::Get    ? "GET"
                                      : method == HttpMethod::Post ? "POST"
                                                                   : "PUT");
            EXPECT_EQ(request.Path, "/a?b=1");
            EXPECT_EQ(request.Headers["x-one"], "1");
            EXPECT_TRUE(request.Headers.contains("x-empty"));
            // For a large body libcurl can add "Expect: 100-continue" by itself and wait for the
            // server's consent; the client has to suppress that.
            EXPECT_FALSE(request.Headers.contains("expect") || request.Headers.contains("x-split"));
        }
    }
    EXPECT_EQ(Answers, 6);
    // Two refused headers in each of the 3 * 2 requests make 12 errors.
    EXPECT_EQ(lines.Count(ConsoleLevel::Error), 12);
    EXPECT_TRUE(lines.Has("Bad name"));
    EXPECT_FALSE(Client.Busy());
}

TEST_F(HttpTest, ErrorsOfTheServerAndOfTheConnectionDiffer) {
    // Each path makes the server misbehave in its own way; a path not named here gets a 404.
    TestServer server([](const TestServer::Request& request) -> TestServer::Answer {
        if (request.Path == "/late") return {.Delay = 5};
        if (request.Path == "/cut") return {.Body = "0123456789", .CutAfter = 5};
        if (request.Path == "/silent") return {.Body = "0123456789", .CutAfter = 5, .FallsSilent = true};
        if (request.Path == "/long") return {.Body = std::string(5000, 'x')};
        // Leads back to itself, so only a limit on redirects ends the call.
        if (request.Path == "/round") return {.Status = 302, .Headers = {{"Location", "/round"}}};
        if (request.Path == "/file")
            return {.Status = 302, .Headers = {{"Location", "file:///etc/hostname"}}};
        return {.Status = request.Path == "/same" ? 304 : 404, .Body = request.Path == "/same" ? "" : "no"};
    });
    HttpAnswer missing = Ask({.Url = server.Url("/missing")});
    EXPECT_EQ(missing.Status, 404);
    EXPECT_EQ(missing.Body, "no");
    EXPECT_TRUE(missing.HttpError);
    EXPECT_FALSE(missing.ConnectionError);
    EXPECT_EQ(missing.Error, "404 Answer");

    // A 304 has no body and is not in the 200s, yet it must not count as an HTTP error.
    HttpAnswer same = Ask({.Url = server.Url("/same")});
    EXPECT_EQ(same.Status, 304);
    EXPECT_FALSE(same.HttpError);

    // Each request fails for a different reason. "/cut" closes after 5 of 10 bytes, "/silent"
    // keeps the connection open but sends no more, so that StallLimit has to end it, and "/long"
    // is one byte over its limit: 5000 against 4999. The file address is refused both when asked
    // for directly and when a redirect leads to it.
    std::vector<HttpRequest> failing = {{.Url = server.Url("/late"), .Timeout = 0.1f},
                                        {.Url = server.Url("/cut")},
                                        {.Url = server.Url("/silent"), .StallLimit = 0.2f},
                                        {.Url = server.Url("/long"), .LargestAnswer = 4999},
                                        {.Url = server.Url("/round")},
                                        {.Url = server.Url("/file")},
                                        {.Url = "file:///etc/hostname"},
                                        {.Url = "http://127.0.0.1:1/"},
                                        {.Url = ""}};
    for (HttpRequest& request : failing) {
        // Copied first, since the request is moved away and the messages below still need the
        // address.
        std::string url = request.Url;
        HttpAnswer answer = Ask(std::move(request));
        EXPECT_EQ(answer.Status, -1) << url;
        EXPECT_TRUE(answer.ConnectionError) << url;
        EXPECT_FALSE(answer.HttpError) << url;
        // Bytes that came before the failure are dropped, such as the first 5 of "/cut".
        EXPECT_EQ(answer.Body, "") << url;
        EXPECT_NE(answer.Error, "") << url;
    }
    EXPECT_EQ(Answers, 2 + int(failing.size()));
}

TEST_F(HttpTest, SeveralRunAtOnceAndListenersMaySendTheNext) {
    TestServer server([](const TestServer::Request& request) {
        return TestServer::Answer{.Body = request.Path, .Delay = 0.1f};
    });
    std::string bodies;
    std::shared_ptr<HttpCall> next;
    ConsoleCapture lines;
    for (int i = 0; i < 8; i++) {
        // The returned call is not kept, so the client itself has to keep it alive until it is
        // answered. The exception thrown below may cost neither the other listeners nor the loop:
        // it ends up as one logged error per call.
        Client.Send({.Url = server.Url("/x")}, [&](const HttpAnswer& answer) {
            bodies += answer.Body;
            // Starts a new call while Pump is still handing out answers. Only the first listener
            // does so, as `next` is set from then on.
            if (!next) next = Client.Send({.Url = server.Url("/next")});
            throw Error("a listener that fails");
        });
    }
    auto start = std::chrono::steady_clock::now();
    while (Client.Busy()) Client.Pump();
    // One after another, the eight delays of 0.1 s alone would take 0.8 s. Side by side they take
    // about 0.1 s, and "/next" adds as much again.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(700));
    EXPECT_EQ(bodies, "/x/x/x/x/x/x/x/x");
    EXPECT_EQ(next->Answer.Body, "/next");
    EXPECT_EQ(lines.Count(ConsoleLevel::Error), 8);
}

TEST_F(HttpTest, TheLastWordsGoOutWhileTheGameStandsStill) {
    // Atomic, because the server's handler can set it on another thread while the loop below reads
    // it.
    std::atomic<bool> isHeard = false;
    TestServer server([&isHeard](const TestServer::Request& request) {
        isHeard = request.Body == "gone for today";
        return TestServer::Answer{.Body = "good night"};
    });
    auto call = Client.Send({.Url = server.Url(), .Method = HttpMethod::Post, .Body = "gone for today"},
                            [this](const HttpAnswer&) { Answers++; });
    for (int i = 0; i < 5000 && !isHeard; i++) {
        // GoOn moves the transfer but calls no listener; the answer waits for the first Pump,
        // which comes in Finish.
        Client.GoOn();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(isHeard);
    EXPECT_EQ(Answers, 0) << "nobody is disturbed before the game goes on";
    Finish(*call);
    EXPECT_EQ(call->Answer.Body, "good night");
    EXPECT_EQ(Answers, 1);
}

TEST_F(HttpTest, AnAbortedCallTellsItsProgressAndIsAnsweredOnce) {
    // Announces 1000 bytes, sends 250 and falls silent, so progress comes to rest at 250 / 1000 =
    // 0.25 and the call stays open until it is aborted.
    TestServer server([](const TestServer::Request&) {
        return TestServer::Answer{.Body = std::string(1000, 'x'), .CutAfter = 250, .FallsSilent = true};
    });
    // The listener holds a copy of this pointer, so the use count tells whether the listener still
    // exists.
    auto held = std::make_shared<int>();
    auto call = Client.Send({.Url = server.Url()}, [this, held](const HttpAnswer&) { Answers++; });
    for (int i = 0; i < 5000 && call->BytesReceived < 250; i++) {
        Client.Pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FLOAT_EQ(call->Progress(), 0.25f);
    call->Abort();
    Finish(*call);
    // One more round, in which a second answer would show.
    Client.Pump();
    EXPECT_EQ(Answers, 1);
    EXPECT_EQ(held.use_count(), 1);  // the listener was destroyed after the answer
    EXPECT_EQ(call->Answer.Error, "aborted");
    EXPECT_EQ(call->Answer.Status, -1);
}

TEST(Url, FormsAndEscapes) {
    // In a form a space becomes "+", the "&" inside a value becomes %26 so that it doesn't split
    // the pair, and "ж" is escaped as its two UTF-8 bytes. An empty value keeps its "=".
    EXPECT_EQ(EncodeForm(std::vector<HttpPair>{{"a b", "1&2"}, {"ж", ""}}), "a+b=1%262&%D0%B6=");
    EXPECT_EQ(UrlDecode(UrlEncode("a b/ж%")), "a b/ж%");
    // "4x" is not a hex number and the last "%" has nothing behind it; such escapes stay as they
    // are instead of failing.
    EXPECT_EQ(UrlDecode("%4x%"), "%4x%");
}
