/*
 * Checks that the real time of `Clock` goes on while a device sleeps, by giving the program a
 * `clock_gettime` whose boot time can be moved ahead.
 */
#include "engine/time/Clock.h"

#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <time.h>
#include <unistd.h>

using namespace Engine;

static time_t SleptSeconds = 0;

// Replaces the system's function: CLOCK_BOOTTIME runs ahead by `SleptSeconds`.
extern "C" int clock_gettime(clockid_t clock, timespec* now) noexcept {
    // Asks the kernel directly; calling `clock_gettime` here would call this function again.
    const long result = syscall(SYS_clock_gettime, clock, now);
    if (clock == CLOCK_BOOTTIME) now->tv_sec += SleptSeconds;
    return static_cast<int>(result);
}

TEST(Clocks, CountWhatADeviceSleeps) {
    const Clock clock;
    const double before = clock.RealTime();
    SleptSeconds = 3600;
    EXPECT_NEAR(clock.RealTime() - before, 3600, 60);
    SleptSeconds = 0;
}
