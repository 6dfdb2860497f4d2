// The clock of the servers that the stand-ins replace. It never goes back, whatever becomes of the device's date. All
// games that share the CloudFolder share it, and hold its Lock while they ask. Each instance stands for one start of the
// game.
#pragma once

#include <optional>

#include "engine/core/DateTime.h"

namespace Services {

class ServerClock {
public:
    Engine::DateTime Now();
    int64_t Milliseconds();     // since 1970
    void Pass(double seconds);  // puts the clock forward

private:
    int64_t Advance(int64_t ticks);

    std::optional<int64_t> _atZero;  // the time when Clock::RealTime() was 0
};

}  // namespace Services
