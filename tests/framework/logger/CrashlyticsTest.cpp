/*
 * Checks how the crash-report logger queues messages and exceptions and hands them to a plugin
 * when ProcessOnMainThread is called. The plugin here turns every reporting call into a text in
 * one list, so an expected list fixes both content and order. The derived logger supplies the keys
 * that go out with the reports.
 */
#include <gtest/gtest.h>

#include "framework/logger/CrashlyticsLogger.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;

namespace {

struct Service final : CrashlyticsPlugin {
    bool IsReady = true;
    std::vector<std::string> Heard;

    bool IsInitialized() const override { return IsReady; }
    void Log(const std::string& message) override { Heard.push_back(message); }
    // The exclamation mark tells an exception from a plain message in the shared list.
    void LogException(const LoggedException& exception) override { Heard.push_back("!" + exception.Type); }
    void SetUserId(const std::string& value) override { Heard.push_back("user=" + value); }
    void SetCustomKey(const std::string& key, const std::string& value) override {
        Heard.push_back(key + "=" + value);
    }
};

struct Logger final : CrashlyticsLogger {
    std::map<std::string, std::string> Keys{{"user_id", "Mila"}, {"scene", "Room"}};
    bool IsTalkative = false;

    using CrashlyticsLogger::CrashlyticsLogger;
    ExtendedInfo UpdateInfo() override {
        // Logs while the logger is in the middle of processing, which must neither loop nor lose
        // the message.
        if (IsTalkative) TraceMessage(LogType::Log, "asked for keys");
        return {Keys, {}};
    }
};

using OfCrashReports = PlainGame;

}  // namespace

TEST_F(OfCrashReports, WaitForTheServiceAndGoOutAFewAtATime) {
    Service service;
    service.IsReady = false;
    Logger logger({.RecordOnlyImportantExceptions = true, .MaxCallsPerFrame = 2});
    logger.TraceMessage(LogType::Error, "first");
    // Dropped because only important exceptions are recorded; it does not appear in the list
    // below.
    logger.TraceException({.Type = "Unimportant", .Message = {}, .Text = {}}, false);
    logger.TraceException({.Type = "Fault", .Message = {}, .Text = "Fault in the kitchen"}, true);
    logger.TraceMessage(LogType::Log, "third");
    logger.ProcessOnMainThread();
    EXPECT_TRUE(service.Heard.empty());

    service.IsReady = true;
    logger.ProcessOnMainThread();
    // With two calls per frame, the error and the fault go out and "third" waits for the next
    // round. The keys are sent anew before each of the two reports, and the text of the fault goes
    // ahead of the exception itself. The key user_id takes its own route through SetUserId.
    EXPECT_EQ(service.Heard,
              (std::vector<std::string>{"scene=Room", "user=Mila", "Error: first", "Fault in the kitchen",
                                        "scene=Room", "user=Mila", "!Fault"}));
    service.Heard.clear();
    logger.ProcessOnMainThread();
    EXPECT_EQ(service.Heard.back(), "Log: third");
}

TEST_F(OfCrashReports, NeitherALoggerThatLogsNorAFloodStopsTheGame) {
    Service service;
    // A limit of 0 still lets reports out: both messages arrive in one round. An empty user id is
    // not sent at all.
    Logger logger({.MaxCallsPerFrame = 0});
    logger.Keys = {{"user_id", ""}};
    logger.IsTalkative = true;
    logger.TraceMessage(LogType::Log, "once");
    logger.ProcessOnMainThread();
    EXPECT_EQ(service.Heard, (std::vector<std::string>{"Log: asked for keys", "Log: once"}));

    logger.IsTalkative = false;
    // Counting up to and including the limit adds one message more than the queue can hold.
    for (size_t i = 0; i <= CrashlyticsLogger::LongestQueue; ++i) logger.TraceMessage(LogType::Log, "flood");
    EXPECT_TRUE(Console.Has("queue is full"));
}
