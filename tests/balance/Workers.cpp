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

static int DoWhatIsLeft(std::atomic<size_t>& next, size_t count, const std::function<Work()>& begin) {
    try {
        const Work work = begin();
        for (size_t i; (i = next++) < count;) work(i);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
}

void ShareOut(size_t count, const std::function<Work()>& begin) {
    SharedRecords<std::atomic<size_t>> next(1);
    std::fflush(stdout);
    bool isDone = true;
    for (size_t i = 0; i < std::min(Processes(), count); ++i) {
        const pid_t child = fork();
        if (child == 0) _exit(DoWhatIsLeft(next.All[0], count, begin));
        isDone &= child > 0;
    }
    for (int status = 0; wait(&status) > 0;) isDone &= status == 0;
    if (!isDone) throw Engine::Error("Not all levels could be played");
}
