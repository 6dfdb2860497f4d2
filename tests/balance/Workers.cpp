#include "tests/balance/Workers.h"

#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/core/Text.h"

static size_t Processes() {
    int jobs = 0;
    const char* wanted = std::getenv("JOBS");
    if (wanted && Engine::TryParse(wanted, jobs) && jobs > 0) return static_cast<size_t>(jobs);
    return std::max(std::thread::hardware_concurrency(), 1u);
}

// Does the work in a copy of this process.
static void Copy(const std::function<void()>& work) {
    const pid_t copy = fork();
    if (copy < 0) throw Engine::Error("No further process could be started");
    if (copy > 0) return;
    try {
        work();
        _exit(0);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        _exit(1);
    }
}

static void WaitForCopies() {
    bool isDone = true;
    for (int status = 0; wait(&status) > 0;) isDone &= status == 0;
    if (!isDone) throw Engine::Error("Not all levels could be played");
}

void ShareOut(size_t count, const std::function<Work()>& begin) {
    SharedRecords<std::atomic<size_t>> next(1);
    std::fflush(stdout);
    for (size_t process = 0; process < std::min(Processes(), count); ++process)
        Copy([&] {
            const Work work = begin();
            for (size_t i; (i = next.All[0]++) < count;) {
                Copy([&] { work(i); });
                WaitForCopies();
            }
        });
    WaitForCopies();
}
