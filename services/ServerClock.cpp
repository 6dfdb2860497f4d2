#include "services/ServerClock.h"

#include <algorithm>
#include <fstream>

#include "engine/time/Clock.h"
#include "services/cloud/local/CloudCall.h"

namespace Services {

using Engine::Clock;
using Engine::DateTime;

DateTime ServerClock::Now() {
    return DateTime(Advance(0));
}

int64_t ServerClock::Milliseconds() {
    return (Now() - DateTime::FromUnix(0)) / Engine::TicksPerMillisecond;
}

void ServerClock::Pass(double seconds) {
    Advance(static_cast<int64_t>(seconds * Engine::TicksPerSecond));
}

namespace {

// How long the device has been running. Unlike its date, nobody can change that.
struct Uptime {
    std::string Start;  // differs after each restart; empty where the system doesn't tell
    double Seconds = 0;

    Uptime() {
        if (Clock::Current().IsScripted()) return;
        std::ifstream("/proc/sys/kernel/random/boot_id") >> Start;
        std::ifstream("/proc/uptime") >> Seconds;
    }
};

}  // namespace

int64_t ServerClock::Advance(int64_t ticks) {
    static const int64_t earliest = DateTime({.Year = 2020}).Ticks();  // before this, a battery was empty
    static constexpr int64_t WriteInterval = 10 * Engine::TicksPerSecond;
    static constexpr int64_t LongestAbsence = 7 * Engine::TicksPerDay;
    Engine::Json kept = CloudFolder::Read("clock", "servers");
    const int64_t last = std::max(NumberAt(kept, "last"), earliest);
    const auto running = static_cast<int64_t>(Clock::Current().RealTime() * Engine::TicksPerSecond);
    const bool isStart = !_atZero;
    int64_t now = isStart ? last : std::max(*_atZero + running, last);
    _atZero = now - running;
    if (!isStart && ticks == 0 && now - last < WriteInterval) return now;

    const Uptime uptime;
    if (isStart && !uptime.Start.empty() && TextAt(kept, "start") == uptime.Start) {
        now +=
            static_cast<int64_t>((uptime.Seconds - Need(kept, "uptime").AsNumber()) * Engine::TicksPerSecond);
    } else if (const int64_t device = Clock::Current().UtcTicks(); isStart && device >= earliest) {
        // A date that is behind still tells how much time has passed, unless it was changed again.
        const int64_t passed = device + NumberAt(kept, "ahead") - last;
        now = device > last ? device : last + (passed > 0 && passed < LongestAbsence ? passed : 0);
        kept["ahead"] = now - device;
    }
    now += ticks;
    _atZero = now - running;
    kept["last"] = now;
    kept["start"] = uptime.Start;
    kept["uptime"] = uptime.Seconds;
    CloudFolder::Write("clock", "servers", kept);
    return now;
}

}  // namespace Services
