/*
 * Checks logging, exception reports, frame callbacks, updaters, retries and the clearing of memory
 * in a headless runtime. The fixture gives the runtime a temporary data folder and captures the
 * console, so the log tests write lines and then look for them there, in the session file or in
 * the stored settings. Time passes only through frames, which lets tests of long waits finish
 * quickly and with the same counts in each run.
 */
#include <gtest/gtest.h>

#include "engine/app/EngineTypes.h"
#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/TextAsset.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "framework/logger/ExtendedLoggers.h"
#include "framework/logger/LogUtility.h"
#include "framework/logger/TraceHandlers.h"
#include "framework/utils/AsyncUpdater.h"
#include "framework/utils/EngineContext.h"
#include "framework/utils/MemoryManager.h"
#include "framework/utils/ProjectContext.h"
#include "framework/utils/Result.h"
#include "framework/utils/RetryRunner.h"
#include "tests/support/TempFolder.h"

using namespace Tarvik;
using Engine::ConsoleLevel;

namespace {

struct OfUtils : testing::Test {
    // The order of the members matters: the runtime takes its data folder from Folder, so Folder
    // has to be built first and, as members are destroyed in reverse, outlives it.
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::ConsoleCapture Console;

    void Run(float seconds) {
        // Frames of 0.05 s make 20 a second. Rounding keeps an inexact product from losing a
        // frame; 2.52 s, for example, gives 50.4 and so 50 frames.
        for (int i = 0, frames = static_cast<int>(std::lround(seconds * 20)); i < frames; ++i)
            Game.Frame(0.05f);
    }
};

}  // namespace

// ---- Log ---------------------------------------------------------------------------------------------

TEST_F(OfUtils, OnlyErrorsAndWarningsPassAtFirst) {
    Log::Trace(104, "quiet");
    Log::TraceWarning(LogTag::Configs, "careful");
    Log::TraceErrorFormat(LogTag::Web, "Status {0} of {1}", 404, std::string("eggs"));
    // The type alone does not decide: this line is an error and is still held back, so only two of
    // the four lines are counted.
    Log::TraceError(LogTag::System, "never shown");
    ASSERT_EQ(Console.Lines().size(), 2u);
    EXPECT_TRUE(Console.Has("Configs: careful"));
    EXPECT_TRUE(Console.Has("Web: Status 404 of eggs"));

    struct Costly {
        // The comma records the failure first and then returns an empty text. A line that is
        // filtered out must be dropped before its arguments are turned into text.
        std::string ToString() const { return ADD_FAILURE() << "turned into text for nothing", ""; }
    };
    Log::TraceFormat(104, "{0}", Costly());
}

TEST_F(OfUtils, SwitchesOfTheLogAreKeptForTheNextStart) {
    LogUtility::SetActiveTags({11});
    LogUtility::SetActiveTypes({LogType::Log, LogType::Error});
    // Error comes first although Log was given first, so the stored text does not follow the order
    // of the call.
    EXPECT_EQ(ProjectContextResolver::DeviceStorage().GetString("LogTypes"), "Error|Log");
    // Reset plays the part of the next start: the switches must come back from the device storage.
    // The same call below picks up a text that was written there directly.
    LogUtility::Reset();
    EXPECT_TRUE(Log::IsTraceRequired(LogType::Log, 11));
    EXPECT_FALSE(Log::IsTraceRequired(LogType::Log, 12));

    ProjectContextResolver::DeviceStorage().SetString("LogTypes", "Nonsense|Warning");
    LogUtility::Reset();
    EXPECT_EQ(LogUtility::ActiveTypes(), std::set<LogType>{LogType::Warning});
    EXPECT_TRUE(Console.Lines().empty()) << "a bad piece is skipped without a word";
}

TEST_F(OfUtils, AMisfitLineIsWrittenAsItStands) {
    // Two places but one value: the text must come out unfilled rather than be lost or throw. The
    // callback below gets no values at all and has to do the same.
    Log::TraceErrorFormat(LogTag::Web, "{0} and {1}", 1);
    EXPECT_TRUE(Console.Has("Web: {0} and {1}"));
    LogInitializer::LogFormatCallback(LogTag::Analytics)(LogType::Error, "{0} or {1}", {});
    EXPECT_TRUE(Console.Has("Analytics: {0} or {1}"));
}

