/*
 * Follows a log line from the filter by type and tag, through formatting, to the console, the
 * crash logger and the session file. Most tests write through Log and read the captured console of
 * the fixture; others turn the switches in LogUtility, which are kept in device storage, or call a
 * trace handler directly.
 */
#include <gtest/gtest.h>

#include "engine/app/EngineTypes.h"
#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "framework/app/ProjectContext.h"
#include "framework/logger/ExtendedLoggers.h"
#include "framework/logger/LogUtility.h"
#include "framework/logger/TraceHandlers.h"
#include "framework/utils/Result.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;

namespace {

struct OfLog : PlainGame {};

}  // namespace

TEST_F(OfLog, OnlyErrorsAndWarningsPassAtFirst) {
    Log::Trace(104, "quiet");
    Log::TraceWarning(LogTag::Configs, "careful");
    Log::TraceErrorFormat(LogTag::Web, "Status {0} of {1}", 404, std::string("eggs"));
    // Being an error is not enough under this tag. Of the four calls so far only two lines may
    // appear.
    Log::TraceError(LogTag::System, "never shown");
    ASSERT_EQ(Console.Lines().size(), 2u);
    EXPECT_TRUE(Console.Has("Configs: careful"));
    EXPECT_TRUE(Console.Has("Web: Status 404 of eggs"));

    struct Costly {
        // Fails the test as soon as it is called. The filter therefore has to decide before any
        // argument is turned into text.
        std::string ToString() const { return ADD_FAILURE() << "turned into text for nothing", ""; }
    };
    Log::TraceFormat(104, "{0}", Costly());
}

TEST_F(OfLog, SwitchesOfTheLogAreKeptForTheNextStart) {
    LogUtility::SetActiveTags({11});
    LogUtility::SetActiveTypes({LogType::Log, LogType::Error});
    // The names are joined in an order that does not depend on the call, where Log came first.
    EXPECT_EQ(ProjectContextResolver::DeviceStorage().GetString("LogTypes"), "Error|Log");
    // Makes the log take its switches from storage again, as a new start would: tag 11 is still on
    // and 12 is off.
    LogUtility::Reset();
    EXPECT_TRUE(Log::IsTraceRequired(LogType::Log, 11));
    EXPECT_FALSE(Log::IsTraceRequired(LogType::Log, 12));

    ProjectContextResolver::DeviceStorage().SetString("LogTypes", "Nonsense|Warning");
    LogUtility::Reset();
    EXPECT_EQ(LogUtility::ActiveTypes(), std::set<LogType>{LogType::Warning});
    EXPECT_TRUE(Console.Lines().empty()) << "a bad piece is skipped without a word";
}

TEST_F(OfLog, AMisfitLineIsWrittenAsItStands) {
    // There is no argument for {1}, so the whole template is written unfilled instead of "1 and
    // {1}".
    Log::TraceErrorFormat(LogTag::Web, "{0} and {1}", 1);
    EXPECT_TRUE(Console.Has("Web: {0} and {1}"));
    LogInitializer::LogFormatCallback(LogTag::Analytics)(LogType::Error, "{0} or {1}", {});
    EXPECT_TRUE(Console.Has("Analytics: {0} or {1}"));
}

TEST_F(OfLog, AValueThatFailsToBecomeATextStaysInTheLog) {
    struct Broken {
        std::string ToString() const { throw Engine::Error("no words"); }
    };
    // The failing conversion must not escape into the caller: the template is written as it is,
    // and the text of the failure is logged too.
    Log::TraceErrorFormat(LogTag::Web, "Got {0}", Broken());
    EXPECT_TRUE(Console.Has("Web: Got {0}"));
    EXPECT_TRUE(Console.Has("no words"));
}

TEST_F(OfLog, ContentCanHoldTheSettingsOfTheLog) {
    // The types are registered before the asset is added, because its text names LogSettings.
    Engine::RegisterEngineTypes();
    ADD_TYPES(Tarvik::LogSettings);
    // The settings list two tags. Of the three plain lines those for Web and Cdn pass and the one
    // for Json does not; any_type admits plain lines, which are held back at first otherwise.
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "LogSettings.data",
                                "LogSettings tags=[6 10] any_type=true build_handlers=[ConsoleHandler]"
                                " editor_handlers=[ConsoleHandler]\n");
    Log::Trace(LogTag::Web, "plain");
    Log::Trace(LogTag::Cdn, "fine"), Log::Trace(LogTag::Json, "quiet");
    EXPECT_TRUE(Console.Has("Web: plain"));
    EXPECT_TRUE(Console.Has("Cdn: fine"));
    EXPECT_EQ(Console.Lines().size(), 2u);
}

