// Measures how long something takes:  Benchmark b("load"); Load(); Engine::Console::Log(b.GetReport());
#pragma once

#include <chrono>
#include <string>

#include "framework/utils/TimeDelta.h"

namespace Tarvik {

class Benchmark {
public:
    explicit Benchmark(std::string name) : _name(std::move(name)) {}

    TimeDelta GetInterval() const {
        auto passed = std::chrono::steady_clock::now() - _start;
        return TimeDelta::FromSpan(std::chrono::duration_cast<std::chrono::nanoseconds>(passed).count() /
                                   100);
    }
    // "load: 00:00:01.2500000"
    std::string GetReport() const {
        return _name + ": " + Engine::TextForm<TimeDelta>::Write(GetInterval(), {});
    }

private:
    std::string _name;
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

}  // namespace Tarvik