TEST_F(OfUtils, AValueThatFailsToBecomeATextStaysInTheLog) {
    struct Broken {
        std::string ToString() const { throw Engine::Error("no words"); }
    };
    // The exception must not reach the caller, who only wanted to log. The console gets both the
    // unfilled text and the reason.
    Log::TraceErrorFormat(LogTag::Web, "Got {0}", Broken());
    EXPECT_TRUE(Console.Has("Web: Got {0}"));
    EXPECT_TRUE(Console.Has("no words"));
}

TEST_F(OfUtils, ContentCanHoldTheSettingsOfTheLog) {
    Engine::RegisterEngineTypes();
    ADD_TYPES(Tarvik::LogSettings);
    // With any_type=true plain lines pass too, which they do not at first. The tags still sort
    // them: Web and Cdn get through and Json does not, which leaves two lines.
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "LogSettings.data",
                                "LogSettings tags=[6 10] any_type=true build_handlers=[ConsoleHandler]"
                                " editor_handlers=[ConsoleHandler]\n");
    Log::Trace(LogTag::Web, "plain");
    Log::Trace(LogTag::Cdn, "fine"), Log::Trace(LogTag::Json, "quiet");
    EXPECT_TRUE(Console.Has("Web: plain"));
    EXPECT_TRUE(Console.Has("Cdn: fine"));
    EXPECT_EQ(Console.Lines().size(), 2u);
}

// Keeps the exceptions it is given, so that a test can look into their parts, and drops plain
// messages.
struct KeepingLogger : IExtendedLogger {
    std::vector<LoggedException> Exceptions;
    void TraceMessage(LogType, std::string_view) override {}
    void TraceException(const LoggedException& exception, bool) override { Exceptions.push_back(exception); }
};

// Not static, so that the stack knows its name.
void BurnTheToast() {
    throw InvocationException("Toast", std::make_exception_ptr(Engine::Error("burnt")));
}

TEST_F(OfUtils, CrashReportsKeepWhatWasThrownAndWhere) {
    KeepingLogger logger;
    ConsoleTraceHandler handler(LogUtility::TagUtility(), &logger);
    try {
        BurnTheToast();
    } catch (const std::exception& failure) {
        handler.TraceException(failure, true);
    }
    ASSERT_EQ(logger.Exceptions.size(), 1u);
    const LoggedException& kept = logger.Exceptions[0];
    EXPECT_EQ(kept.Type, "InvocationException");
    EXPECT_EQ(kept.Message, "Failed to call 'Toast'");
    size_t cause = kept.Text.find("---> Error: burnt"), place = kept.Text.find("at BurnTheToast()");
    // find gives npos, the largest size_t, for what is missing. A missing cause therefore fails
    // the first comparison, and only the place needs a check of its own.
    EXPECT_TRUE(cause < place && place != std::string::npos) << kept.Text;
}

TEST_F(OfUtils, TheSessionFileKeepsTheOrderAndTheTimeOfLogging) {
    LogUtility::SetActiveTypes({LogType::Log});
    LogUtility::SetOverrideFileLoggingEnabled(true);
    Log::Trace(LogTag::Configs, "first");
    std::string path;
    // Only the beginning of the file's name is known here, so the file is looked up in the data
    // folder.
    for (const std::string& name : Engine::FileSystem::Current().Files(Folder.Path))
        if (name.starts_with("Zebb_Log_")) path = Engine::JoinPath(Folder.Path, name);
    auto text = [&] { return Engine::FileSystem::Current().Read(path); };
    EXPECT_EQ(text().find("first"), std::string::npos) << "plain lines wait";
    Run(2);
    // The file is read right after this call, with no frame between. The warning must be in it at
    // once, behind the plain line that was waiting, and although only the type Log is switched on.
    Log::TraceWarning(0, "second");
    std::string written = text();
    size_t first = written.find("; [Tg:] Configs; [Tp:] Log; [M:] first\n");
    size_t second = written.find("; [Tg:] ; [Tp:] Warning; [M:] second\n");
    ASSERT_NE(first, std::string::npos) << written;
    EXPECT_LT(first, second);
    // The 8 characters before each "; [Tg:]" belong to the time. If a waiting line got its time
    // when it was written instead of when it was logged, the two could be equal.
    EXPECT_NE(written.substr(first - 8, 8), written.substr(second - 8, 8)) << "2 s lie between them";
    Log::Trace(LogTag::Configs, "third");
    Run(3.2f);
    EXPECT_NE(text().find("third"), std::string::npos);
    // Closing the scenes ends the session, which must add the closing line to the file.
    Engine::Scenes::Current().CloseAll();
    EXPECT_TRUE(text().ends_with("; [M:] END SESSION\n"));
}

