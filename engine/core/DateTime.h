// A date with its time of day, from year 1 to 9999, in ticks of 100 ns. It has no time zone.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

// Durations are plain counts of ticks.
inline constexpr int64_t TicksPerMillisecond = 10'000;
inline constexpr int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
inline constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
inline constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
inline constexpr int64_t TicksPerDay = 24 * TicksPerHour;

struct DateParts {
    int Year = 1, Month = 1, Day = 1;
    int Hour = 0, Minute = 0, Second = 0;
    int Ticks = 0;  // the fraction of the second, in ticks of 100 ns

    bool operator==(const DateParts&) const = default;
};

// A date beyond the years 1 to 9999 throws an Error.
class DateTime {
public:
    DateTime() = default;  // the first moment of year 1
    explicit DateTime(int64_t ticks);
    explicit DateTime(const DateParts& parts);  // throws an Error for an impossible date, such as 30 February

    int64_t Ticks() const { return _ticks; }
    DateParts Parts() const;
    int DayOfWeek() const { return int((_ticks / TicksPerDay + 1) % 7); }  // 0 is Sunday
    DateTime Date() const { return DateTime(_ticks - _ticks % TicksPerDay); }

    DateTime operator+(int64_t ticks) const;
    DateTime operator-(int64_t ticks) const;
    int64_t operator-(DateTime o) const { return _ticks - o._ticks; }
    auto operator<=>(const DateTime&) const = default;

    static DateTime FromUnix(int64_t seconds);
    int64_t ToUnix() const;  // whole seconds, rounded down

    // Patterns know yyyy, MM, dd, HH, mm, ss and one to seven f for the second's decimals; M, d, H, m and s
    // take one digit or two. Everything else stands for itself, and a text must fit exactly.
    std::string ToText(std::string_view pattern) const;
    static bool TryParse(std::string_view text, std::string_view pattern, DateTime& value);

    // "2026-03-08T09:05:03.25Z". Reading takes other zones too and gives the moment in UTC.
    std::string ToIso() const;
    static bool TryParseIso(std::string_view text, DateTime& value);

private:
    int64_t _ticks = 0;
};

}  // namespace Engine
