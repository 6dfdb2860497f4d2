// Measures how fast things are and holds each figure against its limit.
#pragma once

#include <chrono>
#include <cstdio>
#include <string>

namespace Bench {

// One line a figure. Answers through the program's exit code whether all held.
void Report(const std::string& name, double measured, double limit, const char* unit);

// The fastest of several rounds, in seconds: what disturbs a round only ever makes it slower.
template <class F>
double Fastest(int rounds, const F& work) {
    double best = 1e9;
    for (int i = 0; i < rounds; ++i) {
        auto start = std::chrono::steady_clock::now();
        work();
        best =
            std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

// Keeps the compiler from leaving out work whose result nobody uses.
template <class T>
void Keep(T&& value) {
    asm volatile("" : : "r,m"(value) : "memory");
}

// Each file adds what it measures; main calls them in this order.
void Boot();
void Events();
void Configs();
void ConfigPacks();
void Frames();
void Saving();
void SceneFiles();
void Windows();

}  // namespace Bench