TEST_F(OfUtils, AnExceptionThatWasNeverThrownShowsWhereItWasMade) {
    Log::TraceException(Engine::Error("plain"), true);
    EXPECT_TRUE(Console.Has("Exception of type 'Error' with missing stacktrace (trace frames recorded)."));
    EXPECT_TRUE(Console.Has("plain"));
    EXPECT_STREQ(InvalidArgumentException::Null("path").what(), "Argument 'path' is null.");

    int calls = 0;
    auto fails = [&]() -> int {
        ++calls;
        throw Engine::Error("burnt");
    };
    // The wrapper turns the exception into a failed result and logs it under the given name. The
    // caller then gets the fallback value, 7 here.
    auto result = SafeCallWrapper::Call(fails, "Fry");
    EXPECT_FALSE(result.Success());
    EXPECT_EQ(result.ValueOrDefault(7), 7);
    EXPECT_TRUE(Console.Has("Failed to call 'Fry'"));
}

// ---- Host, updaters, retries -------------------------------------------------------------------------

TEST_F(OfUtils, AFailingFrameCallbackHoldsUpNobody) {
    int after = 0;
    EngineContext& host = EngineContext::Instance();
    EngineContext::Action fail([] { throw Engine::Error("again"); });
    EngineContext::Action count([&] { ++after; });
    host.AddUpdateCallback(fail);
    host.AddUpdateCallback(count);
    // The same callback is added twice on purpose and runs twice a frame, even behind one that
    // throws. Removing it takes away one entry only, so the count goes from 2 to 3.
    host.AddUpdateCallback(count);
    Game.Frame(0.1f);
    EXPECT_EQ(after, 2);
    host.RemoveUpdateCallback(count);
    Game.Frame(0.1f);
    EXPECT_EQ(after, 3);
    EXPECT_EQ(host.Owner().Name(), "[EngineContext]");
}

TEST_F(OfUtils, UpdatersRepeatUntilStoppedAndOutliveAFailure) {
    int ticks = 0, late = 0, kept = 0;
    IntervalAsyncUpdater updater(Engine::Callback<>([&] {
                                     ++ticks;
                                     if (ticks == 2) throw Engine::Error("once");
                                 }),
                                 1);
    // This one waits 5 s before its first call. It is not called during the first 3.3 s, and
    // Collect drops it before the wait is over.
    IntervalAsyncUpdater delayed(Engine::Callback<>([&] { ++late; }), 5, false, 5);
    EveryFrameAsyncUpdater persistent(Engine::Callback<>([&] { ++kept; }), true);
    updater.Start(), delayed.Start(), persistent.Start();
    EXPECT_EQ(ticks, 1) << "the first call comes inside Start";
    Run(3.3f);
    // One call in Start and three at about 1, 2 and 3 s. The second one threw, and the calls after
    // it still came.
    EXPECT_EQ(ticks, 4);
    EXPECT_EQ(late, 0);
    // Starting again calls at once, which makes the fifth tick.
    updater.Start();
    EXPECT_EQ(ticks, 5);
    // Collect ends the updaters that were not made persistent. The next 6 s bring no tick to the
    // first two, while the one created with true goes on.
    BaseAsyncUpdater::Collect();
    EXPECT_FALSE(updater.IsActive());
    int before = kept;
    Run(6);
    EXPECT_EQ(ticks, 5);
    EXPECT_EQ(late, 0);
    EXPECT_GT(kept, before);
}

