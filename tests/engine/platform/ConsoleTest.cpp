/*
 * Checks that lines logged from several threads at once all reach the capture and the notice.
 */
#include "engine/platform/Console.h"

#include <gtest/gtest.h>

#include <thread>

using namespace Engine;

TEST(Console, EveryThreadsLinesReachCaptureAndNotice) {
    ConsoleCapture capture;
    // Atomic because the notice can run on several threads at once.
    std::atomic<int> noticed = 0;
    Console::SetNotice([&](const ConsoleLine& line) {
        noticed++;
        Console::Warning("seen " + line.Text);  // must not call the notice again
    });
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; i++) {
        threads.emplace_back([] {
            for (int n = 0; n < 50; n++) Console::Error("broken", "Door");
        });
    }
    // Joins the threads, so all 4 * 50 = 200 errors are in before the notice is removed and
    // "after" becomes the last line.
    threads.clear();
    Console::SetNotice({});
    Console::Log("after");

    EXPECT_EQ(noticed, 200);
    EXPECT_EQ(capture.Count(ConsoleLevel::Error), 200);
    EXPECT_EQ(capture.Count(ConsoleLevel::Warning), 200);
    EXPECT_TRUE(capture.Has("seen broken"));
    EXPECT_EQ(capture.Lines().back().Text, "after");
}
