// Tools of the benchmarks, which measure the game and compare each figure with its limit.
#pragma once

#include <time.h>

#include <cstdint>
#include <cstdio>
#include <string>

namespace Bench {

// How many times as long a fixed piece of work takes now as on a machine that keeps the limits as they are written.
double Slowness();

// Prints one figure. The program fails if any figure is above its limit. Limits in "ms" and "s" grow with Slowness.
void Report(const std::string& name, double measured, double limit, const char* unit);

// Whether to count the processor time of this thread or of the whole program. Wall-clock time would include other
// programs.
enum class Whose { Thread = CLOCK_THREAD_CPUTIME_ID, Program = CLOCK_PROCESS_CPUTIME_ID };

template <class F>
double Seconds(const F& work, Whose whose = Whose::Thread) {
    auto now = [whose] {
        timespec time{};
        clock_gettime(static_cast<clockid_t>(whose), &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    double start = now();
    work();
    return now() - start;
}

// The time of the fastest round, as disturbances slow rounds down.
template <class F>
double Fastest(int rounds, const F& work, Whose whose = Whose::Thread) {
    double best = 1e9;
    for (int i = 0; i < rounds; ++i) best = std::min(best, Seconds(work, whose));
    return best;
}

// How often this thread has allocated memory with `new`.
uint64_t Allocations();

// Keeps the compiler from leaving out work whose result is never used.
template <class T>
void Keep(T&& value) {
    asm volatile("" : : "r,m"(value) : "memory");
}

// The groups of measurements, each in its own file. main calls them in this order.
void Boot();
void Loading();
void Events();
void Configs();
void ConfigPacks();
void Frames();
void Video();
void Saving();
void SceneFiles();
void Windows();

}  // namespace Bench