struct KeepingLogger : IExtendedLogger {
    // Holds copies, so the test can look at them after the catch block has ended.
    std::vector<LoggedException> Exceptions;
    void TraceMessage(LogType, std::string_view) override {}
    void TraceException(const LoggedException& exception, bool) override { Exceptions.push_back(exception); }
};

// A static function would have no name in the stack trace.
void BurnTheToast() {
    // The cause is wrapped without being thrown itself, so the report has to name both exceptions.
    throw InvocationException("Toast", std::make_exception_ptr(Engine::Error("burnt")));
}

TEST_F(OfLog, CrashReportsKeepWhatWasThrownAndWhere) {
    KeepingLogger logger;
    ConsoleTraceHandler handler(LogUtility::TagUtility(), &logger);
    try {
        BurnTheToast();
    } catch (const std::exception& failure) {
        // The failure is passed as a plain std::exception, yet the report must carry the name of
        // its real type.
        handler.TraceException(failure, true);
    }
    ASSERT_EQ(logger.Exceptions.size(), 1u);
    const LoggedException& kept = logger.Exceptions[0];
    EXPECT_EQ(kept.Type, "InvocationException");
    EXPECT_EQ(kept.Message, "Failed to call 'Toast'");
    size_t cause = kept.Text.find("---> Error: burnt"), place = kept.Text.find("at BurnTheToast()");
    // The second condition is needed because a missing place is npos, which is larger than any
    // found position and would satisfy the comparison.
    EXPECT_TRUE(cause < place && place != std::string::npos) << kept.Text;
}

TEST_F(OfLog, TheSessionFileKeepsTheOrderAndTheTimeOfLogging) {
    LogUtility::SetActiveTypes({LogType::Log});
    LogUtility::SetOverrideFileLoggingEnabled(true);
    Log::Trace(LogTag::Configs, "first");
    std::string path;
    // The full file name is not known here, so the folder is searched by prefix; the last match
    // counts.
    for (const std::string& name : Engine::FileSystem::Current().Files(Folder.Path))
        if (name.starts_with("Zebb_Log_")) path = Engine::JoinPath(Folder.Path, name);
    auto text = [&] { return Engine::FileSystem::Current().Read(path); };
    EXPECT_EQ(text().find("first"), std::string::npos) << "plain lines wait";
    Run(2);
    // A warning is written at once and takes the waiting plain line out ahead of it. It reaches
    // the file although only the type Log was switched on.
    Log::TraceWarning(0, "second");
    std::string written = text();
    size_t first = written.find("; [Tg:] Configs; [Tp:] Log; [M:] first\n");
    size_t second = written.find("; [Tg:] ; [Tp:] Warning; [M:] second\n");
    ASSERT_NE(first, std::string::npos) << written;
    EXPECT_LT(first, second);
    // Compares the last eight characters of the two time stamps. Both lines reach the file
    // together, so the times differ only if they are taken when logging and not when writing.
    EXPECT_NE(written.substr(first - 8, 8), written.substr(second - 8, 8)) << "2 s lie between them";
    Log::Trace(LogTag::Configs, "third");
    // No warning follows this time, so the plain line has to be written through the passing of
    // time alone.
    Run(3.2f);
    EXPECT_NE(text().find("third"), std::string::npos);
    Engine::Scenes::Current().CloseAll();
    EXPECT_TRUE(text().ends_with("; [M:] END SESSION\n"));
}

TEST_F(OfLog, AnExceptionThatWasNeverThrownShowsWhereItWasMade) {
    // Nothing was thrown, so there is no stack to show and the frames are recorded while tracing.
    Log::TraceException(Engine::Error("plain"), true);
    EXPECT_TRUE(Console.Has("Exception of type 'Error' with missing stacktrace (trace frames recorded)."));
    EXPECT_TRUE(Console.Has("plain"));
    EXPECT_STREQ(InvalidArgumentException::Null("path").what(), "Argument 'path' is null.");

    int calls = 0;
    auto fails = [&]() -> int {
        ++calls;
        throw Engine::Error("burnt");
    };
    // Call turns the exception into a failed result and logs it under the given name; the fallback
    // 7 then takes the place of the value.
    auto result = SafeCallWrapper::Call(fails, "Fry");
    EXPECT_FALSE(result.Success());
    EXPECT_EQ(result.ValueOrDefault(7), 7);
    EXPECT_TRUE(Console.Has("Failed to call 'Fry'"));
}