TEST_F(OfUtils, AnUpdaterMayDestroyItselfInItsOwnCall) {
    std::unique_ptr<IntervalAsyncUpdater> updater;
    int ticks = 0;
    updater = std::make_unique<IntervalAsyncUpdater>(Engine::Callback<>([&] {
                                                         // This destroys the updater, and the callback it
                                                         // holds, in the middle of its own call. After the
                                                         // callback returns, the updater must not touch its
                                                         // members. One second has room for about ten calls,
                                                         // yet the count stays at 2.
                                                         if (++ticks == 2) updater.reset();
                                                     }),
                                                     0.1f);
    updater->Start();
    Run(1);
    EXPECT_EQ(ticks, 2);
}

TEST(CustomTimer, CompletesOnePeriodACall) {
    CustomTimer timer(1);
    // Each call takes off at most one period and keeps the rest: 3.5 becomes 2.5, 1.5 and 0.5,
    // which is too little for the fourth call. Adding 0.5 makes exactly 1, and a period ends only
    // once it is exceeded.
    EXPECT_TRUE(timer.Tick(3.5f));
    EXPECT_TRUE(timer.Tick(0));
    EXPECT_TRUE(timer.Tick(0));
    EXPECT_FALSE(timer.Tick(0));
    EXPECT_FALSE(timer.Tick(0.5f)) << "exactly one period is not over yet";
}

TEST_F(OfUtils, RetriesWaitLongerEachTimeAndIgnoreLateAnswers) {
    RetryRunner<int> runner(EngineContext::Instance());
    std::vector<std::shared_ptr<IRunner<int>>> attempts;
    std::vector<int> results;
    auto attempt = [&](std::shared_ptr<IRunner<int>> report) { attempts.push_back(report); };
    auto accept = [](int value) { return value > 0; };
    auto done = [&](int value) { results.push_back(value); };

    runner.Handle(attempt, accept, done);
    // The waits grow as powers of e: 1, 2.72, 7.39 and 20.09 s. Each is checked from both sides,
    // with no new attempt 0.2 s before its end and one new attempt 0.3 s after it.
    for (float wait : {1.f, 2.72f, 7.39f, 20.09f}) {
        attempts.back()->OnIterationFinished(0);
        size_t before = attempts.size();
        Run(wait - 0.2f);
        EXPECT_EQ(attempts.size(), before);
        Run(0.5f);
        EXPECT_EQ(attempts.size(), before + 1);
    }
    EXPECT_TRUE(results.empty());
    // The fifth attempt is the last. Its answer goes to the caller even though accept turns down
    // -5, so the caller is not left waiting.
    attempts.back()->OnIterationFinished(-5);
    EXPECT_EQ(results, std::vector<int>{-5});
    EXPECT_TRUE(runner.IsFinished());

    runner.Handle(attempt, accept, done);
    auto old = attempts.back();
    // A second Handle gives up the first one. The answer 9 would be accepted but comes from the
    // old attempt, so the results still hold only -5.
    runner.Handle(attempt, accept, done);
    old->OnIterationFinished(9);
    EXPECT_EQ(results.size(), 1u) << "the answer of an attempt that was given up";
    attempts.back()->OnIterationFinished(3);
    EXPECT_EQ(results.back(), 3);
}

TEST_F(OfUtils, MemoryIsNotFreedTwiceInARow) {
    std::vector<bool> told;
    MemoryManager& memory = MemoryManager::Instance();
    memory.RegisterForBeforeMemoryWarning(Engine::Callback<bool>([&](bool force) { told.push_back(force); }));
    Run(11);
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "idle.txt", "read once");
    // Only a weak pointer is kept, so the test itself does not hold the asset and can see when
    // clearing memory lets go of it.
    std::weak_ptr<const Engine::TextAsset> idle = Engine::Assets::Current().Find<Engine::TextAsset>("idle");
    EXPECT_FALSE(idle.expired());
    EXPECT_TRUE(memory.TrySafeClearMemory(false));
    EXPECT_TRUE(idle.expired());
    EXPECT_TRUE(memory.TrySafeClearMemory(false));
    Game.LowMemory.Fire();
    EXPECT_FALSE(memory.TrySafeClearMemory(false));
    // Four requests but three entries: two ordinary clearings and the forced one from LowMemory.
    // The request right after that is refused and tells nobody.
    EXPECT_EQ(told, (std::vector<bool>{false, false, true}));
}
